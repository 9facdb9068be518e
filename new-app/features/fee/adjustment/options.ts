import { readFigure } from '~/core/figure/readFigure';

import { axisTooltip, bareAxis, BLUE, byMonth, gridOf, monthAxis, monthBars, RED } from '../chartPieces';
import type { PowerAdjustmentCurve, PowerAdjustmentFee } from './endpoints';

const frame = { grid: gridOf({ top: 10 }), tooltip: axisTooltip, yAxis: { type: 'value', min: 0, max: 1, interval: 0.2 } };

const dayOf = (date: string) => date.split('-')[2]?.replace(/^0/, '') ?? date;

export function powerFactorCurveOption({ xaxis, yaxis, pfstd }: PowerAdjustmentCurve) {
  if (!xaxis?.length) return undefined;
  const standard = readFigure(pfstd?.pfstd);
  const markLine = {
    symbol: 'none',
    silent: true,
    label: { show: false },
    lineStyle: { type: 'dashed', color: RED },
    data: [{ yAxis: standard }],
  };
  return {
    ...frame,
    xAxis: { ...bareAxis, type: 'category', data: xaxis.map(dayOf) },
    series: [
      {
        type: 'line',
        name: '功率因数',
        data: yaxis ?? [],
        color: BLUE,
        // On the first of a month there is no line yet.
        showSymbol: xaxis.length === 1,
        markLine: standard === undefined ? undefined : markLine,
      },
    ],
  };
}

export function historyPowerFactorOption(months: PowerAdjustmentFee['pdfmonthly']) {
  const factors = byMonth(months);
  return factors && { ...frame, xAxis: monthAxis, series: [monthBars(factors, '功率因数')] };
}
