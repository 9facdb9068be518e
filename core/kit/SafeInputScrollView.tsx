import type { StyleProp, ViewStyle } from 'react-native';

import type { KeyboardAwareScrollViewProps } from '~/core/device/keyboard';

import { AutoOffsetKeyboardAvoidingView } from './AutoOffsetKeyboardAvoidingView';
import { FormScrollView } from './FormScrollView';
import { StyleSheet } from './StyleSheet';

export interface SafeInputScrollViewProps extends Omit<KeyboardAwareScrollViewProps, 'style'> {
  /** Of the container. */
  style?: StyleProp<ViewStyle>;
}

/** The page of a legacy form. */
export const SafeInputScrollView = ({ style, ...props }: SafeInputScrollViewProps) => (
  // The window keeps its height when the keyboard comes up, so the scroll view itself makes room.
  <AutoOffsetKeyboardAvoidingView pointerEvents="box-none" style={StyleSheet.compose<ViewStyle>(styles.page, style)}>
    <FormScrollView contentInsetAdjustmentBehavior="automatic" {...props} />
  </AutoOffsetKeyboardAvoidingView>
);

const styles = StyleSheet.create({ page: { flex: 1 } });
