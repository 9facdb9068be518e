/*
 * Drives the tab view through its handle, presses on titles, swipes and changed props, then reads
 * which tab is marked as selected. The last cases join the pager with the double-tap judge,
 * because a page that turns between two taps changes how the second one is judged.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { Text } from 'react-native';

import { judgeTaps } from '~/core/device/secondTap';

import { CommonTabView } from './CommonTabView';

// `swipeTo` runs the waiting timers by hand, which needs the fake clock in place before a test
// renders.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * Gathers titles at every draw and is not emptied between tests. Only the first test reads it,
 * through a Set, since one page may be drawn several times.
 */
const built: string[] = [];
const Page = ({ route }: { route: { title?: string } }) => {
  built.push(route.title!);
  return <Text>{route.title}页</Text>;
};
const routes = ['概况', '电表', '视频'].map(title => ({ key: title, title, component: Page }));
/**
 * Accepts either way of marking a selected tab, and gives -1 when none is marked.
 */
const selected = () => screen.getAllByRole('tab').findIndex(tab => tab.props['aria-selected'] ?? tab.props.accessibilityState?.selected);
/**
 * Sends the pager's native event from the text of the first page, from where it rises to the
 * handler, so that page has to be drawn.
 */
const swipeTo = (position: number) => {
  fireEvent(screen.getByText('概况页'), 'pageSelected', { nativeEvent: { position } });
  act(() => void jest.runOnlyPendingTimers());
};

// Going from 0 straight to 2 must leave 电表 unbuilt, though it lies between the two.
test('a page is built when it is first shown, and the handle shows one', () => {
  const ref = createRef<{ setIndex: (index: number) => void }>();
  render(<CommonTabView ref={ref} routes={routes} initialLayout={{ width: 390, height: 800 }} />);
  expect([...new Set(built)]).toEqual(['概况']);
  act(() => ref.current!.setIndex(2));
  expect([selected(), ...new Set(built)]).toEqual([2, '概况', '视频']);
});

// The index stays at 0 while the press asks for 1 and the swipe for 2: both wishes are reported
// and neither moves the selection. It moves once the new index comes in as a prop.
test('whoever holds the index can refuse a press and a swipe', () => {
  const wanted: number[] = [];
  const tabs = (index: number) => (
    <CommonTabView routes={routes} index={index} onIndexChange={next => wanted.push(next)} initialLayout={{ width: 390, height: 800 }} />
  );
  const { rerender } = render(tabs(0));
  fireEvent.press(screen.getByRole('tab', { name: '电表' }));
  swipeTo(2);
  expect([wanted, selected()]).toEqual([[1, 2], 0]);
  rerender(tabs(1));
  expect(selected()).toBe(1);
});

// Index 2 no longer exists among two routes, so the selection falls back to 1, the last one left.
test('the last page shows where the one on show has gone with others', () => {
  const tabs = (count: number) => <CommonTabView routes={routes.slice(0, count)} defaultIndex={2} />;
  const { rerender } = render(tabs(3));
  rerender(tabs(2));
  expect(selected()).toBe(1);
});

test.each([
  ['without a bar may turn by themselves, and a repeated tap counts', 'none', false],
  ['under a bar bring the next title under the finger, which a double tap does not press', 'top', true],
] as const)('pages %s', (_, tabBarPosition, isSecond) => {
  // The index changes between the two taps, which land on the same point, the second 320 ms after
  // the first ended. Without a bar the second tap counts afresh, so `begin` gives false; under a
  // top bar it gives true.
  const pager = (index: number) => <CommonTabView routes={routes} index={index} tabBarPosition={tabBarPosition} />;
  const { rerender } = render(pager(0));
  const taps = judgeTaps(() => 'home');
  taps.begin({ x: 100, y: 300, time: 0 });
  taps.end(80);
  rerender(pager(1));
  expect(taps.begin({ x: 100, y: 300, time: 400 })).toBe(isSecond);
});
