import { useEffect } from 'react';
import { Image, Text, View } from 'react-native';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { emptyOption } from '~/core/chart/emptyOption';
import { ScrollView } from '~/core/chart/ScrollView';
import { isErrorNotified } from '~/core/errors/errorWording';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { Messager } from '~/core/kit/Messager';
import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { onceShown } from '~/core/navigation/onceShown';
import { useRequest } from '~/core/query/useRequest';

import { chartOption, ENERGY, POWER } from '../chartOption';
import { getOverview, getTotalEnergy, getTotalPower } from '../endpoints';
import type { ChartSeries } from '../QuotedChartSeries';
import { SectionTitle } from '../SectionTitle';
import { useHeldSeries } from '../useHeldSeries';
import { useStationScope } from '../useStationScope';
import { Counters } from './Counters';

const powerOption = ({ cat, data }: ChartSeries) =>
  cat.length ? chartOption({ ...POWER, categories: cat, series: { 功率: data } }) : emptyOption();

const energyOption = ({ cat, data }: ChartSeries) =>
  cat.length ? chartOption({ ...ENERGY, categoryName: '时间', categories: cat, series: { 电量: data } }) : emptyOption();

/** The totals of all the bureau's stations. */
function Home() {
  const styles = useThemedStyles(homeStyles, []);
  const { buro = '' } = useStationScope(undefined);
  const { data: overview, error, isValidating: loading, mutate } = useRequest(getOverview, { buro }, { gcTime: 0 });
  const hasFailed = error && !isErrorNotified(error);
  useEffect(() => {
    if (hasFailed) Messager.error('加载失败');
  }, [hasFailed, error]);
  // Each load of the overview is followed by the curve and then the energy, whatever became of the one before.
  const power = useAnalysis(getTotalPower, { type: '1', buro }, { waitsFor: [{ loading }], keepsResult: true });
  const [energy, periods] = useHeldSeries(getTotalEnergy, { waitsFor: [{ loading: power.loading }] });

  if (!overview || hasFailed) return <Empty title={error ? '加载失败' : '加载中...'} loading={loading} onRetry={mutate} />;
  return (
    <ScrollView
      showsVerticalScrollIndicator={false}
      refreshControl={<CustomRefreshControl refreshing={loading} onRefresh={mutate} />}
      style={styles.page}
    >
      <View style={styles.banner}>
        <Image source={require('../img/jpg.png')} style={styles.picture} />
      </View>
      <SectionTitle title="概览">
        <Text style={styles.date}>{overview.curdate}</Text>
      </SectionTitle>
      <Counters overview={overview} />
      <SectionTitle title="功率（kW）" />
      <AnalysisChart analysis={{ ...power, failed: power.failed && !power.data }} draw={powerOption} height={120} />
      <SectionTitle title="电量（kWh）">
        <SegmentedControl {...periods} style={styles.periods} />
      </SectionTitle>
      <AnalysisChart analysis={energy} draw={energyOption} height={120} />
    </ScrollView>
  );
}

export const HomePage = onceShown(Home);

const homeStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_base },
  banner: { aspectRatio: 375 / 110, backgroundColor: theme.color_navigation_header },
  picture: { width: '100%', height: '100%' },
  date: { fontSize: 16, color: theme.color_text_secondary },
  periods: { width: 144 },
}));
