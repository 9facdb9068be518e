import { LinearGradient } from 'expo-linear-gradient';
import { useEffect, useState, type ReactNode } from 'react';
import { Animated, Easing, Platform, View } from 'react-native';
import { useSafeAreaFrame } from 'react-native-safe-area-context';

import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';

export interface ScannerProps {
  /** Whether the line moves. */
  animating?: boolean;
  /** Drawn below the frame. */
  renderFooter?: () => ReactNode;
}

const SHARE_OF_WIDTH = 0.7;
const SHARE_OF_CORNER = 0.1;
const THICK = 5;
const LINE = 3;
const ROUND = 2500;

const corners = [
  { top: 0, left: 0, borderTopWidth: THICK, borderLeftWidth: THICK },
  { top: 0, right: 0, borderTopWidth: THICK, borderRightWidth: THICK },
  { bottom: 0, left: 0, borderBottomWidth: THICK, borderLeftWidth: THICK },
  { bottom: 0, right: 0, borderBottomWidth: THICK, borderRightWidth: THICK },
] as const;

function ScanLine({ animating, size }: { animating: boolean; size: number }) {
  const { brand_primary: brand } = useTheme();
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!animating) return;
    const run = Animated.loop(
      Animated.timing(progress, { toValue: 1, duration: ROUND, easing: Easing.linear, useNativeDriver: Platform.OS !== 'web' }),
    );
    run.start();
    return () => run.stop();
  }, [animating, progress]);
  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [0, size - LINE] });
  return (
    <Animated.View style={{ transform: [{ translateY }] }}>
      <LinearGradient colors={['transparent', brand, 'transparent']} start={{ x: 0, y: 0 }} end={{ x: 1, y: 0 }} style={{ height: LINE }} />
    </Animated.View>
  );
}

/** The frame that shows where to hold a code. */
export function Scanner({ animating = true, renderFooter }: ScannerProps) {
  const styles = useThemedStyles(scannerStyles);
  const size = useSafeAreaFrame().width * SHARE_OF_WIDTH;
  const corner = size * SHARE_OF_CORNER;
  return (
    <View style={styles.layer}>
      <View style={styles.shade} />
      <View style={[styles.middle, { height: size }]}>
        <View style={styles.shade} />
        <View style={[styles.frame, { width: size }]}>
          {corners.map((borders, at) => (
            <View key={at} style={[styles.corner, { width: corner, height: corner }, borders]} />
          ))}
          <ScanLine animating={animating} size={size} />
        </View>
        <View style={styles.shade} />
      </View>
      <View style={[styles.shade, styles.footer]}>{renderFooter?.()}</View>
    </View>
  );
}

const scannerStyles = styleFactory(theme => ({
  layer: { flex: 1, pointerEvents: 'box-none' },
  middle: { flexDirection: 'row', pointerEvents: 'none' },
  shade: { flex: 1, backgroundColor: 'rgba(0,0,0,0.3)', pointerEvents: 'box-none' },
  frame: { overflow: 'hidden', borderWidth: theme.border_width_sm, borderColor: theme.brand_primary },
  corner: { position: 'absolute', borderColor: theme.brand_primary },
  footer: { alignItems: 'center', paddingTop: 12 },
}));
