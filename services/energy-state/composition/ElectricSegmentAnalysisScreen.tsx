import { useMemo, useState } from 'react';
import { Text, useWindowDimensions, View } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import { pieOption } from '~/core/chart/pieOption';
import { sumOf } from '~/core/figure/arithmetic';
import { figureSize } from '~/core/figure/figureSize';
import { formatFigure } from '~/core/figure/formatFigure';
import { chart, darkText, separator } from '~/core/kit/colors';
import { Icon } from '~/core/kit/Icon';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';

import { oneDecimal } from '../figures';
import type { EnergyPeriodRecord, TariffSegment } from '../state/records';
import { createPeriodScreen } from './createPeriodScreen';

const measures = [
  { field: 'electricity', name: '电量(kWh)', total: '总电量(kWh)' },
  { field: 'bill', name: '电费(¥)', total: '总电费(元)' },
] as const;

type Measure = (typeof measures)[number];

/** Without any slice the ring is grey. */
function ringOption(segments: readonly TariffSegment[], { field }: Measure) {
  const slices = segments.map(segment => ({ name: segment.name, value: Math.max(segment[field], 0) }));
  const filler = slices.some(({ value }) => value > 0) ? [] : [{ name: '', value: 1, color: '#E6E6E6' }];
  return {
    ...pieOption({ slices: [...slices, ...filler], colors: chart, still: { radius: ['50%', '75%'], center: ['50%', '45%'] } }),
    legend: { bottom: 10, data: segments.map(({ name }) => name) },
  };
}

function ElectricSegmentComposition({ record: { segments } }: { record: EnergyPeriodRecord }) {
  const [active, setActive] = useState<Measure>(measures[0]);
  const option = useMemo(() => ringOption(segments, active), [segments, active]);
  const cellWidth = (useWindowDimensions().width - 2 * MARGIN - HEAD) / segments.length;
  const total = sumOf(segments.map(segment => segment[active.field]));
  return (
    <>
      <View style={styles.table}>
        <View style={styles.row}>
          <View style={styles.head} />
          {segments.map(({ name }) => (
            <Text key={name} style={styles.cell}>
              {name}
            </Text>
          ))}
        </View>
        {measures.map(measure => {
          const isActive = measure === active;
          const figures = segments.map(segment => oneDecimal(segment[measure.field]));
          const size = { fontSize: figureSize(figures, cellWidth - 2 * CELL_SPACE, FONT) };
          return (
            <TouchableView
              key={measure.field}
              role="radio"
              aria-checked={isActive}
              underlayColor="#1C91DB"
              onPress={() => setActive(measure)}
              style={[styles.row, styles.values, isActive && styles.active]}
            >
              <View style={styles.head}>
                <View style={styles.arrow}>{isActive && <Icon.Arrow direction="forward" size={16} color="white" />}</View>
                <Text style={[styles.name, isActive && styles.white]}>{measure.name}</Text>
              </View>
              {segments.map(({ name }, at) => (
                <Text key={name} style={[styles.cell, size, isActive && styles.white]}>
                  {figures[at]}
                </Text>
              ))}
            </TouchableView>
          );
        })}
      </View>
      <ECharts option={option} style={styles.chart}>
        <View style={styles.centre}>
          <Text style={styles.total}>{formatFigure(total, { maxDecimals: 2, grouping: true })}</Text>
          <Text style={styles.caption}>{active.total}</Text>
        </View>
      </ECharts>
    </>
  );
}

export const ElectricSegmentAnalysisScreen = createPeriodScreen({
  periods: [
    { label: '今天', value: 'today' },
    { label: '昨天', value: 'yesterday' },
    { label: '本月', value: 'thisMonth' },
    { label: '上个月', value: 'lastMonth' },
    { label: '今年', value: 'thisYear' },
    { label: '去年', value: 'lastYear' },
  ],
  view: ElectricSegmentComposition,
});

const MARGIN = 12;
const HEAD = 84;
/** On either side, also of a figure that takes two lines. */
const CELL_SPACE = 2;
const FONT = 13;

const line = { borderColor: separator, borderTopWidth: StyleSheet.hairlineWidth };

const styles = StyleSheet.create({
  table: { ...line, borderWidth: StyleSheet.hairlineWidth, margin: MARGIN, overflow: 'hidden', borderRadius: 8, backgroundColor: 'white' },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  values: line,
  active: { backgroundColor: '#0B80CA' },
  head: { width: HEAD, flexDirection: 'row', alignItems: 'center' },
  arrow: { width: 18, alignItems: 'center' },
  name: { fontSize: FONT, color: darkText },
  cell: { flex: 1, minWidth: 0, paddingHorizontal: CELL_SPACE, fontSize: FONT, color: darkText, textAlign: 'center' },
  white: { color: 'white' },
  chart: { width: '100%', aspectRatio: 1.2 },
  // Its middle is the ring's, at 45% of the height.
  centre: { position: 'absolute', width: '100%', height: '90%', alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  total: { fontSize: 20, fontWeight: '600', color: 'rgba(0,0,0,0.85)' },
  caption: { marginTop: 4, fontSize: 12, color: 'black' },
});
