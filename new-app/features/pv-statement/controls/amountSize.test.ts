import { amountSize } from './amountSize';

test.each([
  ['¥ 123,456.78', 'text-sm', 'text-xs'],
  ['¥ 9,123,456.78', 'text-sm', 'text-[10px]'],
  ['¥ 42,832,730,000.37', 'text-[10px]', undefined],
])('three of %s stand side by side on a narrow phone as %s, and beside a name as %s', (amount, alone, besideName) => {
  expect([292, 212].map(width => amountSize(3 * amount.length, width))).toEqual([alone, besideName]);
});
