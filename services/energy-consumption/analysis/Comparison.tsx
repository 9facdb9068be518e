import { skipToken } from '@tanstack/react-query';
import { Image, Text, View } from 'react-native';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { AnalysisCover } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { emptyOption } from '~/core/chart/emptyOption';
import { barOption } from '~/core/chart/plotOption';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { chart, darkText } from '~/core/kit/colors';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { PeriodBar } from '~/core/period/PeriodBar';
import { usePeriod } from '~/core/period/usePeriod';

import { Block, Page, PickerPair } from '../layout';
import { DevicePicker, useDevice } from '../pickers/DevicePicker';
import { FactoryEnergyTypePicker, useEnergyType } from '../pickers/FactoryEnergyTypePicker';
import { useFactory } from '../pickers/useFactory';
import { changeOf } from './changeOf';
import { KEEPING, measureOf } from './common';
import { getComparisons, type Comparisons } from './endpoints';
import down from './img/ic_down.png';
import up from './img/ic_up.png';

const pairOf = (title: string, names: 'hbcat' | 'tbcat', values: 'hbdata' | 'tbdata') => ({
  title,
  values,
  draw: ({ [names]: categories, [values]: data }: Comparisons, unit?: string) =>
    categories && data
      ? barOption({ title, categories, series: [{ name: title, values: data }], measure: measureOf(unit), barWidth: 20 })
      : emptyOption(),
});

const PERIOD_BEFORE = pairOf('环比', 'hbcat', 'hbdata');
const YEAR_BEFORE = pairOf('同比', 'tbcat', 'tbdata');

function composedOption({ thbcats, thbseries }: Comparisons, unit?: string) {
  if (!thbcats || !thbseries) return emptyOption();
  const series = thbseries.map(({ name, data }) => ({ name, values: data }));
  return barOption({ title: '同环比', categories: thbcats, series, measure: measureOf(unit), colors: chart, legend: true });
}

function ChangeTip({ values }: { values: readonly unknown[] }) {
  const change = changeOf(values);
  return change ? (
    <Row style={styles.tip}>
      <Text style={styles.change}>{change.text}</Text>
      <Image source={change.isUp ? up : down} aria-label={change.isUp ? '上升' : '下降'} style={styles.arrow} />
    </Row>
  ) : null;
}

function ComparisonAnalysis() {
  const [factory, , factories] = useFactory();
  const [device, setDevice] = useDevice();
  const kind = useEnergyType(factory);
  const period = usePeriod();
  const analysis = useAnalysis(
    getComparisons,
    device ? { sbid: device.id, ...daytypeAndTime(period), energytype: kind.value?.id } : skipToken,
    { ...KEEPING, waitsFor: [factories] },
  );
  const charts = { analysis, given: kind.value?.unit, covered: false };
  return (
    <Page hud={[analysis]}>
      <Block last>
        <PickerPair>
          <DevicePicker value={device} onValueChange={setDevice} />
          <FactoryEnergyTypePicker {...kind} />
        </PickerPair>
        <PeriodBar period={period} />
        <AnalysisCover analysis={analysis} spinner={false} style={styles.charts}>
          <View style={styles.pairs}>
            {(period.kind === 'year' ? [YEAR_BEFORE] : [PERIOD_BEFORE, YEAR_BEFORE]).map(({ title, values, draw }) => (
              <View key={title} style={styles.pair}>
                <AnalysisChart {...charts} draw={draw} />
                <ChangeTip values={analysis.data?.[values] ?? []} />
              </View>
            ))}
          </View>
          <AnalysisChart {...charts} draw={composedOption} height={200} />
        </AnalysisCover>
      </Block>
    </Page>
  );
}

export const Comparison = withAuthCheck(ComparisonAnalysis, 'comparisonAnalysis');

const styles = StyleSheet.create({
  charts: { gap: 20, paddingTop: 8 },
  pairs: { flexDirection: 'row', height: 190, gap: 8 },
  pair: { flex: 1 },
  tip: { position: 'absolute', top: 0, right: 12, gap: 2 },
  change: { fontSize: 13, color: darkText },
  arrow: { width: 12, height: 14 },
});
