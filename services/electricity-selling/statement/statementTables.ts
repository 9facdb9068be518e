import { mapValues } from 'es-toolkit';

import { shareOf, sumOf } from '~/core/figure/arithmetic';
import { formatFigure } from '~/core/figure/formatFigure';
import { readFigure } from '~/core/figure/readFigure';

import { Shown } from '../figures/shownFields';
import type { Statement } from './endpoints';
import type { SmallTableProps } from './SmallTable';

const RETAILER = 'Velmor';

const formatNumber = (value: unknown, maxDecimals = 2) => formatFigure(value, { maxDecimals, reads: 'numbersOnly', missing: '-' });

const PROJECT_FIELDS = {
  code: 'Code',
  name: 'Name',
  energy: 'Epower',
  price: 'Price',
  former: 'Yjzdj',
  charge: 'Charge',
  reduction: 'Discounts',
  saved: 'Saveamount',
};

const getProjectSpec = (statement: Statement) =>
  [1, 2, 3, 4, 5]
    .map(nth => mapValues(PROJECT_FIELDS, field => Shown.parse(statement[`project${nth}${field}`])))
    .filter(({ code, name, energy, price, former }) => code || name || energy || price || former);

export function billTable(statement: Statement): SmallTableProps {
  const projects = getProjectSpec(statement);
  const total = (field: 'energy' | 'charge') => sumOf(projects.map(project => project[field])) ?? 0;
  return {
    head: ['项目', '用量(千瓦时)', '单价(元/千瓦时)', '金额(元)'],
    rows: [
      ...projects.map(({ name, energy, price, charge }) => [name, energy, price, formatNumber(charge)]),
      ['总计', total('energy'), null, formatNumber(total('charge'))],
      ['其中:'],
      ['输配电价', statement.spdjEpower, statement.spdjPrice, formatNumber(statement.spdjCharge)],
      ['政府基金', statement.zfjjEpower, statement.zfjjPrice, formatNumber(statement.zfjjCharge)],
    ],
  };
}

function difference(one: unknown, other: unknown) {
  const [minuend, subtrahend] = [readFigure(one), readFigure(other)];
  return minuend === undefined || subtrahend === undefined ? undefined : sumOf([minuend, -subtrahend]);
}

export function marketTable({ focusBidding, benchmarkPrice, priceDifference }: Statement): SmallTableProps {
  const marketSpread = difference(benchmarkPrice, focusBidding);
  const lead = difference(shareOf(priceDifference, marketSpread), 100);
  return {
    head: ['集中竞价\n(元/兆瓦时)', '与标杆电价价差\n(元/兆瓦时)', `${RETAILER}价差\n(元/兆瓦时)`, '多降比例\n(%)'],
    rows: [[focusBidding, marketSpread ?? '-', priceDifference, formatNumber(lead, 1)]],
  };
}

export function savingsTable(statement: Statement): SmallTableProps {
  const projects = getProjectSpec(statement);
  const { deviationAmount } = statement;
  return {
    head: ['项目', '原基准电价\n(元/千瓦时)', `${RETAILER}零售价\n(元/千瓦时)`, '优惠幅度\n(元/千瓦时)', '节省金额\n(元)'],
    shares: [0.9, 1, 1.2, 1, 1],
    rows: [
      ...projects.map(({ name, former, price, reduction, saved }) => [name, former, price, reduction, formatNumber(saved)]),
      ['偏差考核', null, null, null, formatNumber(deviationAmount)],
      ['总计', null, null, null, formatNumber(sumOf([deviationAmount, ...projects.map(({ saved }) => saved)]))],
    ],
  };
}
