/** @jest-environment node */
import { sum, sumBy } from 'es-toolkit';

import { createApp } from '../../app';
import { timeOf } from '../../world/clock';
import { resetDemoData } from '../../world/demoTable';
import { equipmentUnder } from '../../world/equipment';
import { findUser } from '../../world/organisations';
import { energyBetween } from '../../world/plant/power';
import { discountOf } from '../../world/selling/prices';
import { serviceToken, signIn } from '../../world/signIns';

/**
 * Mid-July makes June the last whole month and July the running one, and the expected figures
 * below depend on that.
 */
const NOW = timeOf('2026-07-15 11:20:00');
const COMPANY = '120001';
const statisticYm = '202606';
const june = { startMonth: statisticYm, endMonth: statisticYm };

const app = createApp();

// The clock stands still at NOW, but the three listed schedulers stay real, since Node's promises
// and streams rely on them and an awaited request could otherwise hang.
beforeAll(() => jest.useFakeTimers({ now: NOW, doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] }));
beforeEach(resetDemoData);
afterAll(() => jest.useRealTimers());

/**
 * Signs a user in and returns ways to call the back end as that user; the token and the session
 * cookie come from the same login.
 */
function as(userNo: string) {
  const login = signIn(findUser(userNo)!);
  const headers = {
    'content-type': 'application/json',
    'h-ds-accesskey': 'FAKEACCESSKEY000',
    'h-ds-token': serviceToken({ ...login, kind: 'login', issued: NOW }),
    cookie: `SESSION=${login.session}`,
  };
  const post = async (path: string, body: object) =>
    (await app.request(path, { method: 'POST', headers, body: JSON.stringify(body) })).json();
  return {
    /** A refusal comes back as its text. */
    async ask(method: string, body: object) {
      // Status 0 means success, so a test can compare the answer directly with either a result or
      // the words of a refusal.
      const { status, result, message } = await post(`/rest-service/QVZ/epowerSale/${method}`, body);
      return status === 0 ? result : message;
    },
    operationsHome: async (org: string) =>
      (await post('/rest-service/newenergy/energyexfunction', { invokemethod: 'getPdHomeData', org })).pdhomedata,
    sem: async (path: string, body: object) => (await post(`/bsgw/sem-microservice-business/sem/${path}`, body)).data,
  };
}

test('every screen names for a month what came in at the company’s bay', async () => {
  const { ask, sem } = as('democustomer');
  // The root of the company's equipment is the bay through which all its energy comes in.
  const bay = equipmentUnder(COMPANY).find(({ root }) => root)!;
  const node = { id: COMPANY, type: 'company' };
  const [statement] = (await sem('bill/queryVmBillDataByCustomer', { customerNo: COMPANY, statisticYm })).list;
  const { entity: home } = await sem('home/queryHomeEpowerData', { ...node, statisticYm });
  // Six screens, one figure: the statement has it split over four projects, which are added up
  // first. In the twelve-month chart the last point is July, so June is `at(-2)`; the yearly list
  // ends with June itself.
  const named = [
    home.ydl,
    sum([1, 2, 3, 4].map(nth => statement[`project${nth}Epower`])),
    (await sem('bill/statisticsVmBillYearDataByCustomer', { customerNo: COMPANY, year: 2026 })).list.at(-1).projectEpower,
    (await ask('QueryEpowerChart', node)).ydl.at(-2),
    (await ask('QueryBillList', { statisticYm, orgNo: COMPANY, start: -1, limit: -1 }))[0].settleEpower,
    (await ask('QueryEpowerBoardData', { ...june, start: 0, limit: 20 }))[0].useEpower,
  ];
  // A set folds equal values into one, so a single screen that is off by 1 kWh gives a second
  // member and fails the test.
  expect(new Set(named)).toEqual(new Set([Math.round(energyBetween(bay, timeOf('2026-06-01'), timeOf('2026-07-01')))]));
  expect(home.pcdl).toBe(home.ydl - home.sbdl);
  // Savings are the deviation amount plus what the four projects saved; they have decimals, hence
  // the tolerance.
  expect(home.yhzyhdf).toBeCloseTo(statement.deviationAmount + sum([1, 2, 3, 4].map(nth => statement[`project${nth}Saveamount`])));
});

