import { useMemo, useState } from 'react';
import { Text, View } from 'react-native';

import { accent, chart, darkText } from '~/core/kit/colors';
import { StyleSheet } from '~/core/kit/StyleSheet';

import { ChargePie } from '../ChargePie';
import { oneDecimal, shareText } from '../figures';
import type { EnergyPeriodRecord } from '../state/records';
import { createPeriodScreen } from './createPeriodScreen';

const money = (amount: number) => (Number.isFinite(amount) ? `¥${oneDecimal(amount)}` : '--');

function BillComposition({ record: { b0, b1, b2, bill: total } }: { record: EnergyPeriodRecord }) {
  const [width, setWidth] = useState(0);
  const charges = useMemo(
    () => Object.entries({ 电度电费: b0, 基本电费: b1, 力调电费: b2 }).map(([name, bill]) => ({ name, bill })),
    [b0, b1, b2],
  );
  return (
    <View onLayout={({ nativeEvent }) => setWidth(known => nativeEvent.layout.width || known)}>
      <View style={styles.ring}>
        {width > 0 && <ChargePie charges={charges} total={total} size={(width * 2) / 3} hole="70%" />}
        <View style={styles.centre}>
          <Text style={styles.text}>总电费</Text>
          <Text style={styles.total}>{money(total)}</Text>
        </View>
      </View>
      <View style={styles.legend}>
        {charges.map(({ name, bill }, at) => (
          <View key={name} style={styles.entry}>
            <View style={styles.name}>
              <View style={[styles.dot, { backgroundColor: chart[at] }]} />
              <Text style={styles.text}>{name}</Text>
            </View>
            <Text style={styles.amount}>{money(bill)}</Text>
            <Text style={styles.share}>{shareText(bill, total)}</Text>
          </View>
        ))}
      </View>
    </View>
  );
}

export const ElectricBillAnalysisScreen = createPeriodScreen({
  periods: [
    { label: '本月', value: 'thisMonth' },
    { label: '上月', value: 'lastMonth' },
    { label: '今年', value: 'thisYear' },
    { label: '去年', value: 'lastYear' },
  ],
  view: BillComposition,
});

const styles = StyleSheet.create({
  ring: { alignItems: 'center', justifyContent: 'center', marginVertical: 32 },
  centre: { position: 'absolute', alignItems: 'center', gap: 4 },
  text: { fontSize: 14, color: darkText },
  total: { fontSize: 22, fontWeight: 'bold', color: darkText },
  legend: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-around', gap: 12, paddingHorizontal: 12, paddingBottom: 16 },
  entry: { alignItems: 'center', gap: 6 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  amount: { fontSize: 16, fontWeight: 'bold', color: darkText },
  share: { fontSize: 14, color: accent },
});
