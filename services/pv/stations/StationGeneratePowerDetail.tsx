import { Text, View } from 'react-native';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { notifyError } from '~/core/kit/errorNotice';
import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { chartOption } from '../chartOption';
import { getEnergyByStation, NoSeriesError } from '../endpoints';
import type { ChartSeries } from '../QuotedChartSeries';
import { useHeldSeries } from '../useHeldSeries';

const barsOption = ({ cat, data }: ChartSeries) =>
  chartOption({
    type: 'bar',
    horizontal: true,
    color: 'rgb(0,144,207)',
    categoryName: '光伏电站',
    valueName: '发电量(kWh)',
    categories: cat,
    series: { 发电量: data },
    grid: { top: '1%' },
  });

const onError = (error: unknown) => error instanceof NoSeriesError || notifyError(error);

/** What each of the bureau's stations has generated. */
export function StationGeneratePowerDetail() {
  const styles = useThemedStyles(detailStyles, []);
  const [series, periods] = useHeldSeries(getEnergyByStation, { keepsResult: true, onError });
  return (
    <View style={styles.page}>
      <SegmentedControl {...periods} style={styles.periods} />
      <Text style={styles.title}>分布式电站发电量(kWh)</Text>
      <AnalysisChart analysis={series} draw={barsOption} />
    </View>
  );
}

const detailStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_base },
  periods: { margin: 12 },
  title: { fontSize: theme.font_size_subhead, color: theme.color_text_base, textAlign: 'center' },
}));
