import { useMemo, type ReactNode } from 'react';

import { AnalysisChart } from '~/core/analysis/AnalysisChart';
import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import type { Analysis } from '~/core/analysis/useAnalysis';
import { PeriodBar } from '~/core/period/PeriodBar';
import type { PeriodChoice } from '~/core/period/usePeriod';

import { slicesOf, trendOption, type Share } from '../charts';
import { BarPage, Title } from '../layout';
import { SharePie } from '../SharePie';

interface Props {
  /** Begins the titles: by what the use is split. */
  word: string;
  bar: ReactNode;
  period: PeriodChoice;
  shares: Analysis<Share[]>;
  /** The ranking, under its controls. */
  children: ReactNode;
}

/** How electricity divides among some parts: as a pie, ranked, and through the period. */
export function CompositionPage({ word, bar, period, shares, children }: Props) {
  const slices = useMemo(() => slicesOf(shares.data ?? []), [shares.data]);
  return (
    <BarPage bar={bar}>
      <PeriodBar period={period} />
      <Title text="用电构成" />
      {slices.length ? <SharePie slices={slices} /> : <AnalysisEmpty analysis={shares} style={{ minHeight: 130, flexGrow: 0 }} />}
      <Title text={`${word}用电排名`} />
      {children}
      <Title text={`${word}用电趋势`} />
      <AnalysisChart analysis={shares} draw={trendOption} given={period.kind} height={200} />
    </BarPage>
  );
}
