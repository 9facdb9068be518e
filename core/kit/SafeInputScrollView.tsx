import type { StyleProp, ViewStyle } from 'react-native';

import { KeyboardAwareScrollView, type KeyboardAwareScrollViewProps } from '~/core/device/keyboard';

import { AutoOffsetKeyboardAvoidingView } from './AutoOffsetKeyboardAvoidingView';
import { StyleSheet } from './StyleSheet';

export interface SafeInputScrollViewProps extends Omit<KeyboardAwareScrollViewProps, 'style'> {
  /** Of the container. */
  style?: StyleProp<ViewStyle>;
}

/** The page of a legacy form: it scrolls, and keeps the field that is typed into above the keyboard. */
export const SafeInputScrollView = ({ style, ...props }: SafeInputScrollViewProps) => (
  // The window keeps its height when the keyboard comes up, so the scroll view itself makes room.
  <AutoOffsetKeyboardAvoidingView pointerEvents="box-none" style={StyleSheet.compose<ViewStyle>(styles.page, style)}>
    <KeyboardAwareScrollView contentInsetAdjustmentBehavior="automatic" keyboardShouldPersistTaps="handled" {...props} />
  </AutoOffsetKeyboardAvoidingView>
);

const styles = StyleSheet.create({ page: { flex: 1 } });
