import type { ReactNode, Ref } from 'react';
import { Platform, Pressable, View, type ColorValue, type Insets, type PressableProps, type StyleProp, type ViewStyle } from 'react-native';

import { pressOf } from '~/core/device/secondTap';

import { StyleSheet } from './StyleSheet';

export interface TouchableViewProps extends Omit<PressableProps, 'style' | 'children'> {
  /** "native" is the phone's ripple; a browser, which has none, fades the content a little. */
  feedback?: 'none' | 'opacity' | 'native';
  activeOpacity?: number;
  underlayColor?: ColorValue;
  /** The ripple is drawn over the content. */
  useForeground?: boolean;
  /** The ripple goes beyond the bounds. */
  borderless?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
  ref?: Ref<View>;
}

/** A view that reports presses. */
export function TouchableView({
  feedback,
  activeOpacity,
  underlayColor,
  useForeground,
  borderless,
  style,
  children,
  ...props
}: TouchableViewProps) {
  const { onPress, onLongPress, onPressIn, onPressOut } = props;
  if (!onPress && !onLongPress && !onPressIn && !onPressOut) {
    const { disabled: _, ...rest } = props;
    // Presses belong to whatever lies around it.
    return (
      <View {...(rest as object)} style={style}>
        {children}
      </View>
    );
  }

  const shown = feedback ?? (activeOpacity === undefined ? 'native' : 'opacity');
  const ripple = shown === 'native' && Platform.OS === 'android';
  const pressedStyle = {
    ...(shown !== 'none' && !ripple && { opacity: activeOpacity ?? (shown === 'native' ? 0.6 : 0.3) }),
    ...(underlayColor !== undefined && { backgroundColor: underlayColor }),
  };
  return (
    <Pressable
      {...props}
      onPress={pressOf(props.role, onPress)}
      android_ripple={ripple ? { color: 'rgba(0,0,0,0.12)', borderless, foreground: useForeground } : null}
      style={({ pressed }) => StyleSheet.compose<ViewStyle>(style, pressed && pressedStyle)}
    >
      {Platform.OS === 'web' && props.hitSlop ? <TouchMargin slop={props.hitSlop} /> : null}
      {children}
    </Pressable>
  );
}

/** Browsers know no `hitSlop`: an empty child that reaches beyond the control catches the touch for it. */
function TouchMargin({ slop }: { slop: Insets | number }) {
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof slop === 'number' ? { top: slop, right: slop, bottom: slop, left: slop } : slop;
  return <View style={{ position: 'absolute', top: -top, right: -right, bottom: -bottom, left: -left }} />;
}
