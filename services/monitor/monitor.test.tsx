/*
 * Draws the monitor screens under an expo-router stack on a store built anew for each test, taps
 * them by text, label or test id, and checks what they show, which requests went out and what the
 * store holds. `Home` hands its navigation out through `home`, so a test first calls `open` and
 * then `press` or `read`. Every step runs inside `settle`, whose second argument is the time in
 * milliseconds to let pass. Tests hold up or drop requests by putting a part of their line into
 * `calls.slow` or `calls.lost`, and read those that got through from `calls.sent`.
 */
import '~/core/testing/listSizes';
import AsyncStorage from '@react-native-async-storage/async-storage';
import { Stack } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { equipmentOf } from '~/backend/world/equipment';
import { deviceHierarchyModule } from '~/core/equipment/deviceHierarchy';
import { deviceModule } from '~/core/equipment/legacy/deviceModule';
import { monitorDeviceModule, MonitorDeviceSelectors, setMonitorDevice } from '~/core/equipment/monitorDevice';
import { PickDevice } from '~/core/equipment/PickDevice';
import { AuthActions, type AuthUser } from '~/core/login/auth';
import { loadOrgMeasure, pollOrgMeasure } from '~/core/measure/loaders';
import { selectDeviceMeasureValue } from '~/core/measure/selectors';
import { goBack, handOver, useNavigation, type LegacyNavigation } from '~/core/navigation/navigation';
import type { AppStore } from '~/core/store/AppStore';
import { DEV_MEASURE, measure } from '~/core/store/measure';
import { loadOrgDcu } from '~/core/store/resource/meters';
import { resource } from '~/core/store/resource/resource';
import { calls, draw, settle } from '~/core/testing/draw';
import { fail, toasts } from '~/core/testing/recordScreens';

import { DeviceBreakdownMonitor } from './DeviceBreakdownMonitor';
import { Monitor } from './live/Monitor';
import { MeasureStateList } from './MeasureStateList';
import { HDDeviceMonitor } from './run-data/HDDeviceMonitor';
import { loadMeasureHistory, monitorModule } from './slice';
import { SwitchRoomMonitor } from './switch-room/SwitchRoomMonitor';
import { ElectricBreak } from './switching/ElectricBreak';

const INCOMING = 11000104;
const FEEDER = 11000107;
/**
 * A command to this breaker succeeds, while one to `FAILING` is accepted and then ends as not
 * carried out.
 */
const SLOW = 11000123;
const FAILING = 11000125;
/**
 * Both the sending of a command and the question for its outcome contain this text, so losing or
 * slowing it hits both. The part "commandId=" picks out the question alone.
 */
const COMMAND = 'send_yk_command';
const VALUES = 'measure/current/list';

let store: AppStore;
/**
 * A hook works only inside a component, so `Home` copies its navigation into this one object while
 * it is drawn. `open` would find no `navigate` before that.
 */
const home = {} as LegacyNavigation;
function Home() {
  Object.assign(home, useNavigation());
  return null;
}

beforeEach(async () => {
  // The monitored devices outlive a store.
  await AsyncStorage.clear();
  // The keys become the route names, so they must equal what `open` and the screens navigate to.
  const screens = { Monitor, ElectricBreak, DeviceBreakdownMonitor, SwitchRoomMonitor, HDDeviceMonitor, MeasureStateList, PickDevice };
  const modules = [
    { namespace: 'measure', reducer: measure, ofUser: true },
    { namespace: 'resource', reducer: resource, ofUser: true },
    deviceHierarchyModule,
    deviceModule,
    monitorDeviceModule,
    monitorModule,
  ];
  store = await draw({ _layout: () => <Stack />, index: Home, ...screens }, { modules });
});

const open = (name: string) => settle(() => home.navigate(name), 500);
/**
 * Takes the last match, because a text may occur more than once, as on a screen that lies below.
 * Without a match `getAllByText` throws, so a press also asserts that its text is there.
 */
const press = (text: string, time = 300) => settle(() => fireEvent.press(screen.getAllByText(text).at(-1)!), time);
/**
 * A request dropped through `calls.lost` is not counted here, which the expected counts below rely
 * on.
 */
const sent = (part: string) => calls.sent.filter(line => line.includes(part));
/**
 * Gives the names from the root down to the device, or undefined while no device is monitored
 * under that key.
 */
const monitored = (key?: string) => MonitorDeviceSelectors.currentDevicePath(store.getState(), key)?.map(({ name }) => name);
/**
 * Whatever the id, the device is called 馈线 from here on, and that name reappears in the toasts
 * below.
 */
