/*
 * Runs the architecture screens inside a real router and store, with canned answers in place of
 * the server. A test opens a screen, taps texts in order, and then checks both what is shown and
 * which requests were sent. The helpers share the calls object: a test names in calls.lost the
 * requests that shall fail, and empties it before it tries again. Timers and the date are faked,
 * so expected periods are counted from 18 March 2026.
 */
import '~/core/testing/listSizes';
import type { Dayjs } from 'dayjs';
import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';
import type { ComponentType } from 'react';

import { ECharts } from '~/core/chart/ECharts';
import { catchUp } from '~/core/device/returns';
import { MomentPicker } from '~/core/form/MomentPicker';
import { Messager } from '~/core/kit/Messager';
import { AuthActions } from '~/core/login/auth';
import { stackLayout } from '~/core/navigation/layouts';
import { PickList } from '~/core/pick/PickList';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { ArchitectureServiceModuleList } from '~/services/registry/records/architecture';
import { servicesModule } from '~/services/registry/slice';

import { Balance } from './analysis/Balance';
import { Building } from './analysis/Building';
import { Comparison } from './analysis/Comparison';
import { Cost } from './analysis/Cost';
import { System } from './analysis/System';
import { Target } from './analysis/Target';
import { EnergyConservation } from './conservation/EnergyConservation';
import { DepartmentCheck } from './department/DepartmentCheck';
import { DepartmentMain } from './department/DepartmentMain';
import { DepartmentRanking } from './department/DepartmentRanking';
import { EnergyUsageEvaluation } from './evaluation/EnergyUsageEvaluation';
import { HomePage } from './home/HomePage';
import { EnergyUsageView } from './monitor/EnergyUsageView';
import { RunningMonitor } from './monitor/RunningMonitor';
import { PickArchitectureDepartment, PickArchitectureSystem } from './pickers/PickTreeNode';
import { architectureModule } from './slice';
import { setActiveArchitectureFactory } from './state/factory';

/**
 * Records without a permission add an empty string, and one further path is held that is added by
 * hand.
 */
const permissions = [...ArchitectureServiceModuleList.map(record => record.permission ?? ''), '/newBuildSingle/index1.htm'];
const FIRST_UNIT = '苏州国际商务中心';

async function allAnswered() {
  // A list, the list under it, and what waits for both.
  for (let round = 0; round < 4; round++) await settle();
}

/**
 * The index route draws nothing and the login is dispatched before the push, so the screen mounts
 * with its permissions already in the store. The requests named in lost fail from the start, and
 * held replaces the full set of permissions. The store is returned for tests that read or change
 * the state directly.
 */
async function open(Screen: ComponentType, { lost = [] as string[], held = permissions } = {}) {
  const pickers = { PickList, PickArchitectureSystem, PickArchitectureDepartment };
  const routes = { _layout: stackLayout({}), index: () => null, Screen: () => <Screen />, ...pickers };
  const store = await draw(routes, { lost, modules: [architectureModule, servicesModule] });
  const appInfo = held.map(AppCode => ({ AppCode, AppName: '', Remark: '' }));
  store.dispatch(AuthActions.loggedIn({ loginToken: '', user: store.getState().auth.user!, appInfo }));
  await settle(() => router.push('/Screen'));
  await allAnswered();
  return store;
}

/**
 * The same text can stand on the screen and in a picker opened over it, so the last match is
 * pressed. Each tap is followed by a full wait, because the next text may exist only after the
 * answers have come.
 */
async function tap(...texts: string[]) {
  for (const text of texts) {
    await settle(() => fireEvent.press(screen.getAllByText(text).at(-1)!));
    await allAnswered();
  }
}

/**
 * The word is sought in the whole recorded line, so it may be part of a path, a method name or a
 * value in the body. The body is parsed from the first brace on, which a matching line must
 * therefore contain.
 */
const sent = (word: string) =>
  calls.sent.filter(line => line.includes(word)).map(line => JSON.parse(line.slice(line.indexOf('{'))) as Record<string, unknown>);
/**
 * The options are searched as text, which lets a test look for a unit, a name or a chart type
 * without knowing where it sits.
 */
const charts = () => JSON.stringify(screen.UNSAFE_queryAllByType(ECharts).map(chart => chart.props.option as unknown));

