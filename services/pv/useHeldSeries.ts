import { skipToken } from '@tanstack/react-query';
import { useState } from 'react';

import { useAnalysis, type Analysis, type AnalysisSettings } from '~/core/analysis/useAnalysis';
import { useCatchUps } from '~/core/device/returns';
import type { Source } from '~/core/query/useRequest';

import type { ChartSeries } from './QuotedChartSeries';
import { useStationScope } from './useStationScope';

const PERIOD_LABELS = ['日', '月', '年', '总'];
const PERIOD_TYPES = ['day', 'month', 'year', 'total'] as const;

/** The series of a period, and the segments that choose it. One that has come is held until its user comes back after a pause. */
export function useHeldSeries(
  source: Source<{ type: string; buro?: string }, ChartSeries>,
  { keepsResult, ...settings }: AnalysisSettings,
) {
  const { buro = '' } = useStationScope(undefined);
  const [index, setIndex] = useState(0);
  const type = PERIOD_TYPES[index] ?? 'day';
  const pauses = useCatchUps();
  const [held, setHeld] = useState<Partial<Record<typeof type, { series: ChartSeries; pauses: number }>>>({});
  const current = held[type]?.series;
  const isNew = held[type]?.pauses === pauses;
  const load = useAnalysis(source, isNew ? skipToken : { type, buro }, isNew ? {} : settings);
  if (load.data) setHeld({ ...held, [type]: { series: load.data, pauses } });

  const [former, setFormer] = useState(current);
  if (current && current !== former) setFormer(current);

  const series: Analysis<ChartSeries> = { ...load, data: current ?? (keepsResult ? former : undefined) };
  const choose = (_event: unknown, chosen: number) => (chosen === index ? load.retry() : setIndex(chosen));
  return [series, { values: PERIOD_LABELS, selectedIndex: index, onValueChange: choose }] as const;
}
