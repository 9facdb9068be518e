import '~/core/testing/listSizes';
import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { deviceModule } from '~/core/equipment/legacy/deviceModule';
import { getLoginToken, setLoginToken } from '~/core/login/loginToken';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';

import { ElectricBillAnalysisScreen } from './composition/ElectricBillAnalysisScreen';
import { ElectricSegmentAnalysisScreen } from './composition/ElectricSegmentAnalysisScreen';
import { ElectricityDailyList } from './daily/dailyLists';
import { energyModule, energyStateModule } from './slice';
import { loadOrgEnergyState, loadOrgEnergyStateRange } from './state/actions';
import { EnergyRequests } from './state/energySlice';

/** Billed from the 25th. */
const ORG = '110001';

const routes = { index: () => null, bill: ElectricBillAnalysisScreen, segments: ElectricSegmentAnalysisScreen, days: ElectricityDailyList };
const start = (lost?: string[]) => draw(routes, { lost, modules: [deviceModule, energyStateModule, energyModule] });
const open = (name: string) => settle(() => router.navigate(`/${name}?orgNo=${ORG}`));
const sent = (text: string) => calls.sent.filter(line => line.includes(text));

test('requests for what is being loaded join that load, and one failing figure spares the others', async () => {
  const { dispatch, getState } = await start(['PF_total']);
  await settle(() => [
    dispatch(loadOrgEnergyState(ORG)),
    dispatch(loadOrgEnergyState(ORG)),
    dispatch(loadOrgEnergyStateRange(ORG, 'thisMonth')),
  ]);
  expect(['SETTLE_DAY', 'QueryDaysEpower', 'Max_load'].map(text => sent(text).length)).toEqual([1, 1, 1]);
  const { energyState, energy } = getState();
  expect(energyState[ORG]).toMatchObject({ pending: false, today: { b1: NaN }, latestLoad: { value: expect.any(Number) } });
  expect(energyState[ORG]?.thisMonth?.dateRange[0]).toMatch(/-25$/);
  expect([energy.devTransformerCount[ORG], energy.currentPF[ORG]]).toEqual([2, undefined]);
});

test.each([
  [['QueryDayEpower'], expect.any(Error)],
  [['QueryDayEpower', 'PF_total'], undefined],
  [[], undefined],
])('without %j whoever has pulled reads why, unless a notice has told him', async (lost, expected) => {
  const { dispatch, getState } = await start(lost);
  await settle(() => dispatch(loadOrgEnergyState(ORG)));
  expect(getState().energyState[ORG]?.error).toEqual(expected);
});

test('settlement days that fail count as the 1st, and are asked for again', async () => {
  const { dispatch, getState } = await start(['SETTLE_DAY']);
  const firstDay = async () => {
    await settle(() => dispatch(loadOrgEnergyStateRange(ORG, 'lastMonth')));
    return getState().energyState[ORG]?.lastMonth?.dateRange[0];
  };
  expect(await firstDay()).toMatch(/-01$/);
  calls.lost = [];
  expect(await firstDay()).toMatch(/-25$/);
});

test('a reply that was asked for under another sign-in is dropped', async () => {
  const { dispatch, getState } = await start();
  calls.slow = ['QueryDayEpower'];
  await settle(() => dispatch(loadOrgEnergyStateRange(ORG, 'today')).catch(() => {}));
  expect(sent('QueryDayEpower')).toHaveLength(1);
  await settle(() => setLoginToken(getLoginToken()!), 2000);
  expect(getState().energyState[ORG]).toBeUndefined();
});

test('the daily list of the business service grows by pages that follow on', async () => {
  const { dispatch, getState } = await start();
  for (const first of [0, 2, 9]) await settle(() => dispatch(EnergyRequests.electricityDailyList(ORG, first, 2)));
  const days = getState().energy.electricityDailyList[ORG];
  expect(days).toHaveLength(4);
  expect(days?.[3]?.PF).toBeGreaterThan(0.8);
});

test.each([
  [{ dddf: '90', jbdf: 20, lddf: -10 }, ['¥100.0', '¥-10.0', '-10.0%', '90.0%'], 0],
  [{ dddf: 90, lddf: null }, ['¥90.0', '¥0.0'], 5],
])('a bill of %j shows %j, after a refusal and a tap', async (result, texts, dashes) => {
  let status = 1;
  answerWith('QueryDaysEpower', () => ({ status, result }));
  await start();
  await open('bill');
  status = 0;
  await settle(() => fireEvent.press(screen.getByText('点击重新加载')));
  for (const text of texts) expect(screen.getByText(text)).toBeTruthy();
  expect(screen.queryAllByText('--')).toHaveLength(dashes);
});

test("the segments' total skips what is missing, and its measure outlasts the period", async () => {
  answerWith('EpowerAndChargeData', () => ({ status: 0, result: { fCharge: 1234.567 } }));
  await start();
  await open('segments');
  const before = calls.sent.length;
  for (const text of ['电费(¥)', '昨天']) await settle(() => fireEvent.press(screen.getByText(text)));
  for (const text of ['1234.6', '1,234.57', '总电费(元)']) expect(screen.getByText(text)).toBeTruthy();
  expect(calls.sent).toHaveLength(before);
});

test.each([
  [{ status: 1, result: [{ statisticDate: '2024-05-07', allEpower: 3, varhEpower: '4.000' }] }, '0.6'],
  [{ result: [{ statisticDate: '2024-05-07', allEpower: 0, varhEpower: 4 }] }, '--'],
  [{ status: 1, message: '无权查看' }, /无权查看/],
  [{}, '暂无数据'],
])('the days of %j show %s', async (reply, text) => {
  answerWith('ChargeList', () => reply);
  await start();
  await open('days');
  expect(screen.getByText(text)).toBeTruthy();
});
