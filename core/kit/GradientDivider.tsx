import { LinearGradient } from 'expo-linear-gradient';
import type { StyleProp, ViewStyle } from 'react-native';
import { withUniwind } from 'uniwind';

import { StyleSheet } from './StyleSheet';
import { useTheme } from './ThemeProvider';

const Gradient = withUniwind(LinearGradient);

export interface GradientDividerProps {
  vertical?: boolean;
  className?: string;
  style?: StyleProp<ViewStyle>;
}

/** A hairline that fades out at both ends. */
export function GradientDivider({ vertical = false, className, style }: GradientDividerProps) {
  const { start, end, line } = vertical ? upright : level;
  return (
    <Gradient
      colors={['transparent', useTheme().fill_separator, 'transparent']}
      start={start}
      end={end}
      className={className ?? ''}
      style={StyleSheet.compose<ViewStyle>(line, style)}
    />
  );
}

const level = { start: { x: 0, y: 0.5 }, end: { x: 1, y: 0.5 }, line: { width: '100%', height: StyleSheet.hairlineWidth } as const };
const upright = { start: { x: 0.5, y: 0 }, end: { x: 0.5, y: 1 }, line: { width: StyleSheet.hairlineWidth, height: '100%' } as const };
