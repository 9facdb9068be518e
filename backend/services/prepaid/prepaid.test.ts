import { round, sumBy } from 'es-toolkit';

import { createApp } from '../../app';
import { SECOND, wallClock } from '../../world/clock';
import { resetDemoData } from '../../world/demoTable';
import { equipment, equipmentOf } from '../../world/equipment';
import { findUser, orgs } from '../../world/organisations';
import { isClosed } from '../../world/plant/breakers';
import { balanceOf } from '../../world/prepaid/ledger';
import { tenantsIn } from '../../world/prepaid/tenants';
import { readingOf } from '../../world/readings';
import { serviceToken, signIn } from '../../world/signIns';

const app = createApp();

async function post(path: string, body: object, headers = {}) {
  const init = { method: 'POST', headers: { 'content-type': 'application/json', ...headers }, body: JSON.stringify(body) };
  return (await app.request(path, init)).json();
}

const tokenOf = (userNo: string) => serviceToken({ ...signIn(findUser(userNo)!), kind: 'login', issued: Date.now() });

const ask = (method: string, body: object = {}, userNo = 'demo') =>
  post(`/rest-service/QVZ/${method}`, body, { 'h-ds-accesskey': 'FAKEACCESSKEY000', 'h-ds-token': tokenOf(userNo) });

beforeEach(() => {
  jest.useFakeTimers({ now: new Date('2026-03-18T03:00:00Z') });
  resetDemoData();
});
afterEach(() => jest.useRealTimers());

test('each tenant starts as its standing says', () => {
  for (const { standing, feeder, accounts, name } of tenantsIn(orgs.get('1100')!)) {
    const owes = ['arrears', 'held', 'cutOff'].includes(standing);
    expect([name, balanceOf(accounts[0]!) < 0, isClosed(feeder)]).toEqual([name, owes, standing !== 'cutOff']);
  }
});

test("days add up to the home's month, and transactions to the balance, also a day later", async () => {
  const [{ id, elecList }] = (await ask('account/queryConsumerInfo')).result;
  const yearMonth = wallClock().subtract(1, 'month').format('YYYYMM');
  const daysOf = async (monthType: string) =>
    (await ask('meterreading/QueryDaysConsumerEleData', { devId: elecList[0].meterId, yearMonth, monthType })).result;
  const home = (await ask('meterreading/QueryConsumerEleData', { devId: id })).result;
  expect(
    round(
      sumBy<{ zjEpower: number }>(await daysOf('1'), day => day.zjEpower),
      2,
    ),
  ).toBe(home.lastMonthEpower);
  expect(round(elecList[0].eValue - elecList[0].sValue, 2)).toBe(home.yesterdayEpower);
  expect((await daysOf('2'))[0].tjrq).toBe('2026-01-25');

  jest.setSystemTime(new Date('2026-03-19T03:00:00Z'));
  const [account] = (await ask('account/queryAccountInfo')).result;
  const { result } = await ask('account/queryAccountDetail', { accountId: account.id, start: 0, limit: 100 });
  expect(result[0].payTime).toBe('2026-03-19 00:00:00');
  expect(sumBy<{ amount: string }>(result, ({ amount }) => Number(amount))).toBeCloseTo(account.amount, 2);
});

describe('an order', () => {
  const firstAccount = async () => (await ask('account/queryAccountInfo')).result[0];
  const order = async (amount: number, userNo?: string) =>
    ask('account/getOrderInfo', { accountId: (await firstAccount()).id, subject: '充值', paytype: 'ALIPAY_APP', amount }, userNo);

  test.each([
    [0, 'demo'],
    [50_000.01, 'demo'],
    [1.005, 'demo'],
    [1, 'democustomer'],
  ])('of %s yuan by %s is refused', async (amount, userNo) => {
    expect(await order(amount, userNo)).toEqual({ status: 1, message: expect.stringMatching(/金额|账户/) });
  });

  test('is credited once, when its money arrives, and only as it was signed', async () => {
    const { amount } = await firstAccount();
    const { orderId, result: payment } = (await order(19.99)).result;
    const pay = (text: string, choice: string) => post('/_relay/cashier', { paytype: 'ALIPAY_APP', payment: text, choice });
    expect(await pay(payment.replace('19.99', '0.01'), 'paid')).toEqual({ message: '订单无效' });
    await pay(payment, 'delayed');
    await pay(payment, 'paid');
    expect((await ask('account/queryOrderInfo', { orderId })).result.status).toBe('0');
    expect((await firstAccount()).amount).toBe(amount);
    jest.advanceTimersByTime(10 * SECOND);
    expect((await ask('account/queryOrderInfo', { orderId })).result.status).toBe('1');
    expect((await firstAccount()).amount).toBeCloseTo(amount + 19.99, 2);
  });
});

describe('a cut-off', () => {
  const batch = { gbBuro: '1100', meterId: '', type: 'CUTOFF', phone: findUser('demo')!.mobile, code: '123456' };
  const rows = async (): Promise<{ meterId: string; status: number }[]> => (await ask('meterfee/queryMeterFeeControlInfo', batch)).result;
  const command = async (own = {}) => (await ask('meterfee/sendMeterControl', { ...batch, ...own })).status;

  test('needs a fresh code of its own, once, and stops the current', async () => {
    const { meterId } = (await rows())[0]!;
    await ask('meterfee/sendValidCode', batch);
    expect(await command({ meterId })).toBe(1);
    await ask('meterfee/sendValidCode', { ...batch, meterId });
    jest.advanceTimersByTime(181 * SECOND);
    expect(await command({ meterId })).toBe(1);
    await ask('meterfee/sendValidCode', { ...batch, meterId });
    expect(await command({ meterId })).toBe(0);
    expect(readingOf(equipment().get(Number(meterId))!, 'GEN_Ia')).toBe(0);
    expect(await command({ meterId, type: 'SETUP' })).toBe(1);
  });

  test('of a whole park spares the held, and reaches the slow meter later', async () => {
    const before = await rows();
    await ask('meterfee/sendValidCode', batch);
    expect(await command()).toBe(2);
    expect((await rows()).filter(({ status }) => status === 2)).toHaveLength(1);
    jest.advanceTimersByTime(10 * SECOND);
    expect((await rows()).map(({ status }) => status)).toEqual(before.map(({ status }) => (status === 1 ? 1 : 3)));
  });

  test("is nothing for a customer's people", async () => {
    expect((await ask('meterfee/queryGardenBlockInfo', {}, 'democustomer')).result).toEqual([]);
    expect((await ask('meterfee/saveHoldPowerInfo', { meterId: (await rows())[0]!.meterId, holdPower: true }, 'democustomer')).status).toBe(
      1,
    );
  });
});

test('every meter can be saved as it was filed, but not under the code of another', async () => {
  const meters = equipmentOf('110001', 'COMMMETER');
  const save = async (id: number, changes = {}) =>
    ask('ScanAndFile/updateMeterInfo', { ...(await ask('ScanAndFile/queryCreatedMeterInfo', { meterid: id })), ...changes });
  for (const { id } of meters) expect(await save(id)).toEqual({ status: 1, msg: '' });
  expect(await save(meters[0]!.id, { meteraddr: meters[1]!.identifier })).toEqual({ status: 0, msg: '该编码已建档' });
  expect(await ask('ScanAndFile/removeMeterInfo', { meterId: meters[0]!.id })).toMatchObject({ status: 0 });
});