test.each([COMPANY, '110001'])('%s has used as much here as on its operations home', async orgNo => {
  const { ask, operationsHome } = as('demo');
  const { lastmonthele2, curmonthele2 } = await operationsHome(orgNo);
  const months = await ask('QueryEpowerBoardChart', { companyNo: orgNo, startMonth: statisticYm, endMonth: '202607' });
  // A precision of 0 digits allows a difference below half a kWh, as the figures here are rounded.
  // The order matters too: June first, then July.
  expect(months).toMatchObject([lastmonthele2, curmonthele2].map(kWh => ({ useEpower: expect.closeTo(kWh, 0) })));
});

test('the running month has its savings so far, but no point on the line of whole months', async () => {
  const { ask } = as('democustomer');
  const [{ useEpower, yhzyhdf, pcl }] = await ask('QueryBillList', { statisticYm: '202607', start: 0, limit: 20 });
  // Savings divided by use give back the company's discount per kWh, because no deviation is
  // reckoned in before the month is over; for the same reason `pcl` is missing.
  expect([yhzyhdf / useEpower, pcl]).toEqual([expect.closeTo(discountOf(COMPANY), 5), undefined]);
  const { sbdl, ydl } = await ask('QueryEpowerChart', { id: COMPANY, type: 'company' });
  // Index 11 is the last of twelve months, the running one: its declared quantity is known from
  // the start, its use is held back as null.
  expect([sbdl[11], ydl[11]]).toEqual([expect.any(Number), null]);
});

// The conditions combine, so a city and a team with no company in common give 0 rows, and the
// chart then has to add up to 0 as well.
test.each([
  [{}, 36],
  [{ orgNo: '1200' }, 6],
  [{ ywfzrNo: 'demosales' }, 4],
  [{ city: '320100', area: '320102' }, 2],
  [{ city: '320100', orgNo: '1100' }, 0],
])('the companies of %j add up to its total', async (condition, count) => {
  const { ask } = as('demo');
  const used = ({ useEpower }: { useEpower: number }) => useEpower;
  const rows = await ask('QueryEpowerBoardData', { ...june, ...condition });
  expect(rows).toHaveLength(count);
  // The chart adds up by month and the table by company; both must reach the same total.
  expect(sumBy(await ask('QueryEpowerBoardChart', { ...june, ...condition }), used)).toBe(sumBy(rows, used));
});

test.each(['democustomer', 'demosales'])('%s gets nothing of another’s company', async userNo => {
  const { ask, sem } = as(userNo);
  const other = '110001';
  // The second call names the user's own company beside the other one: the whole request is
  // refused, rather than answered for the permitted half.
  const replies = [
    await ask('QueryEpowerChart', { id: other, type: 'company' }),
    await ask('QueryBillList', { statisticYm, orgNo: `${COMPANY},${other}` }),
    await ask('SaveDeclarationEpowerData', { orgNo: other, declarationEpower: 1 }),
    (await sem('bill/generateVmBillReport', { uuids: `${other}-${statisticYm}` })).message,
  ];
  expect(new Set(replies)).toEqual(new Set(['无权查看该企业']));
  // A team number only narrows what the user may see, so a foreign team gives an empty list and no
  // refusal.
  expect(await ask('QueryEpowerBoardData', { ...june, orgNo: '1100' })).toEqual([]);
});

test('statements are pushed after a month, and each has a document that only its address opens', async () => {
  const { sem } = as('demo');
  const statementOf = async (month: string) =>
    (await sem('bill/queryVmBillDataByCustomer', { customerNo: COMPANY, statisticYm: month })).list[0];
  const statements = await Promise.all(['202607', '202606', '202605', '202604'].map(statementOf));
  // Seen from 15 July: July has no statement yet, June has one that is not pushed, May is pushed
  // without a document, and April has its document too.
  expect(statements).toMatchObject([undefined, { isPush: false }, { isPush: true, billDocUrl: null }, { isPush: true }]);
  const [address] = statements[3].billDocUrl;
  // Requested without any headers, so neither token nor cookie takes part; a PDF starts with these
  // five characters.
  expect((await (await app.request(address)).text()).slice(0, 5)).toBe('%PDF-');
  expect((await app.request(address.replace('202604', '202603'))).status).toBe(404);
});
