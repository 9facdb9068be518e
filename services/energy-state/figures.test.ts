import dayjs from 'dayjs';
import { range } from 'es-toolkit';

import { comparisonOption } from './load/comparisonOption';
import { pointsRequest, type LoadPoints } from './load/endpoints';
import { loadChartOption } from './load/loadChartOption';
import { loadItemsOf, tableRowsOf } from './load/loadItems';
import { dayGroups, monthGroups } from './state/groups';
import { periodDates, type EnergyStateRange } from './state/periodDates';

const at = (text: string) => dayjs(text).valueOf();

test.each<[EnergyStateRange, number, string, string]>([
  ['yesterday', 1, '2024-03-01', '2024-02-29 10'],
  ['thisWeek', 1, '2024-03-10', '2024-03-10 00, 2024-03-10 10'],
  ['thisWeek', 1, '2024-03-09', '2024-03-03 00, 2024-03-09 10'],
  ['thisMonth', 25, '2024-03-24', '2024-02-25 00, 2024-03-24 10'],
  ['thisMonth', 25, '2024-03-25', '2024-03-25 00, 2024-03-25 10'],
  ['lastMonth', 25, '2024-01-10', '2023-11-25 00, 2023-12-24 00'],
  ['lastMonth', 1, '2024-03-10', '2024-02-01 00, 2024-02-29 00'],
  ['thisYear', 1, '2024-03-10', '2023-12-01 00, 2024-03-10 10'],
  ['lastYear', 25, '2024-03-10', '2022-12-25 00, 2023-12-24 00'],
  ['lastYear', 1, '2024-03-10', '2022-12-01 00, 2023-11-30 00'],
  ['thisMonth', 30, '2023-03-01', '2023-01-30 00, 2023-03-01 10'],
  ['lastMonth', 30, '2023-03-01', '2022-12-30 00, 2023-01-29 00'],
  ['thisMonth', 30, '2023-03-02', '2023-03-02 00, 2023-03-02 10'],
])('%s, billed from day %i, on %s', (period, settleDay, today, dates) => {
  const found = periodDates(period, settleDay, dayjs(`${today} 10:00`));
  expect(found.map(date => date.format('YYYY-MM-DD HH')).join(', ')).toBe(dates);
});

test('points fall into yesterday and today, days into their months', () => {
  const now = dayjs('2024-02-10 09:00');
  const times = ['2024-02-08 23:55', '2024-02-09 00:00', '2024-02-10 00:00', '2024-02-10 08:00'];
  const points = times.map((time): [number, number] => [at(time), 1]);
  expect(dayGroups(points, now).map(group => `${group.range}`)).toEqual(['1,2', '2,4']);
  const days = ['2023-12-31', '2024-02-01', '2024-03-05'].map(day => ({ date: at(day) }));
  expect(monthGroups(days, now).map(group => `${group.name} ${group.range}`)).toEqual(['2023年12月 0,1', '1月 1,1', '2月 1,3']);
  expect(monthGroups([], now)).toEqual([{ name: '2月', range: [0, 0] }]);
});

const nothing: LoadPoints = { dayPointsList: [], monthPointsList: [], yearPointsList: [] };
const day = (...points: (number | undefined)[]) => loadItemsOf('day', { ...nothing, dayPointsList: [{ statDay: '', points }] });
const month = (startDate: string, maxLoadPoints: (number | undefined)[]) =>
  loadItemsOf('month', { ...nothing, monthPointsList: [{ startDate, maxLoadPoints, minLoadPoints: [], avgLoadPoints: [] }] });

test('a day that starts late keeps each load at its own time, in the table and on the axis', () => {
  const [current, previous] = [day(undefined, undefined, 3, undefined, 5, undefined), day(1, 2, 0)];
  expect(tableRowsOf('day', current, previous).map(row => Object.values(row).join())).toEqual([
    '00:00,,1',
    '00:15,,2',
    '00:30,3,0',
    '00:45,,',
    '01:00,5,',
  ]);
  const { xAxis } = comparisonOption({ mode: 'day', date: dayjs(), firstDay: 1, current, previous });
  expect(xAxis.data).toEqual(['00:00', '00:15', '00:30', '00:45', '01:00']);
});

test.each([
  [5, '2024-06-05', range(8), '2024-05-05', range(31), [...range(5, 32), ...range(1, 5)]],
  [1, '2024-05-01', range(31), '2024-04-01', range(30), range(1, 32)],
  [25, '2024-03-25', [...range(6).map(() => undefined), 1, 2], '2024-02-25', range(7), [25, 26, 27, 28, 29, 31, 1, 2]],
])('months from day %i name each day once, in their order', (firstDay, start, loads, formerStart, formerLoads, days) => {
  const lists = { current: month(start, loads), previous: month(formerStart, formerLoads) };
  expect(comparisonOption({ mode: 'month', date: dayjs(start), firstDay, ...lists }).xAxis.data).toEqual(days.map(one => `${one}日`));
});

test.each([
  ['day', 25, 'dayPoints {"subburos":["7"],"day":"2024-03-10"}'],
  ['month', 25, 'settleMonthPoints {"subburos":["7"],"month":"2024-03-10","settleDay":25}'],
  ['year', undefined, 'normalYearPoints {"subburos":["7"],"statYear":"2024"}'],
] as const)('the loads of a %s with settlement day %s are asked as %s', (mode, settleDay, sent) => {
  const { method, json } = pointsRequest('7', mode, dayjs('2024-03-10'), settleDay);
  expect(`${method} ${JSON.stringify(json)}`).toBe(sent);
});

test('a negative load raises the band, while axis and tooltip tell the true figures', () => {
  const record = { date: at('2024-05-07'), min: -3.2, max: 10, avg: 2, minTime: at('2024-05-07 12:05'), maxTime: at('2024-05-07 08:00') };
  const { dataset, yAxis, tooltip, series } = loadChartOption({ data: [], group: dayGroups([]) }, { data: [record], group: [] });
  expect(dataset[2]?.source).toMatchObject([{ baseMin: expect.closeTo(0.8), baseAvg: 6, range: 13.2 }]);
  expect(series[2]).toMatchObject({ datasetIndex: 2, markLine: { data: [{ yAxis: 4 }] } });
  expect(yAxis[1]?.axisLabel?.formatter(4)).toBe('0');
  expect(tooltip.formatter([{ seriesName: '', value: record }])).toBe(
    '2024-5-7\n平均：2\n最大：10\n最大时间：08:00\n最小：-3.2\n最小时间：12:05',
  );
  const both = ['昨日', '今日'].map(seriesName => ({ seriesName, value: [at('2024-05-07 08:15'), 5] satisfies [number, number] }));
  expect(tooltip.formatter(both)).toBe('08:15\n昨日：5\n今日：5');
});
