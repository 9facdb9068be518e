import { clamp } from 'es-toolkit';
import { useImperativeHandle, useState, type Ref } from 'react';
import { Animated, Platform, View, type StyleProp, type ViewProps, type ViewStyle } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

export interface VocalPrinterHandle {
  /** Sets the level that the bars follow, from 0 to 100. */
  record: (level: number) => void;
}

export interface VocalPrinterProps extends Omit<ViewProps, 'ref'> {
  /** Bars on each side of the middle. */
  waveNumber?: number;
  waveStyle?: StyleProp<ViewStyle>;
  ref?: Ref<VocalPrinterHandle>;
}

const LOWEST = 0.02;
const STEP = 100;
const spring = { damping: 28, mass: 0.3, stiffness: 188.296, useNativeDriver: Platform.OS !== 'web' };

/** Bars that show how loud somebody speaks; a change runs from the middle outwards. */
export function VocalPrinter({ waveNumber = 5, waveStyle, style, ref, ...props }: VocalPrinterProps) {
  const styles = useThemedStyles(printerStyles);
  const [heights] = useState(() => Array.from({ length: waveNumber }, () => new Animated.Value(LOWEST)));
  useImperativeHandle(
    ref,
    () => ({
      record(level) {
        const toValue = LOWEST + (1 - LOWEST) * clamp(level / 100, 0, 1);
        // A delay of the spring's own would hold the bar still until then.
        heights.forEach((height, place) => setTimeout(() => Animated.spring(height, { ...spring, toValue }).start(), place * STEP));
      },
    }),
    [heights],
  );
  const half = heights.map((height, place) => (
    <Animated.View key={place} style={[styles.bar, waveStyle, { transform: [{ scaleY: height }] }]} />
  ));
  return (
    <View {...props} style={StyleSheet.compose<ViewStyle>(styles.row, style)}>
      <View style={[styles.half, styles.reversed]}>{half}</View>
      <View style={styles.half}>{half}</View>
    </View>
  );
}

const printerStyles = styleFactory(theme => ({
  row: { flexDirection: 'row', justifyContent: 'center' },
  half: { flexDirection: 'row' },
  reversed: { flexDirection: 'row-reverse' },
  bar: { width: 4, marginHorizontal: 1, borderRadius: 3, backgroundColor: theme.brand_primary },
}));
