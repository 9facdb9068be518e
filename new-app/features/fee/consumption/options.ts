/*
 * Turns the replies of the consumption analysis into ECharts options. Each exported function
 * returns undefined when there is nothing to draw. The structure chart puts price bands and load
 * on separate pairs of axes, and TIME_SLOTS gives bands and ring slices their order and colours.
 */
import type { CustomSeriesRenderItem } from 'echarts';
import { range, sumBy } from 'es-toolkit';

import { figureSize } from '~/core/figure/figureSize';
import { formatFigure } from '~/core/figure/formatFigure';

import { axisTooltip, bareAxis, BLUE, gridOf, lineLegend, monthAxis, monthBars, MONTHS, valueAxisNamed } from '../chartPieces';
import { formatWithThousandSeparator } from '../formatWithThousandSeparator';
import type { ElectricityConsumptionChartData, PriceModelEntity, ReasonableAndAverageFeeData } from './endpoints';
import { TIME_SLOTS } from './timeSlots';

/**
 * 24 hours of four quarters: the number of time labels, and the end of the axis on which the bands
 * lie.
 */
const QUARTERS = 96;

const twoDigits = (number: number) => String(number).padStart(2, '0');

/**
 * Draws one row of bandsOf, whose values 0, 1 and 2 are start, end and price.
 */
const drawBand =
  (fill: string): CustomSeriesRenderItem =>
  (_, { value, coord }) => {
    // Top left corner in pixels: start of the run, at its price.
    const [x = 0, y = 0] = coord([value(0), value(2)]);
    // Bottom right corner: end of the run, at price 0. Pixels count downwards, so bottom - y is
    // the height.
    const [right = 0, bottom = 0] = coord([value(1), 0]);
    return { type: 'rect', shape: { x, y, width: right - x, height: bottom - y }, style: { fill, opacity: 0.1 } };
  };

/** One series for each time slot of the model, the cheapest first. A band is as high as its price. */
function bandsOf(segments: NonNullable<PriceModelEntity['timeList']>) {
  // A run starts where those before it end: counts of 32, 16 and 8 start at 0, 32 and 48. This has
  // to come before the split by slot, which loses the neighbours.
  const placed = segments.map((segment, at) => ({ ...segment, from: sumBy(segments.slice(0, at), ({ count }) => count) }));
  const bands = TIME_SLOTS.map(({ key, label, color }) => ({
    type: 'custom',
    name: label,
    color,
    xAxisIndex: 1,
    yAxisIndex: 1,
    silent: true,
    tooltip: { show: false },
    dimensions: ['from', 'to', 'price', '时段类型'],
    encode: { x: [0, 1], y: 2 },
    renderItem: drawBand(color),
    data: placed.filter(({ time }) => time === key).map(({ from, count, price, name }) => [from, from + count, price, name]),
  }));
  // Slots the day doesn't use would otherwise stand in the legend. TIME_SLOTS begins with the
  // dearest, hence the reversal; filter has made a new array, so reversing in place harms nothing.
  return bands.filter(({ data }) => data.length).reverse();
}

export interface Structure {
  curve: ElectricityConsumptionChartData['power_structure'];
  priceModel?: PriceModelEntity;
}

