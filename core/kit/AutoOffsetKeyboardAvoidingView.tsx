import { useEffect, useRef, useState } from 'react';
import {
  Keyboard,
  LayoutAnimation,
  Platform,
  View,
  type KeyboardEvent,
  type LayoutAnimationType,
  type LayoutChangeEvent,
  type StyleProp,
  type ViewProps,
  type ViewStyle,
} from 'react-native';

import { useFunc } from '~/core/tools/reactHooks';

import { StyleSheet } from './StyleSheet';

type Behavior = 'height' | 'position' | 'padding';

export interface AutoOffsetKeyboardAvoidingViewProps extends ViewProps {
  behavior?: Behavior;
  /** The behaviour where none is given, on all platforms but Android. */
  behaviorNoAndroid?: Behavior;
  enabled?: boolean;
  /** Of the inner view that "position" moves. */
  contentContainerStyle?: StyleProp<ViewStyle>;
}

const bottomOf = (view: View) =>
  new Promise<number>(resolve => view.measure((_x, _y, _width, height, _pageX, pageY) => resolve(pageY + height)));

function animate({ duration, easing }: KeyboardEvent) {
  if (!duration || !easing) return;
  const type = (LayoutAnimation.Types as Record<string, LayoutAnimationType | undefined>)[easing] ?? 'keyboard';
  const time = Math.max(duration, 10);
  LayoutAnimation.configureNext({ duration: time, update: { duration: time, type } });
}

/** Keeps the end of its content clear of the keyboard, wherever it stands on the screen. */
export function AutoOffsetKeyboardAvoidingView({
  behaviorNoAndroid,
  behavior = Platform.OS === 'android' ? undefined : behaviorNoAndroid,
  enabled = true,
  style,
  contentContainerStyle,
  onLayout,
  children,
  ...props
}: AutoOffsetKeyboardAvoidingViewProps) {
  const view = useRef<View>(null);
  const [offset, setOffset] = useState(0);
  const fullHeight = useRef<number>(undefined);
  const bottom = enabled ? offset : 0;

  const turns = useRef(0);
  const follow = useFunc(async (event?: KeyboardEvent) => {
    const turn = ++turns.current;
    const { startCoordinates: from, endCoordinates: to } = event ?? {};
    const isGoing = !to || (from && from.screenY < to.screenY);
    const next = isGoing || !view.current ? 0 : Math.max(0, (await bottomOf(view.current)) - to.screenY);
    if (turn !== turns.current || next === offset) return;
    if (event) animate(event);
    setOffset(next);
  });
  useEffect(() => {
    const subscriptions = (['keyboardDidShow', 'keyboardDidHide'] as const).map(name =>
      Keyboard.addListener(name, event => void follow(event)),
    );
    return () => subscriptions.forEach(subscription => subscription.remove());
  }, [follow]);

  const measure = (event: LayoutChangeEvent) => {
    if (bottom === 0) fullHeight.current = event.nativeEvent.layout.height;
    onLayout?.(event);
  };
  const applied: Record<Behavior, ViewStyle | undefined> = {
    padding: { paddingBottom: bottom },
    // oxlint-disable-next-line react/refs -- layouts must not draw the view anew
    height: bottom > 0 && fullHeight.current ? { height: fullHeight.current - bottom, flex: 0 } : undefined,
    position: undefined,
  };
  return (
    <View ref={view} {...props} onLayout={measure} style={StyleSheet.compose<ViewStyle>(style, behavior && applied[behavior])}>
      {behavior === 'position' ? (
        <View style={StyleSheet.compose<ViewStyle>(contentContainerStyle, { bottom })}>{children}</View>
      ) : (
        children
      )}
    </View>
  );
}
