import { useState } from 'react';

import type { Analysis, AnalysisSettings } from '~/core/analysis/useAnalysis';
import { useHeldAnalysis } from '~/core/analysis/useHeldAnalysis';
import type { Source } from '~/core/query/useRequest';

import type { ChartSeries } from './QuotedChartSeries';
import { useStationScope } from './useStationScope';

const PERIOD_LABELS = ['日', '月', '年', '总'];
const PERIOD_TYPES = ['day', 'month', 'year', 'total'] as const;

/** The bureau's series of a period, and the segments that choose it. */
export function useHeldSeries(
  source: Source<{ type: string; buro?: string }, ChartSeries>,
  { keepsResult, ...settings }: AnalysisSettings,
) {
  const { buro = '' } = useStationScope(undefined);
  const [index, setIndex] = useState(0);
  const type = PERIOD_TYPES[index] ?? 'day';
  const [current, load] = useHeldAnalysis(source, { type, buro }, settings);

  const [former, setFormer] = useState(current);
  if (current && current !== former) setFormer(current);

  const data = current ?? (keepsResult ? former : undefined);
  const series: Analysis<ChartSeries> = { ...load, failed: load.failed && !current, data };
  const choose = (_event: unknown, chosen: number) => (chosen === index ? load.retry() : setIndex(chosen));
  return [series, { values: PERIOD_LABELS, selectedIndex: index, onValueChange: choose }] as const;
}
