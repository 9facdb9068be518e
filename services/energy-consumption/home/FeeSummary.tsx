import { useMemo } from 'react';
import { Text, View } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import { pieOption } from '~/core/chart/pieOption';
import { formatFigure } from '~/core/figure/formatFigure';
import { darkText, lightText, primary } from '~/core/kit/colors';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';
import type { CalendarKind } from '~/core/period/period';

import { TARIFF_PERIODS } from '../tariffPeriods';
import type { FeeRecord } from './endpoints';

const PERIOD_WORDS = { day: '今天', month: '本月', year: '今年' };

function reminderOf({ chargeAmount, averageCharge = '--', overPercentCustomer = '--' }: FeeRecord, kind: CalendarKind) {
  const charge = formatFigure(chargeAmount);
  return (
    `Tavrin提醒您：您${PERIOD_WORDS[kind]}的能源费用为${charge}元。其中用电费用${charge}元，` +
    `平均电价为${averageCharge}元/kWh， 超过${overPercentCustomer}%客户，还有提高空间，请继续优化。`
  );
}

const Headline = ({ value, caption }: { value?: number; caption: string }) => (
  <View style={styles.headline}>
    <Text style={styles.figure}>{formatFigure(value)}</Text>
    <Text style={styles.caption}>{caption}</Text>
  </View>
);

/** Use and cost of a period: in all, and by the tariff's four times of day. */
export function FeeSummary({ record, kind }: { record: FeeRecord; kind: CalendarKind }) {
  const { elec, charge } = record;
  const pie = useMemo(
    () =>
      pieOption({ slices: TARIFF_PERIODS.map((period, at) => ({ ...period, value: elec[at] })), measure: { exact: true }, legend: false }),
    [elec],
  );
  return (
    <View style={styles.summary}>
      <Row>
        <Headline value={record.elecAmount} caption="用电（kWh）" />
        <Headline value={record.chargeAmount} caption="电费（元）" />
      </Row>
      <Row>
        <ECharts option={pie} style={styles.pie} />
        <View style={styles.table}>
          <Row>
            <Text style={[styles.caption, styles.period]}>时段</Text>
            <Text style={[styles.caption, styles.column]}>电量（kWh）</Text>
            <Text style={[styles.caption, styles.column]}>费用（元）</Text>
          </Row>
          {TARIFF_PERIODS.map(({ name, color }, at) => (
            <Row key={name}>
              <Row style={styles.period}>
                <View style={[styles.swatch, { backgroundColor: color }]} />
                <Text style={styles.text}>{name}</Text>
              </Row>
              <Text style={[styles.text, styles.column]}>{formatFigure(elec[at])}</Text>
              <Text style={[styles.text, styles.column]}>{formatFigure(charge[at])}</Text>
            </Row>
          ))}
        </View>
      </Row>
      <Text style={styles.reminder}>{reminderOf(record, kind)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  summary: { gap: 16, paddingTop: 8 },
  headline: { flex: 1, alignItems: 'center', gap: 2 },
  figure: { fontSize: 22, fontWeight: 'bold', color: primary },
  caption: { fontSize: 12, color: lightText },
  pie: { width: 130, height: 130 },
  table: { flex: 1, gap: 8, marginStart: 8 },
  period: { width: 36 },
  column: { flex: 1, textAlign: 'center' },
  swatch: { width: 10, height: 10, marginEnd: 4, borderRadius: 2 },
  text: { fontSize: 12, color: darkText },
  reminder: {
    padding: 10,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: primary,
    borderRadius: 4,
    fontSize: 12,
    lineHeight: 19,
    color: primary,
  },
});
