import '~/core/testing/listSizes';
import dayjs from 'dayjs';
import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';
import type { ComponentType } from 'react';

import { ECharts } from '~/core/chart/ECharts';
import { Messager } from '~/core/kit/Messager';
import { AuthActions } from '~/core/login/auth';
import { stackLayout } from '~/core/navigation/layouts';
import { PickList } from '~/core/pick/PickList';
import { calls, draw, settle } from '~/core/testing/draw';
import { EnergyConsumptionServiceModuleList } from '~/services/registry/records/energyConsumption';
import { servicesModule } from '~/services/registry/slice';

import { Balance } from './analysis/Balance';
import { Comparison } from './analysis/Comparison';
import { ElectricCharge } from './analysis/ElectricCharge';
import { Total } from './analysis/Total';
import { Waste } from './analysis/Waste';
import { HomePage } from './home/HomePage';
import { ElecMonitor, WaterMonitor } from './monitor/ElecMonitor';
import { energyConsumptionModule } from './slice';
import { PickElement } from './target/PickElement';
import { PerCapita, Product } from './target/targets';
import { TeamAccess } from './target/TeamAccess';

const permissions = [...EnergyConsumptionServiceModuleList.map(record => record.permission ?? ''), '/exFactory/gcnhsy1.htm'];

async function open(Screen: ComponentType, { lost = [] as string[], held = permissions, covered = false } = {}) {
  const routes = { _layout: stackLayout({}), index: () => null, Screen: () => <Screen />, Cover: () => null, PickList, PickElement };
  const store = await draw(routes, { lost, modules: [energyConsumptionModule, servicesModule] });
  const appInfo = held.map(AppCode => ({ AppCode, AppName: '', Remark: '' }));
  store.dispatch(AuthActions.loggedIn({ loginToken: '', user: store.getState().auth.user!, appInfo }));
  await settle(() => (covered ? ['/Screen', '/Cover'] : ['/Screen']).forEach(path => router.push(path)));
  await settle();
  await settle();
  return store;
}

async function tap(...texts: string[]) {
  for (const text of texts) {
    await settle(() => fireEvent.press(screen.getAllByText(text).at(-1)!));
    await settle();
  }
}

const sent = (word: string) =>
  calls.sent.filter(line => line.includes(word)).map(line => JSON.parse(line.slice(line.indexOf('{'))) as object);
const charts = () => JSON.stringify(screen.UNSAFE_getAllByType(ECharts).map(chart => chart.props.option as unknown));
const today = () => dayjs().format('YYYY-MM-DD');

let toast: jest.SpyInstance;
beforeEach(() => {
  // The same day in China and on the machine, wherever that stands.
  jest.useFakeTimers({ now: Date.parse('2026-03-18T09:30:00Z') });
  toast = jest.spyOn(Messager, 'error').mockImplementation();
});
afterEach(() => toast.mockRestore());

it.each(Object.entries({ HomePage, Total, Comparison, Waste, Balance, ElectricCharge, TeamAccess }))(
  '%s asks nothing without its permission',
  async (_, Screen) => {
    await open(Screen, { held: [] });
    expect(screen.getByText('暂无权限')).toBeOnTheScreen();
    expect(sent('rest-service')).toEqual([]);
  },
);

it('asks for no figures before the units are there, and tries these again', async () => {
  const store = await open(HomePage, { lost: ['getfacs'] });
  expect(screen.getByText('加载失败')).toBeOnTheScreen();
  calls.lost = [];
  await tap('重试', '月');
  expect(screen.getByText(/您本月的能源费用为[\d.]+元/)).toBeOnTheScreen();
  const facid = store.getState().energyConsumption.factory.active?.id;
  expect(sent('querygcfee')).toEqual(['day', 'month'].map(daytype => ({ invokemethod: 'querygcfee', facid, daytype })));
  expect(toast).not.toHaveBeenCalled();

  await settle(() => store.dispatch({ type: 'settings/clear_cache' }));
  expect(store.getState().energyConsumption.factory).toEqual({ factories: [], factoryMap: {} });
});

it('leaves the home idle beneath another screen, until the user goes back to it', async () => {
  await open(HomePage, { covered: true });
  expect(sent('rest-service')).toEqual([]);
  await settle(() => router.back());
  await settle();
  await settle();
  expect(screen.getByText(/您今天的能源费用为/)).toBeOnTheScreen();
});