// The same day in China and on the machine, wherever that stands. Each test begins a minute later, when the return of another is past.
let now = Date.parse('2026-03-18T09:30:00Z');
beforeEach(() => jest.useFakeTimers({ now: (now += 60_000) }));
afterEach(() => jest.restoreAllMocks());

/**
 * EnergyConservation is left out of these lists and joins only the permission test, as it asks for
 * nothing and so has no units to wait for.
 */
const loading = { HomePage, EnergyUsageView, RunningMonitor, Balance, Building, System, Comparison, Cost, Target };
const screens = Object.entries({ ...loading, DepartmentMain, DepartmentRanking, DepartmentCheck });

// With no permission held, the notice must appear and no request may leave, not even the one for
// the units.
it.each([...screens, ['EnergyConservation', EnergyConservation] as const])('%s asks nothing without its permission', async (_, Screen) => {
  await open(Screen, { held: [] });
  expect(screen.getByText('暂无权限')).toBeOnTheScreen();
  expect(sent('rest-service')).toEqual([]);
});

// While the units are lost, no request without a buro may have been sent. After the retry there
// must be some, and comparing the size of the set with the length of the list proves that no two
// bodies are equal.
it.each(screens)('%s waits for the units, and once these come asks for nothing twice', async (_, Screen) => {
  await open(Screen, { lost: ['getEnergySpaces'] });
  expect(sent('rest-service').filter(body => !body.buro)).toEqual([]);
  calls.lost = [];
  await tap('重试');
  expect(screen.queryByText('加载失败')).toBeNull();
  expect(charts()).not.toContain('无数据');
  const asked = sent('rest-service').filter(body => !body.buro);
  expect(asked).not.toEqual([]);
  expect(new Set(asked.map(body => JSON.stringify(body))).size).toBe(asked.length);
});

// The list is answered with success but is empty. That must not look like a failure, so neither
// the message nor the retry button may show.
it.each(screens)('%s is empty, and has not failed, for who has no building', async (_, Screen) => {
  answerWith('getEnergySpaces', () => ({ status: 1, entities: [] }));
  await open(Screen);
  expect(screen.queryByText(/加载失败|重试/)).toBeNull();
  expect(sent('rest-service').filter(body => !body.buro)).toEqual([]);
});

it('reads the kinds again after they failed, and shows items and reminder for electricity alone', async () => {
  await open(HomePage, { lost: ['eneType'] });
  calls.lost = [];
  await tap('重试');
  expect(screen.getByText('暖通系统')).toBeOnTheScreen();
  await tap('电', '自来水');
  expect(screen.getByText('当月用水（t）')).toBeOnTheScreen();
  expect(screen.queryByText(/提醒您/)).toBeNull();
  // The order shows what each step asks: the kinds, then items and general figures for
  // electricity. The change to water adds waterGeneral alone, with no second request for items.
  expect(sent('queryHomeData').map(body => body.type)).toEqual(['eneType', 'itemEnergy', 'general', 'waterGeneral']);
});

