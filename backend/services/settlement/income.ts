/*
 * Serves income by year, month and statement, to operators for their stations and to customers for
 * their own. Each path first lets `families` check the caller and pick the stations; `settle` then
 * gives their points, from which the replies are added up. Sums stay in fen until `yuan` or
 * `yuanText` converts them. A figure without a kind is the total over the kinds.
 */
import { groupBy, sumBy } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { entity, list, micro, page } from '../../micro';
import { timeOf } from '../../world/clock';
import type { Org } from '../../world/organisations';
import { periodAt, sliceAt } from '../../world/periods';
import { incomeKinds, incomeOf, parties, settle, totalOf, type IncomeKind, type PointMonth } from '../../world/settlement';
import { askedTime } from '../energy/asked';
import { CHARGE_CENTER } from '../fees/asked';
import { askedMonth, families } from './asked';
import { changeOf, pointIncome, statementIdOf, stationOf, yuan, yuanText } from './replies';

const titles = { pv: '光伏收益', storage: '储能收益', load: '负荷收益' };
const sources = { user: '用户结算', grid: '电网结算', storage: '储能结算', pv: '光伏结算' };
/**
 * Used for the load only, where storage and PV are named as contributors.
 */
const contributions = { ...sources, storage: '储能贡献', pv: '光伏贡献' };

/**
 * Gives one entry for each kind, under keys such as `pvProfit`.
 */
const byKind = <Reply>(replyOf: (kind: IncomeKind) => Reply) =>
  Object.fromEntries(incomeKinds.map(kind => [`${kind}Profit`, replyOf(kind)]));

const askedYear = (call: Call) => periodAt('year', askedTime(call, 'year'));

function yearProfile(stations: Org[], call: Call) {
  const year = askedYear(call);
  const points = settle(stations, year.slices);
  // Labels such as "2026-06" sort by time when sorted as text. The last one also sets the span of
  // the comparison: 6 there means the first six months of 2025, and no points at all mean no
  // months.
  const months = Object.entries(groupBy(points, ({ month }) => month.label)).toSorted(([one], [other]) => one.localeCompare(other));
  // A running year is compared with as many months of the one before.
  const before = settle(stations, periodAt('year', year.from - 1).slices.slice(0, Number(months.at(-1)?.[0].slice(5) ?? 0)));
  // `profit` is null where there is no income of the kind, but the chart shows such a month as
  // 0.00 so that both axes keep the same length. Here `monthOnMonth` compares with the year
  // before.
  const figure = (kind?: IncomeKind) => ({
    profit: yuanText(incomeOf(points, kind)),
    monthOnMonth: changeOf(incomeOf(points, kind), incomeOf(before, kind)),
    chartXdata: months.map(([label]) => `${Number(label.slice(5))}月`),
    chartYdata: months.map(([, ofMonth]) => yuanText(incomeOf(ofMonth, kind) ?? 0)),
  });
  return entity({ year: year.label, title: `${year.label}年度总收益`, ...figure(), ...byKind(figure) });
}

function monthOf(stations: Org[], call: Call) {
  const month = askedMonth(call, 'month');
  // One millisecond before the month starts lies in the month before, also across a new year.
  const [points, before] = [settle(stations, [month]), settle(stations, [sliceAt('month', month.from - 1)])];
  const figure = (kind?: IncomeKind) => ({
    profit: yuan(incomeOf(points, kind)),
    monthOnMonth: changeOf(incomeOf(points, kind), incomeOf(before, kind)),
  });
  // Hands the points on, so that callers need not settle the month again.
  return { month, points, summary: { ...figure(), ...byKind(figure) } };
}

/**
 * Adds up the points of each station. One without income of the kind is left out, while one that
 * earned exactly 0 stays.
 */
const rankingOf = (points: PointMonth[], kind?: IncomeKind) =>
  Object.values(groupBy(points, ({ point }) => point.orgNo))
    .flatMap(own => {
      const profit = yuan(incomeOf(own, kind));
      return profit === null ? [] : [{ ...stationOf(own[0]!), profit }];
    })
    .toSorted((one, other) => other.profit - one.profit);

const sharesOf = (points: PointMonth[], kind: IncomeKind) =>
  parties.flatMap(party => {
    // A party without fees of this kind gives an empty list and so no share, rather than a share
    // of 0.
    const fees = points.flatMap(({ income }) => income[kind]?.[party] ?? []);
    const settleTypeDesc = (kind === 'load' ? contributions : sources)[party];
    return fees.length ? [{ settleType: `${party}SettleProfit`, settleTypeDesc, profit: yuan(sumBy(fees, totalOf)) }] : [];
  });

function operatorMonth(stations: Org[], call: Call) {
  const { month, points, summary } = monthOf(stations, call);
  // Renames `profit` for the total; the comparison and the kinds keep their names.
  const { profit: totalProfit, ...rest } = summary;
  return entity({
    monthTotalProfit: { currentMonth: month.label, totalProfit, ...rest, stationRankList: rankingOf(points) },
    ...byKind(kind => ({
      title: titles[kind],
      totalProfit: yuanText(incomeOf(points, kind)),
      chartList: sharesOf(points, kind),
      stationRankList: rankingOf(points, kind),
    })),
  });
}

function stationMonth(stations: Org[], call: Call) {
  const { points, summary } = monthOf(stations, call);
  return entity({ profitSummary: summary, list: points.map(pointIncome) });
}

/** Of a month, or of a year from its last month back. Only an account with a load has an expense to restore. */
function statementList(stations: Org[], call: Call) {
  // A month wins over a year if both are given.
  const months = call.args.month ? [askedMonth(call, 'month')] : askedYear(call).slices;
  const rows = settle(stations, months)
    .filter(({ income }) => income.load)
    .toSorted((one, other) => other.month.from - one.month.from)
    .map(settled => ({
      ...stationOf(settled),
      uuid: statementIdOf(settled),
      customerId: settled.point.customerId,
      month: settled.month.label,
      profit: yuan(incomeOf([settled], 'load')),
    }));
  return page(rows, call.number('pageNo'), call.number('pageSize'));
}

function statement(stations: Org[], { text }: Call) {
  const uuid = text('uuid');
  // The id ends in its month: "3211000101-2026-06" gives "2026-06".
  const month = sliceAt('month', timeOf(`${uuid.slice(-7)}-01`));
  // Only narrows down what has to be settled, since an account number can contain its station's
  // number. The full comparison of ids below decides.
  const owners = stations.filter(({ orgNo }) => uuid.includes(orgNo));
  const points = settle(owners, [month]).filter(settled => statementIdOf(settled) === uuid);
  // An account can have several metering points, and all of them share one statement.
  return points.length ? list(points.map(pointIncome)) : refuse('收益单不存在或无权查看');
}

export default () => {
  // The family is checked on each call, so the wrong sort of user is refused before any reply is
  // built.
  const serve = (family: keyof typeof families, path: string, reply: (stations: Org[], call: Call) => unknown) =>
    micro.post(`${CHARGE_CENTER}/app/${family}/${path}`, call => reply(families[family](call), call));

  // Only operators have this path, as it ranks stations against each other.
  serve('station-profit', 'month/query', operatorMonth);
  for (const family of ['station-profit', 'user-profit'] as const) {
    serve(family, 'year/query', yearProfile);
    serve(family, 'revert/list', statementList);
    // First, or "query" would pass for an id.
    serve(family, 'detail/query', stationMonth);
    serve(family, 'detail/:uuid', statement);
  }
};
