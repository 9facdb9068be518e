import { act, render, screen } from '@testing-library/react-native';
import * as Orientation from 'expo-screen-orientation';
import { Keyboard, LayoutAnimation, Text, View, type KeyboardEvent } from 'react-native';

import { AutoOffsetKeyboardAvoidingView, type AutoOffsetKeyboardAvoidingViewProps } from './AutoOffsetKeyboardAvoidingView';
import { isLocalFile } from './isLocalFile';
import { orientationLockManager } from './orientationLockManager';

test.each([
  ['/data/user/0/app/cache/a.jpg', true],
  ['pictures/a.jpg', true],
  ['file:///a.jpg', true],
  ['content://media/external/images/1', true],
  ['blob:http://localhost/1', true],
  ['data:image/png;base64,AA', true],
  ['https://oss.example.com/a.jpg', false],
  ['HTTP://oss.example.com/a.jpg', false],
  ['', false],
])('%s is still to be uploaded: %s', (address, isLocal) => expect(isLocalFile(address)).toBe(isLocal));

test('the newest hold turns the screen, and the app stands upright without one', () => {
  const lock = jest.spyOn(Orientation, 'lockAsync').mockResolvedValue();
  const { ALL, LANDSCAPE, PORTRAIT_UP } = Orientation.OrientationLock;
  const releaseFirst = orientationLockManager.lockTo('ALL');
  const releaseSecond = orientationLockManager.lockTo('LANDSCAPE');
  releaseFirst();
  releaseSecond();
  releaseSecond();
  expect(lock.mock.calls.flat()).toEqual([ALL, LANDSCAPE, LANDSCAPE, PORTRAIT_UP]);
});

describe('the container that avoids the keyboard', () => {
  const listeners: Record<string, (event?: KeyboardEvent) => void> = {};
  const animate = jest.spyOn(LayoutAnimation, 'configureNext').mockImplementation(() => {});
  beforeEach(() => {
    animate.mockClear();
    jest.spyOn(Keyboard, 'addListener').mockImplementation((name, listener) => {
      listeners[name] = listener as (event?: KeyboardEvent) => void;
      return { remove: () => delete listeners[name] } as never;
    });
    // Its lower edge stands at 700.
    jest.spyOn(View.prototype, 'measure').mockImplementation(done => done(0, 0, 390, 600, 0, 100));
  });
  afterEach(() => jest.restoreAllMocks());

  const keyboard = (name: string, to?: number, from = 800, rest: object = {}) =>
    act(async () =>
      listeners[name]?.(
        to === undefined ? undefined : ({ startCoordinates: { screenY: from }, endCoordinates: { screenY: to }, ...rest } as KeyboardEvent),
      ),
    );
  const show = (props: AutoOffsetKeyboardAvoidingViewProps) =>
    render(
      <AutoOffsetKeyboardAvoidingView testID="box" {...props}>
        <Text>content</Text>
      </AutoOffsetKeyboardAvoidingView>,
    );
  const box = () => screen.getByTestId('box');

  test('leaves room for the part that the keyboard covers', async () => {
    show({ behavior: 'padding' });
    await keyboard('keyboardDidShow', 500);
    expect(box()).toHaveStyle({ paddingBottom: 200 });
    await keyboard('keyboardDidShow', 750);
    expect(box()).toHaveStyle({ paddingBottom: 0 });
    await keyboard('keyboardDidShow', 500, 800, { duration: 5, easing: 'easeIn' });
    expect(animate).toHaveBeenCalledTimes(1);
    expect(animate.mock.calls[0]?.[0].duration).toBe(10);
    await keyboard('keyboardDidHide', 800, 500);
    expect(box()).toHaveStyle({ paddingBottom: 0 });
  });

  test.each<[string, AutoOffsetKeyboardAvoidingViewProps]>([
    ['switched off', { behavior: 'padding', enabled: false }],
    ['on Android without a behaviour of its own', { behaviorNoAndroid: 'padding' }],
  ])('leaves none %s', async (_, props) => {
    show(props);
    await keyboard('keyboardDidShow', 500);
    expect(box().props.style?.paddingBottom ?? 0).toBe(0);
  });

  test('becomes lower, and as high as before', async () => {
    show({ behavior: 'height' });
    const layOut = (height: number) => act(async () => box().props.onLayout({ nativeEvent: { layout: { height } } }));
    await layOut(600);
    await keyboard('keyboardDidShow', 500);
    expect(box()).toHaveStyle({ height: 400, flex: 0 });
    await layOut(400);
    await keyboard('keyboardDidHide');
    expect(box()).not.toHaveStyle({ flex: 0 });
    await keyboard('keyboardDidShow', 600);
    expect(box()).toHaveStyle({ height: 500 });
  });
});