/** The day's load over the prices of its hours. */
export function electricityStructureOption({ curve, priceModel }: Structure) {
  if (!curve?.length) return undefined;
  const segments = priceModel?.timeList ?? [];
  const load = { type: 'line', name: '电量', data: curve, smooth: true, symbol: 'none', color: BLUE, lineStyle: { width: 2 } };
  // One price for the whole day gets no bands. The load comes last, so it is painted over them.
  const series = [...(segments.length > 1 ? bandsOf(segments) : []), load];
  // Quarter 37 is 09:15: 37 / 4 gives hour 9, and the remainder 1 gives 15 minutes.
  const times = range(QUARTERS).map(quarter => `${twoDigits(Math.floor(quarter / 4))}:${twoDigits((quarter % 4) * 15)}`);
  // Base of the second pair of axes, which the bands use. Its zero is the foot of each band, and
  // the highest price its top; without segments the top is 1, as Math.max of nothing is -Infinity.
  const hidden = { type: 'value', show: false, min: 0 };
  return {
    grid: gridOf({ top: 26 }),
    legend: lineLegend(series.map(({ name }) => name)),
    tooltip: axisTooltip,
    xAxis: [
      { ...bareAxis, type: 'category', data: times, boundaryGap: false, axisLabel: { interval: 15 } },
      { ...hidden, max: QUARTERS, axisPointer: { show: false } },
    ],
    yAxis: [valueAxisNamed('(kW·h)'), { ...hidden, max: segments.length ? Math.max(...segments.map(({ price }) => price)) : 1 }],
    series,
  };
}

/** Beside the ring, on the narrowest phones. */
const LABEL_WIDTH = 72;

/**
 * Used for measuring and for drawing, so the size is worked out from the very text that is shown.
 */
const energyText = ({ value }: { value: number }) => `${formatWithThousandSeparator(value)}kW·h`;

export function timeOfUseRatioOption(energies: ElectricityConsumptionChartData['epower_circle']) {
  const slots = TIME_SLOTS.map(({ key, label, color }) => ({
    name: `${label}时段`,
    value: energies?.[`${key}timePower`] ?? 0,
    itemStyle: { color },
  }));
  // A slot without energy would still get a label.
  const data = slots.filter(({ value }) => value > 0);
  if (!data.length) return undefined;
  const border = { borderColor: '#FFFFFF', borderWidth: 2 };
  // Turned a little, so that the label of the small first slice stands beside the ring and not on it.
  const ring = { type: 'pie', data, startAngle: 75 };
  const line = { fontSize: 11, lineHeight: 16 };
  // All energies are measured together and share one size; the line above them keeps its 11.
  const energyLine = { ...line, fontSize: figureSize(data.map(energyText), LABEL_WIDTH, line.fontSize, 1) };
  return {
    series: [
      {
        ...ring,
        radius: ['63%', '80%'],
        itemStyle: border,
        labelLine: { length: 6, length2: 4, lineStyle: { color: 'rgba(0, 0, 0, 0.25)' } },
        label: {
          distanceToLabelLine: 3,
          // The names before the bars refer to the styles in `rich`. Each share is rounded by
          // itself, so three equal slices read 33% each and add up to 99%.
          formatter: (slice: { name: string; percent: number; value: number }) =>
            `{share|${slice.name}  ${Math.round(slice.percent)}%}\n{energy|${energyText(slice)}}`,
          rich: { share: { ...line, color: 'rgba(0, 0, 0, 0.65)' }, energy: { ...energyLine, color: 'rgba(0, 0, 0, 0.85)' } },
        },
      },
      { ...ring, radius: ['40%', '55%'], itemStyle: { ...border, opacity: 0.2 }, silent: true, label: { show: false } },
    ],
  };
}

export function historyAvgPriceOption(stats: ReasonableAndAverageFeeData['epower_stats']) {
  // A null price is left out here and becomes 0 below, like a month that is absent.
  const known = new Map(stats?.filter(({ avgElePrice }) => avgElePrice != null).map(({ month, avgElePrice }) => [month, avgElePrice]));
  const prices = MONTHS.map(month => known.get(month) ?? 0);
  if (!prices.some(price => price > 0)) return undefined;
  return {
    grid: gridOf({ top: 26 }),
    tooltip: {
      ...axisTooltip,
      // An axis tooltip passes a list with one entry for each series, and this chart has one.
      formatter: ([bar]: [{ name: string; value: number }]) => `${bar.name}\n¥ ${formatFigure(bar.value, { decimals: 2 })}`,
    },
    xAxis: monthAxis,
    yAxis: valueAxisNamed('(元/kW·h)'),
    series: [monthBars(prices)],
  };
}