const watch = (id: number) => store.dispatch(setMonitorDevice({ id, name: '馈线', className: 'Bay' }));
/**
 * Puts values into the store without a request: `read(FEEDER, { R2_STATE: 1 })` dispatches the
 * record `{ 11000107: { R2_STATE: { value: 1, t: now } } }`.
 */
const read = (id: number, values: Record<string, unknown>) => {
  const readings = Object.entries(values).map(([tag, value]) => [tag, { value, t: Date.now() }]);
  return settle(() => store.dispatch({ type: DEV_MEASURE, record: { [id]: Object.fromEntries(readings) } }));
};

describe('the monitored device', () => {
  it('is the root bay at first, and then whichever device with measurements is picked', async () => {
    await open('DeviceBreakdownMonitor');
    expect(monitored()).toEqual(['恒润食品配电房', '高压室', '10kV进线柜']);

    await settle(() => fireEvent.press(screen.getByLabelText('选择设备')), 500);
    await press('恒润食品配电房');
    await press('高压室');
    expect(monitored()).toContain('10kV进线柜');
    // Collects each device id, a run of six or more digits, from all these requests. The set is as
    // large as the list only if no id was asked about twice while the tree was opened.
    const asked = sent('FilterMeasureDevs').flatMap(line => line.match(/\d{6,}/g));
    expect(new Set(asked).size).toBe(asked.length);

    await press('10kV进线故障指示仪');
    await settle(undefined, 500);
    expect(monitored()).toEqual(['恒润食品配电房', '高压室', '10kV进线故障指示仪']);
    expect(screen.getByTestId('R4_STATE')).toHaveTextContent('接地状态异常');
    expect(sent('getMeasureConfig')).toEqual([]);
  });

  it('stays the one that was set while the default was still looked for', async () => {
    // The reply that yields the default device is still under way when `watch` sets another. The
    // 3000 ms let it arrive, and it must not replace the choice.
    calls.slow = [' bay '];
    await open('Monitor');
    expect(screen.getByText('请选择设备')).toBeTruthy();
    await settle(() => watch(FEEDER), 3000);
    expect(monitored()).toEqual(['馈线']);
  });

  it('is asked about again only five seconds after a failure', async () => {
    await open('Monitor');
    calls.lost = ['FilterMeasureDevs'];
    await settle(() => fireEvent.press(screen.getByLabelText('选择设备')), 500);
    await settle(undefined, 500);
    calls.lost = [];
    // Any action makes the store's subscribers look again, which must not repeat the failed
    // request too early. About 500 + 500 + 3000 = 4000 ms have passed since the tap, still under
    // five seconds.
    await settle(() => store.dispatch({ type: 'anything' }), 3000);
    expect(sent('FilterMeasureDevs')).toHaveLength(0);
    await settle(undefined, 20_000);
    expect(sent('FilterMeasureDevs')).toHaveLength(1);
  });
});

it("reads a fault indicator's states from numbers and texts, and no others", async () => {
  watch(FEEDER);
  await open('DeviceBreakdownMonitor');
  // Zero and one are understood as number or text, whereas 2 has no wording. The text
  // "constructor" would find an inherited member in a plain lookup object, so it proves that only
  // own keys count.
  await read(FEEDER, { R1_STATE: '0', R2_STATE: 1, R3_STATE: 2, R5_STATE: 0, R6_STATE: 'constructor' });
  const shown = { R1_STATE: /^正常$/, R2_STATE: /^故障$/, R3_STATE: /^--$/, R5_STATE: /状态开$/, R6_STATE: /--$/ };
  for (const [tag, text] of Object.entries(shown)) expect(screen.getByTestId(tag)).toHaveTextContent(text);
});

it('rounds the figures of the meter, which shows nothing but numbers', async () => {
  watch(FEEDER);
  await open('Monitor');
  await press('电表示数');
  // 220.04 becomes 220, 5.26 becomes 5.3 and 0.456 becomes 0.46. The text "220" shows as "--",
  // unlike the states of a fault indicator, which may be texts.
  await read(FEEDER, { GEN_Ua: 220.04, GEN_Ub: '220', GEN_Ia: 5.26, GEN_PFt: 0.456 });
  const shown = { GEN_Ua: 'Ua220V', GEN_Ub: 'Ub--V', GEN_Ia: 'Ia5.3A', GEN_PFt: '总0.46' };
  for (const [tag, text] of Object.entries(shown)) expect(screen.getByTestId(`meter-${tag}`)).toHaveTextContent(text);
});