describe('trees', () => {
  it('asks for an item as a level of its unit, and goes back to the space tree with another kind', async () => {
    const store = await open(EnergyUsageView);
    const nodeId = store.getState().architecture.factory.factories[0]?.id;
    await tap('年', '分项', FIRST_UNIT, '照明插座', '确定');
    // The year runs from January to the current month, hence 202601 to 202603. The item is not
    // sent as a node: nodeId stays that of the unit, and the item's id 20 goes into level.
    const range = { nodeId, level: '20', beginDate: '202601', endDate: '202603' };
    expect(sent('queryEnergyData').slice(-2)).toEqual([
      { type: 'queryItemLoadForMonth', ...range },
      { type: 'queryItemPowerForMonth', subType: 'power', ...range },
    ]);
    await tap('电', '天然气');
    // toEqual treats an undefined property as absent, so level: undefined takes the level out of
    // the spread range and demands that gas is asked for without it.
    expect(sent('queryEnergyData').at(-1)).toEqual({ ...range, type: 'queryGasForMonth', subType: '3', level: undefined });
    expect(screen.queryByText('负荷')).toBeNull();
  });

  it('keeps the chosen item when the tree is read anew after a pause', async () => {
    const store = await open(EnergyUsageView);
    await tap('分项', FIRST_UNIT, '照明插座', '确定');
    // Emptied so that the count below covers only what the return after the pause sends.
    calls.sent = [];
    await settle(catchUp, 3000);
    expect(sent('loadSpaceItemTreeData')).toHaveLength(1);
    expect(store.getState().architecture.tree.system.active?.name).toBe('照明插座');
  });

  it('hands back no node that was deselected, and shares a unit, but no department, among all trees', async () => {
    const store = await open(Cost);
    const state = () => store.getState().architecture;
    // The second tap on the same department deselects it again, so the confirmation must leave no
    // active node behind.
    await tap('部门', FIRST_UNIT, '会展中心', '会展中心', '确定');
    expect(state().tree.department.active).toBeUndefined();

    await tap(FIRST_UNIT, '会展中心', '确定');
    expect(sent('EleFees').at(-1)).toMatchObject({ invokemethod: 'querySpaceDeptEleFees', sbid: state().tree.department.active?.id });
    // The department stays in its own tree; the build tree has not taken it over.
    expect(state().tree.build.active).toBeUndefined();

    const other = state().factory.factories[1]!;
    await tap('会展中心', other.name, '确定');
    // Four parts must agree on the new unit: the factory and the system, department and build
    // trees.
    expect([state().factory, ...Object.values(state().tree)].map(part => part.active?.id)).toEqual(Array(4).fill(other.id));
    // With a unit chosen in place of a department, the fees are asked for by the device method
    // again.
    expect(sent('EleFees').at(-1)).toMatchObject({ invokemethod: 'querySpaceDeviceEleFees', sbid: other.id });

    await settle(() => store.dispatch({ type: 'settings/clear_cache' }));
    // Clearing the cache must empty the trees too, or a node of the old data would stay active.
    expect(state().tree).toEqual({ system: {}, department: {}, build: {} });
  });
});

it.each([
  ['usage', EnergyUsageView, 'queryWater', 'date'],
  ['balance', Balance, '"water"', 'begin'],
])("the %s asks for yesterday's water where today's is not known, until today is picked", async (_, Screen, word, field) => {
  const store = await open(Screen);
  await tap('电', '自来水');
  await settle(() => store.dispatch(setActiveArchitectureFactory('772930')));
  await allAnswered();
  await tap('电', '自来水');
  expect(screen.getByText('2026-03-17')).toBeOnTheScreen();
  // The handler is called directly with the shown day plus one, which turns the 17th into the
  // 18th, today.
  const picker = screen.UNSAFE_getByType(MomentPicker).props as { value: Dayjs; onValueChange: (day: Dayjs) => void };
  await settle(() => picker.onValueChange(picker.value.add(1, 'day')));
  await allAnswered();
  await tap('月', '日');
  // The days follow the steps: the 18th for the first unit, the 17th for the one set by id, the
  // 18th once it is picked, the 1st as the start of the month, and the 17th on the way back to
  // days. So the picked day does not outlast a change of period kind. Usage and balance name their
  // date fields differently, hence the fallback to beginDate.
  expect(sent(word).map(body => body[field] ?? body.beginDate)).toEqual(['18', '17', '18', '01', '17'].map(day => `2026-03-${day}`));
});

it('keeps a balance that could not be replaced under "加载失败", and tells of it once', async () => {
  const toast = jest.spyOn(Messager, 'error').mockImplementation();
  await open(Balance);
  calls.lost = ['sankey'];
  await tap('负荷');
  expect(screen.getByText('加载失败')).toBeOnTheScreen();
  // The chart type tells which balance is drawn. A tree here means the earlier one is still in
  // place after the failed request, and a sankey after the retry means it was replaced.
  expect(charts()).toContain('"tree"');
  expect(toast).toHaveBeenCalledTimes(1);
  calls.lost = [];
  await tap('重试');
  expect(charts()).toContain('"sankey"');
});

