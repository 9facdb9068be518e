/** @jest-environment node */
import { sum, uniq } from 'es-toolkit';

import { createApp } from '../../app';
import { timeOf } from '../../world/clock';
import { resetDemoData } from '../../world/demoTable';
import { equipment } from '../../world/equipment';
import { gridAccountsUnder } from '../../world/meteringPoints';
import { findUser } from '../../world/organisations';
import { sliceAt } from '../../world/periods';
import { signIn } from '../../world/signIns';
import { billsOf, incomingBaysOf, loadRangesOf } from '../../world/supply';
import { CHARGE_CENTER } from './asked';

const app = createApp();

beforeEach(() => {
  // Demo figures depend on the current time, so the clock is fixed before the data is reset. The
  // three functions left real let awaited requests finish while the timers are faked.
  jest.useFakeTimers({ now: timeOf('2026-07-15 11:20:00'), doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] });
  resetDemoData();
});
afterEach(() => jest.useRealTimers());

/**
 * Signs in afresh for each request and sends the arguments in the query, for POST as well, then
 * unwraps `data` from the answer.
 */
async function ask(method: string, path: string, query: Record<string, string>, userNo = 'demowell') {
  const headers = { cookie: `SESSION=${signIn(findUser(userNo)!).session}` };
  return (await (await app.request(`/bsgw/${path}?${new URLSearchParams(query)}`, { method, headers })).json()).data;
}

/** Asks both families of services in the same words. */
function about(path: string, { account = '1100101', point = '', bay = '', month = '2026-07', userNo = 'demowell' }) {
  const bill = { subburo: '110010', houseId: account, meteId: point, bayId: bay, endDate: month };
  const analysis = { orgNo: '110010', customerPrimaryId: account, pointPrimaryId: point, assetPrimaryId: bay, endAt: month };
  // The start of the path picks the family. A test that names neither point nor bay asks about the
  // account's first point.
  return path.startsWith('charge')
    ? ask('POST', `${CHARGE_CENTER}/yhyd/${path}/get`, bill, userNo)
    : ask('GET', `${CHARGE_CENTER}/analysis/${path}/list`, analysis, userNo);
}

test("a month's slots add up to its energy, and its figures agree with the customer's bill", async () => {
  // June is over at the fixed time, so its figures cover the whole month.
  const june = { month: '2026-06' };
  const { summary, epower_circle, power_structure } = (await about('statistic/chart', june)).entity;
  const [incoming, span] = [equipment().get(11001004)!, sliceAt('month', timeOf('2026-06-01'))];
  const { energy: total, energyCharge, adjustment } = billsOf(incomingBaysOf('110010'), span);
  expect((await about('chargeadjust/fee', june)).entity.adjustfee.cutAmount).toBe(adjustment);
  expect(sum(Object.values<number>(epower_circle)).toFixed(2)).toBe(summary.l1_totalPower);
  // The total is a sum of four parts rounded to two places. Each can be off by 0.005, together
  // 0.02, which one decimal place of closeness allows.
  expect(Number(summary.l1_totalPower)).toBeCloseTo(total, 1);
  expect(summary.l2_avgElePrice).toBeCloseTo(energyCharge / total, 3);
  // The quarter-hours are sampled from the power curve, so they only have to come within half a
  // percent of the billed energy.
  expect(sum(power_structure) / total).toBeCloseTo(1, 2);

  const peaks: { need: number }[] = (await about('chargebasic/need', june)).entity.maxneedofday.yaxis;
  // June has 30 days, each with a peak, and the highest of these must be the peak of the month as
  // a whole.
  expect(peaks).toHaveLength(30);
  expect(Math.max(...peaks.map(({ need }) => need))).toBe(loadRangesOf([incoming], [span])[0]!.max);

  const segments: { count: number }[] = (await about('price/model/chart', june)).entity[0].timeList;
  // The runs must cover the day without gap or overlap: 24 hours of 4 quarters.
  expect(sum(segments.map(({ count }) => count))).toBe(96);
});

// The second time lies twenty minutes into a new year, when both the month and the year have
// barely begun and there is little to work a factor out from.
test.each(['2026-07-15 11:20:00', '2027-01-01 00:20:00'])("on %s the power factors are those of the customer's dashboard", async now => {
  jest.setSystemTime(timeOf(now));
  // Requests go out by account and then by point, and `Promise.all` keeps that order. The
  // dashboard must list its points in the same order, since the arrays are compared by position.
  const fees = gridAccountsUnder('110010').flatMap(({ id, points }) =>
    points.map(point => about('chargeadjust/fee', { account: id, point: point.id, month: now.slice(0, 7) })),
  );
  const factors = (await Promise.all(fees)).map(({ entity }) => entity.curmonth.pdf);
  const { list } = await ask('POST', 'energyplanmanagement-microservice-business/app/pdmanagement/pft/getPftInfoList', {});
  expect(list.map(({ pft }: { pft: unknown }) => Number(pft))).toEqual(factors);
  expect(Math.min(...factors)).toBeGreaterThanOrEqual(0.9);
});

test('both verdicts, a credit and a surcharge occur', async () => {
  const verdicts = await Promise.all(['1100101', '1100102'].map(account => about('chargebasic/fee', { account })));
  // The two accounts are chosen so that in July one pays more than it needs to and the other
  // doesn't.
  expect(verdicts.map(({ entity }) => entity.analysis.months)).toEqual(['2026-07容量选择不合理', '2026-07容量选择合理']);

  const { id: point, splitInto } = gridAccountsUnder('110010')[0]!.points[1]!;
  // Asks about the default subject first, then about each bay of the first account's second point.
  const askAll = (path: string) =>
    Promise.all([{}, ...splitInto.map(({ id }) => ({ point, bay: String(id) }))].map(one => about(path, one)));
  const reports = (await askAll('statistic/chart')).map(({ entity }) => entity.summary.l2_statsReport);
  // Duplicates are dropped and the rest sorted, so it matters that both verdicts occur, not which
  // bay has which.
  expect(uniq(reports).sort()).toEqual(['分时不合理', '分时合理']);
  // A negative amount is a credit, a positive one a surcharge. Further values, such as 0, would
  // not fail this.
  expect((await askAll('chargeadjust/fee')).map(({ entity }) => Math.sign(entity.adjustfee.cutAmount))).toEqual(
    expect.arrayContaining([-1, 1]),
  );
});

test("a month before the demo's first is empty", async () => {
  // The services express emptiness differently: a missing field, an empty list or an empty object.
  // Fields that are undefined on the server vanish from the JSON, hence `toBeUndefined`.
  const month = '2022-05';
  expect((await about('chargebasic/fee', { month })).entity.analysis).toBeUndefined();
  expect((await about('chargebasic/need', { month })).entity.need).toEqual([]);
  expect((await about('statistic/chart', { month })).entity).toEqual({});
  expect((await about('chargeadjust/fee', { month })).entity.curmonth.pdf).toBeUndefined();
});

// The rows fail at successive steps of `askedSubject`: the account isn't under this user, the
// point isn't part of the account, the bay isn't part of the point.
test.each([
  [{ userNo: 'demoincome' }, '户号不存在或无权查看'],
  [{ account: '1100102', point: '711001004' }, '计量点不存在'],
  [{ bay: '11001007' }, '间隔不存在'],
])('%j is refused', async (subject, message) => {
  expect(await about('chargeadjust/curve', subject)).toEqual({ message });
});