it.each([
  ['1P1 冷却水泵电表', '通讯状态在线'],
  ['1P4 中央空调电表', '通讯状态离线'],
])('words the state of %s as its link, not as a breaker', async (name, shown) => {
  // `watch` would call the meter a Bay, so its real class name is passed on here.
  const { id, className } = equipmentOf('110001', 'COMMMETER').find(meter => meter.name === name)!;
  store.dispatch(setMonitorDevice({ id, name, className }));
  await open('Monitor');
  await press('状态');
  expect(screen.getByTestId('GEN_STATE')).toHaveTextContent(shown);
});

describe('a breaker', () => {
  // Goes the way a user does, through the state tab of `Monitor`, so that `goBack` later leaves
  // the breaker's screen for the one below.
  async function openBreaker(id: number) {
    watch(id);
    await open('Monitor');
    await press('状态');
    await settle(() => fireEvent.press(screen.getByTestId('GEN_STATE')), 500);
  }
  // Keeps only the parameters after the endpoint's name, such as "commandId=YK000001&wait=60000".
  const commands = () => sent(COMMAND).map(line => line.split(`${COMMAND} `)[1]);

  it('opens at one command however often that is tapped, and is read again', async () => {
    await openBreaker(FEEDER);
    const button = screen.getByText('断开');
    // Both taps land before the button can be drawn anew. The second finds the first still
    // "requesting" in `runCommand` and is dropped.
    await settle(() => [fireEvent.press(button), fireEvent.press(button)]);
    expect(screen.getByText('等待命令执行结果')).toBeTruthy();
    await settle(undefined, 3500);
    expect(commands()).toEqual([`devId=${FEEDER}&wait=false&command=divide`, 'commandId=YK000001&wait=60000']);
    for (const text of ['请求分离', '成功', '当前断开', '合闸']) expect(screen.getByText(text)).toBeTruthy();
    // The current is zero only because `noteReply` has the breaker read again after the command.
    expect(selectDeviceMeasureValue(store.getState(), FEEDER, 'GEN_Ia')).toBe(0);
    // The curve on the screen below is loaded once at first and once more after the success, which
    // invalidates the cached curves.
    expect(sent('measure_data')).toHaveLength(2);
  });

  it('takes no command that was aimed at the opposite one', async () => {
    await openBreaker(FEEDER);
    // Changes the state from outside, so the button turns from 断开 to 合闸 without a tap.
    const turn = () => store.dispatch({ type: DEV_MEASURE, record: { [FEEDER]: { GEN_STATE: { value: 0, t: Date.now() } } } });
    await settle(turn);
    // This tap follows the turn at once and may have been meant for the old label, so it sends
    // nothing. After the 500 ms that pass here, the next tap counts and sends "combine".
    await press('合闸', 500);
    expect(commands()).toEqual([]);
    await press('合闸');
    expect(commands()[0]).toContain('combine');
  });

  it('takes no command while nothing names it', async () => {
    // The id is handed over as a text and no monitor watches the device yet, so `selectPathTo`
    // finds no name. It compares ids as strings, which is why the numeric id set by `watch`
    // matches later.
    await settle(() => home.navigate('ElectricBreak', handOver({ deviceId: String(FEEDER) })), 500);
    await press('当前--');
    expect(screen.getByText('当前闭合')).toBeTruthy();
    expect(screen.queryByText('断开')).toBeNull();
    await settle(() => watch(FEEDER));
    expect(screen.getByText('馈线')).toBeTruthy();
    expect(screen.getByText('断开')).toBeTruthy();
  });

  it('has an unknown outcome where the first reply tells nothing', async () => {
    await openBreaker(FEEDER);
    // Only the next fetch gets this empty reply, and it never reaches `calls.sent`. Without `done`
    // the operation turns "unknown", and `followCommand` asks for the outcome at once, which is
    // the single request expected below.
    const network = jest.spyOn(globalThis, 'fetch').mockResolvedValueOnce(Response.json({}, { headers: { ReplyCode: '0000' } }));
    await press('断开');
    network.mockRestore();
    expect(commands()).toEqual([expect.stringContaining('wait=60000')]);
    expect(screen.getByText('执行结果未知，点击查询')).toBeTruthy();
  });

  it.each([
    [SLOW, '成功', '当前断开'],
    [FAILING, '失败', '当前闭合'],
  ])('%i ends with %s', async (id, outcome, state) => {
    await openBreaker(id);
    // The wait spans the whole question for the outcome. A failed command leaves the breaker
    // closed, so its state is still 当前闭合.
    await press('断开', 41_000);
    for (const text of [outcome, state]) expect(screen.getByText(text)).toBeTruthy();
  });

  it('is read until it has moved where its command has no reply', async () => {
    await openBreaker(FEEDER);
    // The command takes effect, but its reply is a 504, so the status becomes "lost" and
    // `watchBreaker` takes over. It reads at once, when nothing has moved, and again after 4000
    // ms, which falls within the 1000 + 4000 ms let pass here.
    await fail({ match: COMMAND, after: true, status: 504, times: 1 });
    await press('断开', 1000);
    for (const text of ['结果未知，请查看开关状态', '当前闭合']) expect(screen.getByText(text)).toBeTruthy();
    await settle(undefined, 4000);
    expect(screen.getByText('当前断开')).toBeTruthy();
  });

  // The first tap never reaches the server and ends as "error", so a second tap may send anew.
  // That one arrives but its outcome is lost, which makes it "unknown", and from then on
  // `queryCommand` asks for the outcome without sending a command. Two entries are listed, yet one
  // divide was sent.
  it('may be sent a lost command again, while of a lost outcome only that is asked for', async () => {
    await openBreaker(FEEDER);
    calls.lost = [COMMAND];
    await press('断开');
    calls.lost = ['commandId='];
    await press('断开', 5000);
    expect(screen.getAllByText('请求分离')).toHaveLength(2);
    calls.lost = [];
    await press('执行结果未知，点击查询');
    expect(screen.getByText('成功')).toBeTruthy();
    expect(commands()).toEqual([expect.stringContaining('command=divide'), expect.stringContaining('commandId=')]);
  });

  // A refusal adds its reason after a colon. A command that was not carried out has no error to
  // add, so its text ends at 失败. An outcome nobody could read is told as unknown, not as failed.
  it.each([
    ['was refused', FEEDER, () => fail({ match: COMMAND, status: 500 }), /^馈线 断开失败: /],
    ['was not carried out', FAILING, () => {}, /^\S+ 断开失败$/],
    ['has an outcome that nobody could read', FEEDER, () => (calls.lost = ['commandId=']), /^馈线 断开结果未知/],
  ])('tells whoever has left its screen of a command that %s', async (_what, id, arrange, told) => {
    await openBreaker(id);
    await arrange();
    // Keeps the command under way while the screen is left, since `tellIfLeft` stays silent as
    // long as the breaker is among `watchedBreakers`.
    calls.slow = [COMMAND];
    await press('断开', 0);
    await settle(goBack);
    expect(toasts).toEqual([]);
    await settle(undefined, 41_000);
    expect(toasts).toEqual([expect.stringMatching(told)]);
  });

  it('takes no command in an unknown state, and tells the next user nothing of the last one', async () => {
    await openBreaker(SLOW);
    await press('断开');
    // The text "1" is no known state of a breaker, so the button shows "--" and is disabled.
    await read(SLOW, { GEN_STATE: '1' });
    expect(screen.getByRole('button', { name: '--' })).toBeDisabled();
    // The login empties the monitor state while the slow command still runs. When its reply comes,
    // the reducer finds no operation under its id and leaves the new user's state as it is.
    await settle(
      () => store.dispatch(AuthActions.loggedIn({ loginToken: 'other', user: { userId: 'other' } as AuthUser, appInfo: [] })),
      41_000,
    );
    expect(store.getState().monitor.electricBreak).toEqual({ op: {}, deviceIndex: {} });
  });
});