it('names the axis of a ranking after its kind, and switches the ranking of a floor without asking', async () => {
  await open(() => (
    <>
      <DepartmentRanking />
      <Building />
    </>
  ));
  await tap('电', '水', '按人均能耗');
  // The texts tapped above end up as numbers in the query: water as eletype 2 and the use per
  // person as zbtype 30.
  expect(sent('querySpaceDeptRank').at(-1)).toMatchObject({ eletype: 2, zbtype: 30, daytype: 'day', time: '2026-03-18' });
  expect(charts()).toContain('"t/人"');
  await tap('用电量', '单位面积能耗');
  expect(charts()).toContain('"kWh/㎡"');
  // The floor rankings arrive together in one reply, so the tap on another ranking must not have
  // sent a second request.
  expect(sent('querySpaceDeviceEleRank')).toHaveLength(1);
});

it('draws the curve of the last assessed day, or of another that is pressed', async () => {
  await open(DepartmentCheck);
  await tap('12', '人均能耗', '年');
  // The screen opens on the 18th, the tap on 12 asks for that day, and the year asks for its last
  // assessed month. Choosing the indicator in between adds no curve.
  expect(sent('DeChart').map(({ daytype, time }) => [daytype, time])).toEqual([
    ['month', '2026-03-18'],
    ['month', '2026-03-12'],
    ['year', '2026-03'],
  ]);
  // The indicators are asked for at the start, on the change to the second one, and for the year.
  // Pressing a day adds nothing here.
  expect(sent('KhZb').map(body => body.zbtype)).toEqual([1, 2, 2]);
});

it('starts a column of the catalogue at its first entry when the one before it changes', async () => {
  await open(EnergyConservation);
  await tap('活动外遮阳', '围护结构');
  expect(screen.getByText(/^在窗外设置/)).toBeOnTheScreen();
  await tap('供配电系统');
  expect(screen.getByText(/^选用空载损耗/)).toBeOnTheScreen();
});

describe('evaluation', () => {
  // In a complex several buildings have the same fields, so the last pair is filled, that of the
  // building added latest.
  async function type(area: string, consumption: string) {
    await settle(() => fireEvent.changeText(screen.getAllByLabelText('建筑面积').at(-1)!, area));
    await settle(() => fireEvent.changeText(screen.getAllByLabelText('年用电量').at(-1)!, consumption));
  }

  it('grades what is typed, and forgets it with another sub-type', async () => {
    await open(EnergyUsageEvaluation);
    // Blank, negative and non-numeric input stays without a grade, even -370 over -3, whose
    // quotient would be positive. The last three rows mark the bounds: 122.99 per unit of area
    // still reaches the advanced value, exactly 123 only the reasonable one, and 213 misses both.
    for (const [area, consumption, verdict] of [
      ['', '370', '未评测'],
      ['-3', '370', '未评测'],
      ['-3', '-370', '未评测'],
      ['3', '3x', '未评测'],
      ['1', '122.99', '达到先进值'],
      ['1', '123', '达到合理值'],
      ['1', '213', '未达到标准的合理值!'],
    ] as const) {
      await type(area, consumption);
      expect(screen.getByText(`当前建筑${verdict}`)).toBeOnTheScreen();
    }
    // Another sub-type must clear the fields along with the grade.
    await tap('一星至三星级', '四星级');
    expect(screen.getByText('当前建筑未评测')).toBeOnTheScreen();
    expect(screen.getByLabelText('建筑面积')).toHaveDisplayValue('');
  });

  it('takes a complex as the mean of its buildings, once each is complete', async () => {
    const info = jest.spyOn(Messager, 'info').mockImplementation();
    await open(EnergyUsageEvaluation);
    await tap('宾馆酒店', '综合体');
    await type('1', '100');
    await tap('+', '宾馆酒店', '办公建筑', '确定');
    // Adding a building and confirming with its fields still blank gives one notice and goes no
    // further.
    expect(info.mock.calls).toEqual([['请完成页面输入']]);
    await type('2', '301');
    await tap('确定', '对标评估');
    // jzz is the mean of the buildings' own quotients: 100 / 1 = 100 and 301 / 2 = 150.5 give
    // 125.25. Dividing the summed use by the summed area would give 401 / 3 instead.
    const body = { invokemethod: 'querySpaceElectricStatusAssess', hlz: 185, xjz: 116.5, jzz: 125.25 };
    expect(sent('Assess')).toEqual([body, body]);
    expect(screen.getByText('本项目依据---条例')).toBeOnTheScreen();
    expect(charts()).toContain('当前建筑');
  });
});
