/*
 * Lays its children out side by side, centred vertically; the caller's style comes last and can
 * override that.
 */
import { View, type ViewProps, type ViewStyle } from 'react-native';

import { StyleSheet } from './StyleSheet';

/** A row of equal cells. */
export const Row = ({ style, ...props }: ViewProps) => <View {...props} style={StyleSheet.compose<ViewStyle>(styles.row, style)} />;

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center' } });