it("keeps today's values of a tag by their time", async () => {
  await settle(() => store.dispatch(loadMeasureHistory(INCOMING, 'GEN_Pt')));
  // The values lie under "11000104_GEN_Pt" as pairs of time and number, the first at local
  // midnight, where the request starts.
  expect(store.getState().monitor.measure[`${INCOMING}_GEN_Pt`]?.[0]).toEqual([new Date().setHours(0, 0, 0, 0), expect.any(Number)]);
});

it("polls a room's cards while they show, keeps their values over a failure, and leads to a device", async () => {
  await open('SwitchRoomMonitor');
  // Before a room is picked there is nothing to ask for.
  expect(sent('PaginationUserDevByClassName')).toEqual([]);
  await settle(() => fireEvent.press(screen.getAllByRole('button', { name: '请先选择配电房' })[0]!), 500);
  await press('恒润食品配电房');
  await press('高压室');
  await settle(undefined, 500);
  // Value requests that name GEN_Qt are not those of the cards, so they are left out of the count.
  const polls = () => sent(VALUES).filter(line => !line.includes('GEN_Qt')).length;
  const card = () => screen.getByRole('button', { name: /10kV进线柜/ });
  expect(polls()).toBe(1);

  calls.lost = [VALUES];
  await settle(undefined, 10_000);
  // The polls of these ten seconds were dropped, yet the card still shows the voltage it had.
  expect(card()).toHaveTextContent(/Ua[\d.]+V.*STATE1$/);

  calls.lost = [];
  await press('10kV进线柜');
  // The device's screen covers the cards for 30 seconds and their count stays at 1. Once they show
  // again, a single poll follows within 10.5 seconds.
  await settle(undefined, 30_000);
  expect([monitored(), polls()]).toEqual([['10kV进线柜'], 1]);
  await settle(goBack);
  await settle(undefined, 10_500);
  expect(polls()).toBe(2);
});

