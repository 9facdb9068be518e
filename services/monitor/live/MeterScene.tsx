import { LinearGradient } from 'expo-linear-gradient';
import { memo, useState } from 'react';
import { Animated, Text, View } from 'react-native';

import type { Id } from '~/core/api/replyParts';
import { formatFigure } from '~/core/figure/formatFigure';
import { StyleSheet } from '~/core/kit/StyleSheet';
import type { MeasureItem } from '~/core/measure/measureItem';
import { selectDeviceMeasureValue } from '~/core/measure/selectors';
import { useAppSelector } from '~/core/store/hooks';

export const DIGITAL_FONT = 'DS-Digital';

/** A row that is too wide for the card is drawn smaller as a whole. */
function MeterItem({ devId, item: { key, phase, section, unit } }: { devId?: Id; item: MeasureItem }) {
  const maxDecimals = section === 'power_factor' ? 2 : 1;
  const figure = useAppSelector(state => formatFigure(selectDeviceMeasureValue(state, devId, key), { maxDecimals, reads: 'numbersOnly' }));
  const [room, setRoom] = useState(0);
  const [needed, setNeeded] = useState(0);
  const scale = room > 0 && needed > room ? room / needed : 1;
  return (
    <View testID={`meter-${key}`} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)} style={styles.row}>
      <View onLayout={({ nativeEvent }) => setNeeded(nativeEvent.layout.width)} style={[styles.content, { transform: [{ scale }] }]}>
        <Text numberOfLines={1} style={styles.word}>
          {phase === 't' ? '总' : key.replace('GEN_', '')}
        </Text>
        <Text numberOfLines={1} style={styles.figure}>
          {figure}
        </Text>
        {unit && (
          <Text numberOfLines={1} style={styles.word}>
            {unit}
          </Text>
        )}
      </View>
    </View>
  );
}

const gradients = [
  ['#3FA7F7', '#0262C9'],
  ['#35BCE0', '#0A78CE'],
  ['#6A93F5', '#2B50C4'],
] as const;

const FAR = 0.7;

interface MeterSceneProps {
  devId?: Id;
  items: readonly MeasureItem[];
  position: Animated.AnimatedInterpolation<number>;
  width: number;
  index: number;
}

/** One card. Beside the one that shows it is smaller and paler, and moves up to peek in. */
export const MeterScene = memo(function MeterScene({ devId, items, position, width, index }: MeterSceneProps) {
  const along = (outputRange: number[]) =>
    position.interpolate({ inputRange: [index - 1, index, index + 1], outputRange, extrapolate: 'clamp' });
  const shift = 47.9 + ((1 - FAR) * width) / 2;
  const nearness = along([FAR, 1, FAR]);
  return (
    <Animated.View style={{ width, opacity: nearness, transform: [{ translateX: along([-shift, 0, shift]) }, { scale: nearness }] }}>
      <LinearGradient colors={gradients[index % gradients.length]!} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.card}>
        {items.map(item => (
          <MeterItem key={item.key} devId={devId} item={item} />
        ))}
      </LinearGradient>
    </Animated.View>
  );
});

const ROW = 48;

const styles = StyleSheet.create({
  card: {
    justifyContent: 'space-evenly',
    height: 240,
    marginHorizontal: 37,
    marginVertical: 32,
    paddingHorizontal: 20,
    borderRadius: 16,
    boxShadow: '0 6px 16px rgba(2, 98, 201, 0.3)',
  },
  row: { flexDirection: 'row', height: ROW },
  // Taken out of the flow, it is as wide as its texts need.
  content: {
    position: 'absolute',
    left: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minWidth: '100%',
    height: ROW,
    transformOrigin: 'left center',
  },
  word: { flexShrink: 0, fontSize: 30, color: 'rgba(255, 255, 255, 0.85)' },
  // The figures of this font fill their whole size.
  figure: { flexGrow: 1, flexShrink: 0, fontFamily: DIGITAL_FONT, fontSize: 38, lineHeight: ROW, textAlign: 'right', color: 'white' },
});
