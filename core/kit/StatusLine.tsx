import type { ReactNode } from 'react';
import { View, type ViewProps, type ViewStyle } from 'react-native';

import { StyleSheet } from './StyleSheet';
import type { ThemeRecord } from './theme';
import { useTheme } from './ThemeProvider';

export type StepStatus = 'wait' | 'process' | 'pending' | 'finish' | 'error' | (string & {});

export interface StatusLineProps extends ViewProps {
  direction: 'vertical' | 'horizontal';
  /** The line's width when vertical, its height when horizontal. */
  size: number;
  startTailStatus?: StepStatus;
  endTailStatus?: StepStatus;
  /** The mark. */
  children?: ReactNode;
}

const tailColor = (theme: ThemeRecord, status: StepStatus) =>
  status === 'error' ? theme.brand_error : status === 'wait' ? theme.color_text_secondary : theme.brand_primary;

/** A step's mark, and from it the lines to its neighbours. */
export function StatusLine({ direction, size, startTailStatus, endTailStatus, style, children, ...props }: StatusLineProps) {
  const theme = useTheme();
  const vertical = direction === 'vertical';
  const tail = (status?: StepStatus): ViewStyle => ({
    [vertical ? 'width' : 'height']: 1,
    ...(status !== undefined && { backgroundColor: tailColor(theme, status) }),
  });
  const gap = vertical ? { marginVertical: theme.v_spacing_sm } : { marginHorizontal: theme.h_spacing_sm };
  // The mark stands in the middle of the first line of text, so the part above it is as high as the one below.
  const head: ViewStyle = vertical
    ? { height: size + 2 * theme.v_spacing_md, width: size }
    : { flexDirection: 'row', flex: 1, height: size };
  return (
    <View {...props} style={StyleSheet.compose<ViewStyle>(styles.line, !vertical && styles.row, style)}>
      <View style={[styles.head, head]}>
        <View style={[styles.grow, tail(startTailStatus)]} />
        <View style={gap}>{children}</View>
        <View style={[styles.grow, tail(endTailStatus)]} />
      </View>
      {vertical && <View style={[styles.grow, tail(endTailStatus)]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { alignItems: 'center' },
  row: { flexDirection: 'row' },
  head: { alignItems: 'center' },
  grow: { flex: 1 },
});