it.each([
  ['queryLoadForHour', ElecMonitor],
  ['querydevfees', ElectricCharge],
  ['querygczbrj', PerCapita],
])('asks %s of the first unit when it is the first screen to open, also after the units have failed', async (method, Screen) => {
  const store = await open(Screen, { lost: ['getfacs'] });
  calls.lost = [];
  await tap('重试');
  expect(screen.getByText('恒润食品')).toBeOnTheScreen();
  expect(sent(method).map(Object.values)).toEqual([expect.arrayContaining([store.getState().energyConsumption.factory.active?.id])]);
});

it("asks the balance by kind and period, and never for a former unit's kind", async () => {
  const store = await open(Balance);
  await tap('负荷');
  expect(charts()).toContain('"type":"sankey"');
  await tap('电', '自来水', '年');
  const { factories } = store.getState().energyConsumption.factory;
  const bare = factories.find(factory => !factory.wghlxs.length)!;
  await tap('恒润食品', bare.name);
  const day = { dwbm: factories[0]!.id, userName: 'demo', dateType: 'day', begin: today() };
  const year = { ...day, dateType: 'year', begin: '2026-03', end: '2026-03' };
  expect(sent('sankey')).toEqual([
    { ...day, eneType: 'power', item: 'power' },
    { ...day, eneType: 'power', item: 'load' },
    { ...day, eneType: 'water', subType: '2' },
    { ...year, eneType: 'water', subType: '2' },
    { ...year, eneType: 'gas', dwbm: bare.id },
  ]);
  expect(charts()).toContain('无数据');
});

it('closes the loss chart at a change, and keeps the former rows under "加载失败"', async () => {
  await open(Waste);
  await tap('1号变压器');
  expect(charts()).toContain('损耗分析/1号变压器');
  expect(charts()).not.toContain('"stack"');
  calls.lost = ['queryshdatas'];
  await tap('月');
  expect(screen.queryByText('关闭')).toBeNull();
  expect(screen.getByText('1号变压器')).toBeOnTheScreen();
  expect(toast.mock.calls.map(([text]) => text)).toEqual(['网络异常']);
  calls.lost = [];
  await tap('重试');
  expect(screen.queryByText('加载失败')).toBeNull();
  expect(sent('queryshdatas').at(-1)).toMatchObject({ daytype: 'month', kssj: today(), jssj: today() });
});

it("shows one kind's curve under no other kind's name", async () => {
  const store = await open(WaterMonitor);
  const held = () => store.getState().energyConsumption.elecMonitor.waterMonitor.eneType;
  calls.slow = ['"eneType":"4"'];
  await tap('自来水', '中水', '中水', '自来水');
  await settle(undefined, 2000);
  expect(held()).toBe('2');

  calls.lost = ['"eneType":"4"'];
  await tap('自来水', '中水');
  expect(screen.getByText('加载失败')).toBeOnTheScreen();
  expect(charts()).toBe('[null]');
  expect(toast).not.toHaveBeenCalled();
});

it('picks only a product for its indicator, from a tree that can be tried again', async () => {
  await open(Product, { lost: ['getcptreedata'] });
  await tap('请选择产品/用能单元');
  calls.lost = [];
  await tap('重试', '恒润食品', '一号车间');
  expect(screen.getByRole('button', { name: '完成' })).toBeDisabled();
  await tap('速冻水饺', '完成');
  expect(sent('querygczb')).toEqual([
    { invokemethod: 'querygczbdwcp', daytype: 'month', time: '2026-03', cpid: '110001-cp1', classname: 'CP' },
  ]);
  expect(charts()).toContain('kWh/箱');
});

it('names the indicator that could not be loaded', async () => {
  await open(PerCapita, { lost: ['querygczbrj'] });
  expect(toast.mock.calls).toEqual([['查询能耗指标【人均】数据异常']]);
});

it("tells a failed list of teams from an empty one, and takes another unit's first team", async () => {
  await open(TeamAccess, { lost: ['getscjhscbzs'] });
  expect(screen.queryByText('无可用班组')).toBeNull();
  calls.lost = [];
  await tap('重试', '一号车间甲班', '二号车间乙班', '生产效率', '恒润食品', '瑞丰智能装备');
  await settle();
  expect(sent('querygczbbzkh')).toMatchObject([{ bzid: '110001-bz11' }, { bzid: '110001-bz22' }, { bzid: '110002-bz11' }]);
  expect(charts()).toContain('"name":"生产效率"');
});
