import { Image, Text, useWindowDimensions, View, type ImageSourcePropType } from 'react-native';

import { ProgressRing } from '~/core/chart/ProgressRing';
import { figureSize } from '~/core/figure/figureSize';
import { formatFigure } from '~/core/figure/formatFigure';
import { accent, chart, darkText } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';

import { ChargePie, type Charge } from '../ChargePie';
import { oneDecimal, shareText, wholeSumOf } from '../figures';
import { Tile, type TileProps } from './Tile';

/** What two tiles side by side share: the window without the three gaps. */
const useRowWidth = () => useWindowDimensions().width - 45;

export function CapacityItem({ icon, title, value, unit }: { icon: ImageSourcePropType; title: string; value: unknown; unit: string }) {
  return (
    <View style={styles.item}>
      <Image source={icon} />
      <Text style={styles.caption}>{title}</Text>
      <Text style={styles.value}>
        {formatFigure(value)}
        <Text style={styles.unit}>{`   (${unit})`}</Text>
      </Text>
    </View>
  );
}

interface GaugeProps extends TileProps {
  /** 1 fills the ring. */
  value?: number;
  isPercentage?: boolean;
  subTitle: string;
  subValue?: string | number | null;
  subUnit?: string;
}

export function Gauge({ value, isPercentage, subTitle, subValue, subUnit, ...tile }: GaugeProps) {
  const size = useRowWidth() / 2.8;
  return (
    <Tile {...tile}>
      <ProgressRing fill={value} size={size} thickness={10} direction="counter-clockwise" style={styles.ring}>
        <Text style={styles.reading}>
          {formatFigure(value, isPercentage ? { divisor: 0.01, decimals: 0, unit: '%' } : { decimals: 2 })}
        </Text>
        <Text style={styles.caption}>当前</Text>
      </ProgressRing>
      <Text style={[styles.caption, styles.centred]}>
        {subTitle} <Text style={styles.value}>{subValue ?? '--'}</Text>
        {subUnit ? ` (${subUnit})` : ''}
      </Text>
    </Tile>
  );
}

export function DayAndMonth({ unit, day, month, ...tile }: TileProps & { unit: string; day?: number; month?: number }) {
  const figures = { 当日: oneDecimal(day), 本月: oneDecimal(month) };
  // As wide as its text, a small one leaves its room to the other.
  const fontSize = figureSize([Object.values(figures).join(' ')], useRowWidth() / 2 - 8, FONT);
  return (
    <Tile {...tile}>
      <View style={[styles.row, styles.figures]}>
        {Object.entries(figures).map(([label, figure]) => (
          <View key={label} style={styles.figure}>
            <Text style={[styles.value, { fontSize }]}>{figure}</Text>
            <Text style={styles.caption}>{`${label}(${unit})`}</Text>
          </View>
        ))}
      </View>
    </Tile>
  );
}

const NONE: Charge[] = [];

export function SegmentCharges({ segments = NONE, ...tile }: TileProps & { segments?: readonly Charge[] }) {
  const size = useRowWidth() / 2 - 20 - 56;
  const total = wholeSumOf(segments.map(({ bill }) => bill));
  return (
    <Tile {...tile}>
      <View style={styles.row}>
        <ChargePie charges={segments} total={total} size={size} />
        <View style={styles.legend}>
          {segments.map(({ name, bill }, at) => (
            <View key={name} style={styles.entry}>
              <View style={[styles.square, { backgroundColor: chart[at] }]} />
              <Text style={styles.share}>{`${name} ${shareText(bill, total)}`}</Text>
            </View>
          ))}
        </View>
      </View>
      <Text style={[styles.caption, styles.centred]}>
        {'人民币:  '}
        <Text style={styles.value}>{oneDecimal(total)}</Text>
        {'  (元)'}
      </Text>
    </Tile>
  );
}

const FONT = 15;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  item: { flex: 1, alignItems: 'center', gap: 4, paddingVertical: 12 },
  // The longest stand one below the other. The gap is narrower than the blank that their size leaves room for.
  figures: { flexWrap: 'wrap', columnGap: 4, rowGap: 8 },
  figure: { flexGrow: 1, alignItems: 'center', gap: 4 },
  ring: { alignSelf: 'center' },
  reading: { fontSize: 22, fontWeight: 'bold', color: darkText },
  value: { fontSize: FONT, fontWeight: 'bold', color: accent },
  unit: { fontSize: 11, fontWeight: 'normal', color: '#888888' },
  caption: { fontSize: 12, color: '#888888' },
  centred: { textAlign: 'center' },
  legend: { flex: 1, gap: 6, marginStart: 4, marginEnd: -8 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  square: { width: 6, height: 6 },
  share: { flexShrink: 1, fontSize: 10, color: darkText },
});
