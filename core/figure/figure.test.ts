import { PixelRatio } from 'react-native';

import { meanOf, shareOf, sumOf } from './arithmetic';
import { figureSize } from './figureSize';
import { formatFigure, roundFigure, type FigureFormat } from './formatFigure';
import { readFigure } from './readFigure';

test('only finite numbers and decimal texts are figures', () => {
  expect([0, '12.50', ' -3 ', '.5', '1e3'].map(readFigure)).toEqual([0, 12.5, -3, 0.5, 1000]);
  const others = [null, undefined, '', ' ', '12kWh', '0x1f', '1e999', NaN, Infinity, true, [], [1]];
  expect(others.filter(value => readFigure(value) !== undefined)).toEqual([]);
});

test('sums, means and shares are exact, and skip what is no figure', () => {
  expect(sumOf([0.1, '0.2', null, '--'])).toBe(0.3);
  expect(meanOf([0.1, '0.2', null])).toBe(0.15);
  expect(shareOf('0.29', 1)).toBe(29);
  expect([sumOf([null]), meanOf([]), shareOf(1, '0'), shareOf(null, 5)]).toEqual([undefined, undefined, undefined, undefined]);
});

test.each<[unknown, FigureFormat, string]>([
  [1.005, { decimals: 2 }, '1.01'],
  ['7', { decimals: 1, unit: '%' }, '7.0%'],
  [12.501, { maxDecimals: 2 }, '12.5'],
  [-1234567.12345, { grouping: true }, '-1,234,567.12345'],
  [999.999, { decimals: 2, grouping: true }, '1,000.00'],
  [1e-7, {}, '0.0000001'],
  [123459.99, { divisor: 10000, maxDecimals: 4, rounding: 'cut' }, '12.3459'],
  [-250, { divisor: 10000, maxDecimals: 2 }, '-0.03'],
  [-250, { divisor: 10000, maxDecimals: 2, rounding: 'halvesUpward' }, '-0.02'],
  [-0.001, { decimals: 1 }, '0.0'],
  [-0.001, { maxDecimals: 1 }, '0'],
  [null, { unit: '%' }, '--'],
  [null, { reads: 'blankAsZero', decimals: 1 }, '0.0'],
  [undefined, { reads: 'blankAsZero', missing: '' }, ''],
  ['5', { reads: 'numbersOnly', missing: '-' }, '-'],
])('%p with %j reads %p', (value, format, text) => {
  expect(formatFigure(value, format)).toBe(text);
});

test('a rounded figure is never a negative zero', () => {
  expect(['1.005', -0.001, null].map(value => roundFigure(value, { maxDecimals: 2 }))).toEqual([1.01, 0, undefined]);
});

test.each([
  [['1234.5', '99.0'], 1, 13],
  [['12345678.9', '99.0'], 1, 11],
  [['1,234,567'], 1, 13],
  [['1234567kWh'], 1, 9.5],
  [['1234567890123.4'], 1, 7.5],
  [[], 1, 13],
  [['1234.5'], 1.3, 13],
  [['12345678.9'], 1.3, 8.5],
  [['1234567890123.4'], 1.3, 7.5 / 1.3],
])('%j stand 60 wide, enlarged by %p, at size %p, and break rather than get illegible', (figures, enlarged, size) => {
  jest.spyOn(PixelRatio, 'getFontScale').mockReturnValue(enlarged);
  expect(figureSize(figures, 60, 13)).toBe(size);
});
