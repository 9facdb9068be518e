/** @jest-environment node */
import { sum, sumBy, uniq } from 'es-toolkit';

import { createApp } from '../../app';
import { timeOf } from '../../world/clock';
import { resetDemoData } from '../../world/demoTable';
import { gridAccountsUnder } from '../../world/meteringPoints';
import { findUser } from '../../world/organisations';
import { sliceAt } from '../../world/periods';
import { amountOf, incomeKinds, settle, settledStationsUnder } from '../../world/settlement';
import { signIn } from '../../world/signIns';
import { yieldOf } from '../../world/solar';
import { stationsUnder } from '../../world/solarStations';
import { billOf } from '../../world/tariff';
import { CHARGE_CENTER } from '../fees/asked';

const app = createApp();
const month = '2026-06';
/**
 * The last month that is over under the clock set below.
 */
const june = sliceAt('month', timeOf('2026-06-01'));

beforeEach(() => {
  // The three functions named stay real, because the awaited requests rely on them to finish. The
  // clock is set before the reset, so that no demo data is built for the real date.
  jest.useFakeTimers({ now: timeOf('2026-07-15 11:20:00'), doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] });
  resetDemoData();
});
afterEach(() => jest.useRealTimers());

/**
 * Signs the user in anew for each call and gives only `data`, which for a refusal holds the
 * message. The user number must exist.
 */
async function post(path: string, body: object, userNo: string) {
  const headers = { cookie: `SESSION=${signIn(findUser(userNo)!).session}`, 'content-type': 'application/json' };
  return (await (await app.request(`/bsgw/${path}`, { method: 'POST', headers, body: JSON.stringify(body) })).json()).data;
}

/**
 * Asks as an operator unless told otherwise.
 */
const ask = (path: string, body = {}, userNo = 'demonew') => post(`${CHARGE_CENTER}/app/${path}`, body, userNo);
const profits = (rows: { profit: number }[]) => rows.map(({ profit }) => profit);

test('parties add up to their kind, stations and kinds to the month, and months to the year', async () => {
  // `kinds` is what remains of the reply besides the total: one block for each kind of income.
  const { monthTotalProfit: total, ...kinds } = (await ask('station-profit/month/query', { month })).entity;
  for (const kind of incomeKinds) {
    const { totalProfit, chartList, stationRankList } = kinds[`${kind}Profit`];
    // Both sides are compared as text with two decimals, so that tiny errors from adding fractions
    // do not count.
    expect(sum(profits(chartList)).toFixed(2)).toBe(totalProfit);
    expect(sum(profits(stationRankList)).toFixed(2)).toBe(totalProfit);
    expect(profits(stationRankList)).toEqual(profits(stationRankList).toSorted((one, other) => other - one));
  }
  expect(sumBy(incomeKinds, kind => total[`${kind}Profit`].profit)).toBeCloseTo(total.totalProfit, 2);

  const year = (await ask('station-profit/year/query', { year: '2026' })).entity;
  // July is still running under the set clock, so June is the last month in the chart.
  expect([year.chartXdata.at(-1), year.chartYdata.at(-1)]).toEqual(['6月', total.totalProfit.toFixed(2)]);
  expect(sumBy(year.chartYdata, Number).toFixed(2)).toBe(year.profit);
  // Positions 5 and 4 are June and May. Going from 100 to 110 would be a change of 10 percent. The
  // tolerance is wider here, as the reply rounds its percentage.
  expect(total.monthOnMonth).toBeCloseTo(100 * (year.chartYdata[5] / year.chartYdata[4] - 1), 1);

  // The customer and the operator must be told the same profit for station 110003, though they ask
  // on different paths.
  const own = (await ask('user-profit/detail/query', { month }, 'demoincome')).entity;
  expect(total.stationRankList).toContainEqual(expect.objectContaining({ orgNo: '110003', profit: own.profitSummary.profit }));
});

