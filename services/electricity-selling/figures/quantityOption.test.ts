import { drawChart } from '~/core/testing/drawChart';

import { quantityOption } from './quantityOption';

const months = ['1月', '2月', '3月', '4月', '5月', '6月', '7月'];

test.each([
  ['a small retailer', 1, 7],
  ['a vast one, as far as there is room,', 1_000_000, 3],
])('the figures of %s stand whole and apart', async (_, times, least) => {
  const figures = [887.7, 898.8, 909.9, 921.1, 932.2, 943.3, 1.1].map(figure => Math.round(figure * times * 10) / 10);
  const values = figures.map(figure => figure * 10_000);
  const texts = await drawChart(quantityOption(months, [{ name: '申报电量', values }], '万kWh'), 340);
  expect(Math.min(...texts.map(({ left }) => left))).toBeGreaterThanOrEqual(0);
  const labels = texts.filter(({ text }) => figures.includes(Number(text)));
  expect(labels.length).toBeGreaterThanOrEqual(least);
  for (const [at, label] of labels.slice(1).entries()) expect(label.left).toBeGreaterThan(labels[at]!.right);
});
