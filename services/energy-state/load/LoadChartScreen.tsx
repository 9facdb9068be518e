import { skipToken } from '@tanstack/react-query';
import { useMemo } from 'react';

import { useAnalysis } from '~/core/analysis/useAnalysis';
import { AppECharts } from '~/core/chart/AppECharts';
import { Empty } from '~/core/kit/Empty';
import { Messager } from '~/core/kit/Messager';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { useTheme } from '~/core/kit/ThemeProvider';
import { useNavigationParam } from '~/core/navigation/navigation';
import { useAppDispatch } from '~/core/store/hooks';
import { useChangeEffect } from '~/core/tools/reactHooks';

import { loadElectricLoad } from '../state/loads';
import { useOrgEnergy } from '../useOrgEnergy';
import { loadChartOption } from './loadChartOption';

/** A customer's load of yesterday and today, and of each day of the last year. */
export function LoadChartScreen() {
  const dispatch = useAppDispatch();
  const backgroundColor = useTheme().fill_base;
  const orgNo = useNavigationParam('orgNo');
  const curve = useOrgEnergy(orgNo, 'electricLoad');
  const statistics = useOrgEnergy(orgNo, 'electricLoadStatistics');
  const option = useMemo(() => loadChartOption(curve, statistics), [curve, statistics]);
  const source = { name: 'electric-load', load: (org: string) => dispatch(loadElectricLoad(org)) };
  const { loading, failed, retry } = useAnalysis(source, orgNo || skipToken);

  // One part may still arrive after the other has failed.
  const isDrawn = !!curve?.data.length || !!statistics?.data.length;
  const isIncomplete = failed && isDrawn;
  useChangeEffect(() => {
    if (isIncomplete) Messager.error('加载失败');
  }, [isIncomplete]);

  if (!orgNo) return <Empty text="没有数据" />;
  if (failed && !isDrawn) return <Empty text="加载失败" onRetry={retry} />;
  return (
    <SafeAreaView style={{ flex: 1, backgroundColor }}>
      <AppECharts option={option} loading={loading} />
    </SafeAreaView>
  );
}