test("the ledger agrees with the grid's bills and the PV's yield, and a load earns what it would have paid more", () => {
  const points = settle(settledStationsUnder('1100'), [june]);
  // Adds the quantities of all rows whose group has one of the keys, over each sheet of each
  // point.
  const quantities = (...keys: string[]) =>
    sumBy(
      points.flatMap(({ sheets }) => sheets.flatMap(({ groups }) => groups.filter(({ key }) => keys.includes(key)))),
      ({ rows }) => sumBy(rows, ({ quantity }) => quantity),
    );
  const { selfUsed, fedIn } = yieldOf(stationsUnder('1100'), june);
  // Power used directly and power that charges the storage together make up the PV's own use. With
  // 0 digits the two may differ by less than 0.5.
  expect(quantities('SELF_USE', 'SOLAR_CHARGE')).toBeCloseTo(selfUsed, 0);
  expect(quantities('FEED_IN')).toBeCloseTo(fedIn, 0);

  const loads = points.filter(({ income }) => income.load);
  // Keeps the loop below from passing without having checked anything.
  expect(loads).toHaveLength(5);
  for (const { point, income, expenses } of loads) {
    const { actual = {}, noPS, noPv, noStorage } = expenses;
    // Only the grid's part of the expense is compared, turned from fen into yuan as the bill is.
    expect(amountOf({ grid: actual.grid }) / 100).toBeCloseTo(billOf(gridAccountsUnder(point.orgNo)[0]!.points[0].device, june).total, 0);
    // The load's income is the expense it would have had less the actual one. The comparison
    // without both PV and storage comes first; a station with only one of them has just that
    // one's. Amounts stay in fen, so they must match exactly.
    expect(amountOf(income.load!)).toBe(amountOf(noPS ?? noPv ?? noStorage!) - amountOf(actual));
    expect(amountOf(income.load!)).toBeGreaterThan(0);
  }
});

test('the demo has every type of station and statement, and a latest month that is pushed in part', async () => {
  const settlements = async (settlementMonth: string): Promise<Record<string, unknown>[]> =>
    (await post('es-microservice-business/pvesl/v2/app/getFullInfoSettlementList', { settlementMonth }, 'demonew')).list;
  // The distinct values of one field over a month's settlements, sorted so that their order does
  // not matter.
  const valuesOf = async (field: string, asked = month) => uniq((await settlements(asked)).map(record => record[field])).toSorted();
  expect(await valuesOf('stationType')).toEqual(['01', '02', '12']);
  expect(await valuesOf('buro')).toEqual(['1000', '1100']);
  // June, the latest month, has both statuses, while May has only "30".
  expect([await valuesOf('status'), await valuesOf('status', '2026-05')]).toEqual([['20', '30'], ['30']]);
  const sheets = settle(settledStationsUnder('1100'), [june]).flatMap(point => point.sheets);
  // Checks the sheets themselves, below the level of the replies.
  expect(uniq(sheets.map(({ type }) => type)).toSorted()).toEqual(['01', '02', '03', '12', '13']);
  // The running month and one before the demo's data both give an empty list rather than a
  // refusal.
  expect([await settlements('2026-07'), await settlements('2022-12')]).toEqual([[], []]);
  // January 2023 has no month before it to compare with, so the change is null and not 0.
  expect((await ask('station-profit/month/query', { month: '2023-01' })).entity.monthTotalProfit.monthOnMonth).toBeNull();
});

// Each row is a user, a path, a body and the refusal expected. A statement of another's account
// and an id without a month get the same message, so a caller cannot tell them apart. The last row
// has a customer on the operators' path.
test.each([
  ['demonew', 'station-profit/detail/query', { month, orgNo: '120001' }, '站点不存在或无权查看'],
  ['demonew', 'station-profit/detail/3212000101-2026-06', {}, '收益单不存在或无权查看'],
  ['demonew', 'station-profit/detail/110003', {}, '收益单不存在或无权查看'],
  ['demoincome', 'user-profit/detail/3211000101-2026-06', {}, '收益单不存在或无权查看'],
  ['demoincome', 'station-profit/year/query', { year: '2026' }, '仅运营单位可以查看站点收益'],
])('%s is refused %s', async (userNo, path, body, message) => {
  // Compares the whole of `data`, so a refusal that also carried figures would fail.
  expect(await ask(path, body, userNo)).toEqual({ message });
});
