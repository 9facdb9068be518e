import { useMemo } from 'react';
import { Text, View } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import { pieOption, type Slice } from '~/core/chart/pieOption';
import { chart, darkText } from '~/core/kit/colors';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';

interface Props {
  /** The same list while the figures stay. */
  slices: readonly Slice[];
  /** A grey disc stands for the pie. */
  blank?: boolean;
}

/** A pie, and beside it the names of its slices. */
export function SharePie({ slices, blank }: Props) {
  const option = useMemo(() => pieOption({ slices, colors: chart, measure: { exact: true }, legend: false }), [slices]);
  return (
    <Row style={styles.row}>
      {blank ? <View testID="blank-pie" style={[styles.pie, styles.blank]} /> : <ECharts option={option} style={styles.pie} />}
      <View style={styles.legend}>
        {slices.map(({ name }, at) => (
          <Row key={at}>
            <View style={[styles.swatch, { backgroundColor: chart[at % chart.length] }]} />
            <Text style={styles.name}>{name}</Text>
          </Row>
        ))}
      </View>
    </Row>
  );
}

const SIZE = 130;

const styles = StyleSheet.create({
  row: { justifyContent: 'center', gap: 32 },
  pie: { width: SIZE, height: SIZE },
  blank: { borderRadius: SIZE / 2, backgroundColor: '#E5E5E5' },
  legend: { flexShrink: 1, gap: 6 },
  swatch: { width: 10, height: 10, marginEnd: 6, borderRadius: 2 },
  name: { flexShrink: 1, fontSize: 12, color: darkText },
});
