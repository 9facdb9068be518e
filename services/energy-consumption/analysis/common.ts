import type { AnalysisSettings } from '~/core/analysis/useAnalysis';
import type { Measure } from '~/core/chart/measure';
import { daytypeAndTime } from '~/core/energy/commonDateTypeConfig';
import { notifyError } from '~/core/kit/errorNotice';
import { rangeTexts, type Period } from '~/core/period/period';

/** All analyses keep their figures until the next are there, and tell of a failure by a toast. */
export const KEEPING: AnalysisSettings = { keepsResult: true, onError: notifyError };

/** Without an energy type the axis keeps its brackets. */
export const measureOf = (unit = ''): Measure => ({ unit, title: `(${unit})`, exact: true });

/** A range as the services take it: a day has no end. */
export function handleRequestParam(period: Period) {
  const { start, end } = rangeTexts(period);
  return { type: daytypeAndTime(period).daytype, start, end: period.kind === 'day' ? undefined : end };
}
