import { useState } from 'react';
import { Text, View } from 'react-native';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { AnalysisCover } from '~/core/analysis/AnalysisView';
import { useAnalysis, type Analysis } from '~/core/analysis/useAnalysis';
import { ScrollView } from '~/core/chart/ScrollView';
import { notifyError } from '~/core/kit/errorNotice';
import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigationParam } from '~/core/navigation/navigation';

import { chartOption, ENERGY, POWER } from '../chartOption';
import { getStationCharts, type StationChartGridRecord as Charts } from '../endpoints';
import { SectionTitle } from '../SectionTitle';
import { useStationScope } from '../useStationScope';
import { useStationPeriod } from './useStationPeriod';

/** Their positions travel as `eletype`. */
const ENERGY_KINDS = ['发电量', '上网电量', '自发自用电量'];
const GENERATED = 0;

const look = { ...ENERGY, categoryName: '时间', grid: { top: '8%' } };

const energyOption = ({ cat1, data1 }: Charts) => chartOption({ ...look, categories: cat1, series: { 电量: data1 } });

const powerOption = ({ catgl, datagl }: Charts) =>
  chartOption({ ...look, type: POWER.type, valueName: POWER.valueName, categories: catgl, series: { 电量: datagl } });

/** The expected energy comes only as a total, so it has a bar only where the chart has one span. */
const analysisOption = ({ cat2, data2, totalyfdl }: Charts) =>
  chartOption({ ...look, categories: cat2, series: { 应发: cat2.length === 1 ? [totalyfdl] : [], 实际: data2 } });

const totals = [
  { field: 'sjd', label: '时间段', unit: '', flex: 4 },
  { field: 'totalyfdl', label: '应发电量', unit: 'kWh', flex: 4 },
  { field: 'totalfdl', label: '实际电量', unit: 'kWh', flex: 4 },
  { field: 'percent', label: '占比', unit: '', flex: 2 },
  { field: 'xljb', label: '效率', unit: '', flex: 2 },
] as const;

function PowerAnalysisBlock({ charts }: { charts: Analysis<Charts> }) {
  const styles = useThemedStyles(chartStyles, []);
  return (
    <>
      <SectionTitle title="发电量分析" />
      <AnalysisChart analysis={charts} draw={analysisOption} height={180} covered={false} />
      <View style={styles.totals}>
        {totals.map(({ field, label, unit, flex }) => (
          <View key={field} style={{ flex }}>
            <Text style={styles.label}>{label}</Text>
            <Text testID={field} style={styles.value}>{`${charts.data?.[field] ?? ''}${unit}`}</Text>
          </View>
        ))}
      </View>
    </>
  );
}

export function StationChart() {
  const styles = useThemedStyles(chartStyles, []);
  const scope = useStationScope(useNavigationParam('id'));
  const [eletype, setEletype] = useState(GENERATED);
  const { kind, kindNumber: daytype, ends, bar } = useStationPeriod();
  const charts = useAnalysis(getStationCharts, { ...scope, daytype, eletype, ...ends }, { keepsResult: true, onError: notifyError });
  return (
    <ScrollView bounces={false} style={styles.page}>
      <SegmentedControl
        values={ENERGY_KINDS}
        selectedIndex={eletype}
        onValueChange={(_, index) => setEletype(index)}
        style={styles.kinds}
      />
      {bar}
      <AnalysisCover analysis={charts}>
        <AnalysisChart analysis={charts} draw={energyOption} height={180} covered={false} />
        {eletype === GENERATED && kind === 'day' && (
          <>
            <SectionTitle title="功率分析" />
            <AnalysisChart analysis={charts} draw={powerOption} height={180} covered={false} />
          </>
        )}
        {eletype === GENERATED && <PowerAnalysisBlock charts={charts} />}
      </AnalysisCover>
    </ScrollView>
  );
}

const chartStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_base },
  kinds: { marginTop: 12, marginHorizontal: 12 },
  totals: { flexDirection: 'row', paddingHorizontal: 8, paddingTop: 4, paddingBottom: 16 },
  label: { fontSize: 12, color: theme.color_text_secondary, textAlign: 'center' },
  value: { marginTop: 4, fontSize: 12, color: theme.color_text_base, textAlign: 'center' },
}));