test('the run data are not called missing while their device is looked for', async () => {
  // The search for a device lasts, so the empty list must not claim yet that there are no data. It
  // may once the search has ended without a device.
  calls.slow = ['devtree'];
  await open('HDDeviceMonitor');
  expect(screen.queryByText('没有数据')).toBeNull();
  calls.lost = ['devtree'];
  await settle(undefined, 3000);
  expect(screen.getByText('没有数据')).toBeTruthy();
});

describe('the run data', () => {
  beforeEach(() => open('HDDeviceMonitor'));

  it('are of a device of their own, and are loaded once more where "读取" has not changed them yet', async () => {
    // A device picked here is kept under a key of its own, so the monitor without a key still has
    // none.
    expect([monitored(), monitored('#HDDeviceMonitor')?.at(-1)]).toEqual([undefined, '空调主机']);
    // The child is one template string with a fixed prefix, so the comparison below is one of
    // texts.
    const time = () => screen.getByText(/^采集时间：/).props.children;
    const before = time();
    const button = screen.getByText('读取');
    // Two taps ask the controller once. The 3500 ms exceed the 3000 ms that `reloadRunData` waits
    // before it loads again when the first reload brought the same list.
    await settle(() => [fireEvent.press(button), fireEvent.press(button)], 3500);
    expect(sent('asynReadRunData')).toHaveLength(1);
    expect(time() > before).toBe(true);

    await press('A相电流');
    expect(sent('measure_data')).toEqual([expect.stringContaining('tag=GEN_Ia')]);
  });

  it('show in their tree how each controller stands', async () => {
    await press('/ 空调主机');
    await settle(undefined, 500);
    for (const state of ['在线', '告警', '离线']) expect(screen.getByLabelText(state)).toBeTruthy();
  });
});

describe('the links', () => {
  it('are those of an organisation known to have some, offline until their states come, and polled', async () => {
    await settle(() => store.dispatch(loadOrgDcu('110001')));
    calls.slow = ['batchQueryMeasureJSON'];
    await open('MeasureStateList');
    await settle(undefined, 200);
    // Until the states arrive no meter may be called online. Afterwards only 1P4 is still offline.
    expect(screen.queryAllByLabelText(/电表 在线$/)).toEqual([]);
    await settle(undefined, 1000);
    expect(screen.getAllByLabelText(/电表 离线$/).map(({ props }) => props['aria-label'])).toEqual(['1P4 中央空调电表 离线']);

    await settle(undefined, 10_000);
    // One request at the opening and one after ten seconds of polling.
    expect(sent('batchQueryMeasureJSON')).toHaveLength(2);
    await press('恒润食品集中器');
    // The tap folds the concentrator, so the meters below it are gone.
    expect(screen.queryAllByLabelText(/^\dP.*电表/)).toEqual([]);
  });

  it('that fail to be polled are no news to whoever has asked for nothing', async () => {
    calls.lost = ['batchQueryMeasureJSON'];
    // Both fail alike, but only the load that somebody asked for carries a note to show; the
    // poll's note is undefined.
    const outcomes = [await store.dispatch(loadOrgMeasure('110001')), await store.dispatch(pollOrgMeasure('110001'))];
    expect(outcomes).toMatchObject([{ error: { note: expect.anything() } }, { error: { note: undefined } }]);
  });

  it('can be asked for again when their list failed', async () => {
    calls.lost = ['getMeasureSource'];
    await open('MeasureStateList');
    await settle(undefined, 500);
    expect(screen.getByText('加载失败')).toBeTruthy();
    calls.lost = [];
    await press('重试');
    expect(screen.getByText('恒润食品集中器')).toBeTruthy();
  });
});
