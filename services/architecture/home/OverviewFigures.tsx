import { Text, View } from 'react-native';

import type { Shown } from '~/core/api/replyParts';
import { sumOf } from '~/core/figure/arithmetic';
import { darkText, lightText, primary } from '~/core/kit/colors';
import { Icon } from '~/core/kit/Icon';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';

import type { EnergyKind } from '../pickers/endpoints';
import { SharePie } from '../SharePie';
import type { Overview } from './endpoints';

const COLUMNS = [
  ['今日', 'P_DAY', 'F_DAY'],
  ['当月', 'P_MONTH', 'F_MONTH'],
  ['当年', 'P_YEAR', 'F_YEAR'],
] as const;

const Figure = ({ value, caption }: { value: Shown; caption: string }) => (
  <View style={styles.figure}>
    <Text style={styles.value}>{value ?? '--'}</Text>
    <Text style={styles.caption}>{caption}</Text>
  </View>
);

function Reminder({ summary: { lastEne = '-', diff = '-', standard = '-' }, unit }: { summary: Overview['other']; unit: string }) {
  const marked = (text: string) => <Text style={styles.marked}>{text}</Text>;
  return (
    <View style={styles.reminder}>
      <Icon type={LegacyIonicons} name="ios-information-circle-outline" size={14} color="primary" style={styles.sign} />
      <Text style={styles.advice}>
        {marked('Tavrin提醒您：')}您昨日单位面积能耗为{marked(`${lastEne}${unit}/m²`)}，与您企业合理值差值为{marked(`${diff}%`)}
        （您的企业合理值为{marked(`${standard}${unit}/m²`)}）
      </Text>
    </View>
  );
}

/** Use and cost so far; for electricity also its items, and how yesterday went. */
export function OverviewFigures({ overview: { pie, other }, kind: { alias, unit } }: { overview: Overview; kind: EnergyKind }) {
  return (
    <View style={styles.figures}>
      <Row>
        {COLUMNS.map(([when, use, cost]) => (
          <View key={when} style={styles.column}>
            <Figure value={other[use]} caption={`${when}用${alias}（${unit}）`} />
            <Figure value={other[cost]} caption={`${alias}费（元）`} />
          </View>
        ))}
      </Row>
      {pie && (
        <>
          <SharePie slices={pie} blank={!sumOf(pie.map(({ value }) => value).filter(value => typeof value === 'number'))} />
          <Reminder summary={other} unit={unit} />
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  figures: { gap: 24, paddingTop: 8 },
  column: { flex: 1, gap: 16 },
  figure: { alignItems: 'center', gap: 2 },
  value: { fontSize: 16, fontWeight: 'bold', color: primary },
  caption: { fontSize: 12, color: lightText },
  reminder: { flexDirection: 'row', gap: 4 },
  sign: { lineHeight: 18 },
  advice: { flex: 1, fontSize: 12, lineHeight: 18, color: darkText },
  marked: { color: primary },
});
