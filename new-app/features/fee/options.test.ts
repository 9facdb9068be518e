/*
 * Checks the functions that turn fee replies into chart options, price models and texts, without
 * opening a page. Most cases compare the returned objects; the last one draws the ring and
 * measures where its text ends.
 */
import { drawChart } from '~/core/testing/drawChart';

import { capacityDemandOption } from './basic/options';
import { byMonth } from './chartPieces';
import type { PriceModelEntity } from './consumption/endpoints';
import { electricityStructureOption, historyAvgPriceOption, timeOfUseRatioOption } from './consumption/options';
import { pickActivePriceModel } from './consumption/pickActivePriceModel';
import { formatWithThousandSeparator } from './formatWithThousandSeparator';

// The figures are the positions of the labels. "10月" must not count as January though it holds a
// 1, while "第5期" has no known form and is found by the number in it.
test.each([
  [['10月', '11月', '12月'], { 10: 1, 11: 2, 12: 3 }],
  [['2026-01', '2026-02', '2026-10'], { 1: 1, 2: 2, 10: 3 }],
  [['03', '2026年4月', '202612'], { 3: 1, 4: 2, 12: 3 }],
  [['第5期'], { 5: 1 }],
])('the labels %j give each month its own figure', (xaxis, expected) => {
  const known = byMonth({ xaxis, yaxis: [1, 2, 3] })!.flatMap((figure, at) => (figure === null ? [] : [[at + 1, figure]]));
  expect(Object.fromEntries(known)).toEqual(expected);
});

// The missing values must stay null, since 0 would be drawn as a point. The axis ends at 625, just
// above the demand of 624.2.
test('a missing capacity draws nothing and moves no axis', () => {
  const { series, yAxis } = capacityDemandOption({ need: [{ tjmonth: '2024-02', maxvalue: '624.2' }] })!;
  expect(series.map(({ data }) => data.at(-1))).toEqual([['2024-02-29', null], ['2024-02-29', null], ['2024-02-29', 624.2], undefined]);
  expect(yAxis.max).toBe(625);
});

type Segments = NonNullable<PriceModelEntity['timeList']>;
/**
 * Builds a day from runs of slot and quarter-hours; the runs of a full day add up to 96.
 */
const day = (...runs: [Segments[number]['time'], number][]): Segments => runs.map(([time, count]) => ({ time, count, price: 2, name: '' }));

test('price bands follow one another through the day; a single price has none', () => {
  const draw = (timeList: Segments) => electricityStructureOption({ curve: [1], priceModel: { uuid: '', timeList } })!;
  // "峰" comes twice, after 32 and after 32 + 16 + 8 = 56 quarters, and must give one series with
  // two bands.
  const { series } = draw(day(['ps', 32], ['gf', 16], ['jf', 8], ['gf', 16], ['dg', 24]));
  expect(series.map(({ name }) => name)).toEqual(['谷', '平', '峰', '尖', '电量']);
  expect(series[2]!.data).toEqual([
    [32, 48, 2, ''],
    [56, 72, 2, ''],
  ]);
  // The single price of 2 still sets the height of the hidden axis.
  expect(draw(day(['ps', 96]))).toMatchObject({ legend: { data: ['电量'] }, yAxis: [{}, { max: 2 }] });
});

// Months count from 0, so these are June, July and September.
test.each([
  [5, 'first half'],
  [6, 'always there'],
  [8, 'autumn'],
])('in the month at %i the price model is "%s"', (month, uuid) => {
  const timeList = day(['dg', 32], ['gf', 64]);
  // "flat" has one price and "always there" no end date, so neither is ever found in force. On 31
  // July no period holds, and the first model with several prices is taken.
  const models = [
    { uuid: 'flat', beginTime2endTime: '2024-01-01~2024-12-31', timeList: day(['ps', 96]) },
    { uuid: 'always there', beginTime2endTime: '2024-01-01', timeList },
    { uuid: 'first half', beginTime2endTime: '2024-01-01~2024-06-30', timeList },
    { uuid: 'autumn', beginTime2endTime: '2024-07-01~2024-07-30、 2024-09-30 ~ 2024-10-31', timeList },
  ];
  // The 3rd is passed on purpose: on 3 July "autumn" is in force, but the month's last day
  // decides.
  expect(pickActivePriceModel(models, new Date(2024, month, 3))?.uuid).toBe(uuid);
});

test('a year without prices has no chart', () => {
  expect(historyAvgPriceOption([{ month: 1, avgElePrice: null }])).toBeUndefined();
});

test('amounts are grouped, and what is no number shows as it came', () => {
  expect([1234.567, '12.50', 0, '', null, 'n/a'].map(formatWithThousandSeparator)).toEqual(['1,234.57', '12.5', '0', '--', '--', 'n/a']);
});

test('the ring writes all of a large energy on a narrow phone', async () => {
  const energies = {
    jftimePower: 263_910_400.55,
    gftimePower: 1_042_022_300.55,
    pstimePower: 1_017_117_000.55,
    dgtimePower: 766_233_300.55,
  };
  const texts = await drawChart(timeOfUseRatioOption(energies)!, 312, 160);
  // Looks for the whole text, so a shortened one leaves `energy` undefined and the comparison
  // fails as well.
  const energy = texts.find(({ text }) => text === '1,042,022,300.55kW·h');
  expect(energy?.right).toBeLessThanOrEqual(312);
});
