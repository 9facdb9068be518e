import type { Dayjs } from 'dayjs';
import { clamp, range } from 'es-toolkit';

import type { ChartOption } from '~/core/chart/useChart';
import { formatFigure } from '~/core/figure/formatFigure';
import { readFigure } from '~/core/figure/readFigure';

import { QUANTITY_COLORS, quantityOption } from '../figures/quantityOption';
import type { EpowerChartData } from './endpoints';

/** Of the twelve months that end with this one. */
export const monthLabels = (today: Dayjs) =>
  range(-11, 1)
    .map(months => today.add(months, 'month'))
    .map(month => month.format(month.month() === 0 ? 'YYYY年M月' : 'M月'));

export type DrawMonths = (data: EpowerChartData, months: readonly string[]) => ChartOption;

/** Shows the newer half of the months; a drag brings the others. */
const dataZoom = { type: 'inside', start: 50, end: 100, zoomLock: true };

const meteredLine = ({ ydl }: EpowerChartData) => ({ name: '抄见电量', values: ydl, color: QUANTITY_COLORS.metered });
const declaredLine = ({ sbdl }: EpowerChartData) => ({ name: '申报电量', values: sbdl, color: QUANTITY_COLORS.declared });

const drawLines =
  (...lines: (typeof meteredLine)[]): DrawMonths =>
  (data, months) => ({
    ...quantityOption(
      months,
      lines.map(line => line(data)),
      '万kWh',
    ),
    dataZoom,
  });

export const drawQuantities = drawLines(declaredLine, meteredLine);
export const drawMetered = drawLines(meteredLine);

const CAP = 0.28;

const THRESHOLDS = [
  { rate: 0.03, color: '#55DE72' },
  { rate: 0.13, color: '#FCDE47' },
  { rate: 0.23, color: '#FF4444' },
].flatMap(({ rate, color }) => [rate, -rate].map(yAxis => ({ yAxis, lineStyle: { color } })));

const percent = (rate: number) => formatFigure(rate, { divisor: 0.01, decimals: 0, rounding: 'halvesUpward', unit: '%' });

function barOf(sent: unknown) {
  const rate = readFigure(sent);
  if (rate === undefined) return null;
  return { value: clamp(rate, -CAP, CAP), label: { position: rate < 0 ? 'bottom' : 'top', formatter: percent(rate) } };
}

export const drawDeviations: DrawMonths = ({ pcl }, months) => ({
  grid: { left: 45, top: 20, right: 10, bottom: 40 },
  // A capped bar's figure stands between the plot and its month.
  xAxis: { type: 'category', data: months, axisLabel: { margin: 20 } },
  yAxis: {
    type: 'value',
    min: -CAP,
    max: CAP,
    splitLine: { show: false },
    axisLabel: {
      customValues: [-CAP, 0, CAP, ...THRESHOLDS.map(({ yAxis }) => yAxis)],
      formatter: (rate: number) => (rate ? percent(rate) : '0'),
      fontSize: 9,
      hideOverlap: false,
    },
  },
  dataZoom,
  series: [
    {
      name: '偏差率',
      type: 'bar',
      barWidth: '25%',
      itemStyle: { color: QUANTITY_COLORS.metered },
      label: { show: true, fontSize: 10 },
      data: months.map((_, at) => barOf(pcl[at])),
      markLine: { silent: true, symbol: 'none', label: { show: false }, data: THRESHOLDS },
    },
  ],
});
