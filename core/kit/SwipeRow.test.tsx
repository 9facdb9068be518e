/*
 * Checks when a press on the delete button reaches the caller, and when a recycled row keeps its
 * swipeable or gets a new one.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import Swipeable, { SwipeDirection } from 'react-native-gesture-handler/ReanimatedSwipeable';

import { SwipeRow, type SwipeRowProps } from './SwipeRow';

jest.mock('expo-font', () => ({ isLoaded: () => true }));

const row = (props: Partial<SwipeRowProps>) => (
  <SwipeRow id="first" onDelete={() => {}} {...props}>
    <Text>工单</Text>
  </SwipeRow>
);

test.each<[Partial<SwipeRowProps>, number]>([
  [{}, 1],
  [{ isDeleting: true }, 0],
  [{ deleteDisabled: true }, 0],
])('with %j a press deletes %i times', (props, times) => {
  const onDelete = jest.fn();
  render(row({ ...props, onDelete }));
  fireEvent.press(screen.getByRole('button', { name: '删除' }));
  expect(onDelete).toHaveBeenCalledTimes(times);
});

test('a closed row is recycled, while an open one starts anew for another record', () => {
  // Looked up afresh at each call, since a rerender may have replaced the instance.
  const swipeable = () => screen.UNSAFE_getByType(Swipeable);
  render(row({}));
  const first = swipeable();
  screen.rerender(row({ id: 'second' }));
  // act applies the state change at once, so the row counts as open for 'second' before the next
  // id arrives.
  act(() => swipeable().props.onSwipeableOpenStartDrag(SwipeDirection.LEFT));
  expect(swipeable() === first).toBe(true);

  screen.rerender(row({ id: 'third' }));
  expect(swipeable() === first).toBe(false);
});
