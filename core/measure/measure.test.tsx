/*
 * Checks the measurement pages and loaders end to end: each page is drawn over a store with the
 * `measure` reducer, and the tests compare what is on screen with the requests recorded in
 * `calls.sent`. `show` draws the provider and fills `store` and `page`, so it has to run before
 * the helpers that touch them. A test then steers the replies through `calls.lost` and
 * `calls.slow`, and moves time on with `settle`. The loader tests draw a provider without a
 * device, so that what is sent comes from the loaders alone.
 */
import { fireEvent, screen } from 'expo-router/testing-library';
import { useState, type ComponentProps } from 'react';
import { RefreshControl } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import type { AppStore } from '~/core/store/AppStore';
import { DEV_MEASURE, DEV_MEASURE_CONFIG, DEV_MONITOR, measure } from '~/core/store/measure';
import { calls, draw, settle } from '~/core/testing/draw';

import { curveOption } from './DeviceMeasureChart';
import { DeviceMeasureDetail } from './DeviceMeasureDetail';
import { configuredMeasureKeys, DeviceMeasureProvider } from './DeviceMeasureProvider';
import { DeviceMonitorDetail } from './DeviceMonitorDetail';
import { defaultMeasureTags, devMonitor, loadDevMeasureConfig, loadMeasureHistory, loadPVMeasure } from './loaders';
import { formatMeasureValue, type MeasureBlock } from './measureItem';
import { MonitorMeasureItemMap, MonitorMeasurePhaseGroupList } from './monitorMeasures';
import { getMonitorLoad, selectDeviceMeasureValue } from './selectors';

const BAY = 11000104;
const FEEDER = 11000107;
/**
 * Pieces of request lines: `sent` counts by them, and `calls.lost` and `calls.slow` pick by them
 * the requests to fail or delay. The loaders ask for values by another call, which `tagsAsked`
 * looks for.
 */
const VALUES = 'measure/current/list';
const CONFIG = 'getMeasureConfig';
const CURVE = 'measure_data';

type Props = Partial<ComponentProps<typeof DeviceMeasureProvider>>;

let store: AppStore;
const page = {} as { change: (props?: Props) => void };

/**
 * Props given here or to `page.change` are laid over the usual ones, so an explicit `deviceId:
 * undefined` takes the device away. A change replaces the earlier props instead of adding to them,
 * and `undefined` in place of props unmounts the provider.
 */
async function show(first: Props = {}, lost?: string[]) {
  function Page() {
    const [props, change] = useState<Props | undefined>(first);
    Object.assign(page, { change });
    const usual = { deviceId: BAY, getMeasureKeys: configuredMeasureKeys, children: <DeviceMonitorDetail /> };
    return props ? <DeviceMeasureProvider {...usual} {...props} /> : null;
  }
  store = await draw({ index: Page }, { lost, modules: [{ namespace: 'measure', reducer: measure, ofUser: true }] });
}

const sent = (part: string) => calls.sent.filter(line => line.includes(part));
const press = (text: string) => settle(() => fireEvent.press(screen.getAllByText(text).at(-1)!));
/**
 * The second settle lets the work that follows from the redraw, such as the request for a curve,
 * finish before the test looks.
 */
const choose = async (tag: string) => {
  await settle(() => fireEvent.press(screen.getByTestId(tag)));
  await settle();
};
const pull = () => settle(() => screen.UNSAFE_getAllByType(RefreshControl)[0]!.props.onRefresh());
/**
 * Puts readings straight into the store, without a request. Each gets a new time even if its value
 * is the same, which the test of redrawing depends on.
 */
const read = (values: Record<string, unknown>) => {
  const readings = Object.entries(values).map(([tag, value]) => [tag, { value, t: Date.now() }]);
  return settle(() => store.dispatch({ type: DEV_MEASURE, record: { [BAY]: Object.fromEntries(readings) } }));
};

it.each([
  [220.456, '220.46'],
  [220.4, '220.4'],
  [1234567, '1234567'],
  [-0.001, '0'],
  ['1.234', '1.234'],
  [undefined, undefined],
])('writes the value %p as %p', (value, text) => expect(formatMeasureValue(value)).toBe(text));

describe('the provider', () => {
  it('polls after ten quiet seconds, with the configuration that it loaded once, until it goes', async () => {
    await show();
    await settle(undefined, 10_000);
    expect([sent(VALUES).length, sent(CONFIG).length]).toEqual([2, 1]);

    // The poll at ten seconds was the last load. Six seconds on, a load is announced for another
    // device, and nine more pass without a poll, though that makes 15 since the last one: the
    // announcement has restarted the wait. The 1.1 seconds after that bring it to 10.1, and the
    // poll goes out.
    await settle(undefined, 6000);
    await settle(() => store.dispatch({ type: DEV_MONITOR, devId: FEEDER }), 9000);
    expect(sent(VALUES)).toHaveLength(2);
    await settle(undefined, 1100);
    expect(sent(VALUES)).toHaveLength(3);

    await settle(() => page.change(undefined));
    await settle(undefined, 30_000);
    expect(sent(VALUES)).toHaveLength(3);
  });

  it.each<[Props, number]>([
    [{ deviceId: undefined }, 0],
    [{ polling: false }, 1],
  ])('with %p loads %i times by itself', async (props, times) => {
    await show(props);
    await settle(undefined, 30_000);
    expect(sent(VALUES)).toHaveLength(times);
  });

  it('gives up its own load for a pull or for another device, and leaves no mark behind', async () => {
    await show({ deviceId: undefined });
    // Set before the device is given, so that its very first load of values is already a slow one
    // and is still running when the pull comes.
    calls.slow = [VALUES];
    await settle(() => page.change({ deviceId: BAY }));
    await pull();
    // A pull loads the configuration again as well, whereas a poll asks for the values only.
    expect([sent(VALUES).length, sent(CONFIG).length]).toEqual([2, 2]);

    // The pull's load is still under way here. Afterwards the first device must have neither a
    // reading nor a running mark, since a mark left behind would make `devMonitor` ignore later
    // loads for it.
    await settle(() => page.change({ deviceId: FEEDER }));
    await settle(undefined, 1500);
    const state = store.getState();
    expect(
      [BAY, FEEDER].map(id => [getMonitorLoad(state, id)?.isRequesting, typeof selectDeviceMeasureValue(state, id, 'GEN_Pt')]),
    ).toEqual([
      [false, 'undefined'],
      [false, 'number'],
    ]);
    expect(screen.UNSAFE_getAllByType(RefreshControl)[0]!.props.refreshing).toBe(false);
  });
});

describe('the page of a device', () => {
  it('gives way to a failure, and comes back with the next poll or a retry', async () => {
    // A configuration that fails to load is enough to replace the whole page, even though no
    // request for values was lost.
    await show({}, [CONFIG]);
    expect(screen.getByText('网络异常')).toBeTruthy();
    calls.lost = [];
    await press('重试');
    expect(screen.getByTestId('GEN_Ua')).toHaveTextContent(/^\d+/);

    calls.lost = [VALUES];
    await settle(undefined, 10_000);
    expect(screen.queryByTestId('GEN_Ua')).toBeNull();
    calls.lost = [];
    await settle(undefined, 10_000);
    expect(screen.getByTestId('GEN_Ua')).toBeTruthy();
  });

  it('has a tab for what is configured beyond the standard, and leaves it when the device has none', async () => {
    await show();
    await press('更多');
    expect(screen.getByTestId('GEN_unictrl')).toHaveTextContent('遥控分合闸--');
    // `GEN_Ua` is a standard measurement, so `blocksOf` filters it out and nothing is left for the
    // extra tab. The open tab vanishes, and the page has to fall back to one that exists.
    await settle(() => store.dispatch({ type: DEV_MEASURE_CONFIG, devId: BAY, records: [{ measureTag: 'GEN_Ua', name: '电压' }] }));
    expect(screen.queryByText('更多')).toBeNull();
    expect(screen.getByTestId('GEN_Ua')).toBeTruthy();
  });

  it('shows odd values as they are or as "--", and draws only the value that changed', async () => {
    // The mock is handed down from each group to its phase items, so it records every formatting
    // of a voltage or current. The breaker's state keeps its own format and is not counted.
    const format = jest.fn(formatMeasureValue);
    const blocks: MeasureBlock[] = [
      { key: 'phases', type: 'phase-table', data: MonitorMeasurePhaseGroupList.slice(0, 2).map(group => ({ ...group, format })) },
      { key: 'state', type: 'list', mode: 'separate', data: [MonitorMeasureItemMap.GEN_STATE!] },
    ];
    await show({ children: <DeviceMeasureDetail data={blocks} /> });
    // Both groups have `t: false`, so the table has no column for the total.
    expect(screen.queryByText('总')).toBeNull();

    // The state is the text "1", not the number: its format compares strictly, gives nothing, and
    // "--" is shown. A zero, by contrast, is a real value and must not turn into "--".
    await read({ GEN_Ua: '缺相', GEN_Ub: null, GEN_Uc: 0, GEN_STATE: '1' });
    for (const [tag, text] of Object.entries({ GEN_Ua: '缺相', GEN_Ub: '--', GEN_Uc: '0', GEN_STATE: '断路器状态--' })) {
      expect(screen.getByTestId(tag)).toHaveTextContent(text);
    }
    // Only `GEN_Uc` differs from the reading before. The other two come with new times but equal
    // values, and as the cells select the bare value, the single call is the one with 5.
    format.mockClear();
    await read({ GEN_Ua: '缺相', GEN_Ub: null, GEN_Uc: 5 });
    expect(format.mock.calls).toEqual([[5]]);
  });

  it('draws the curve of the value that was pressed, and no other where that fails', async () => {
    await show();
    expect(screen.getByText('请先选择量测值')).toBeTruthy();
    expect(screen.getByText(/^请求时间：/)).toBeTruthy();

    await choose('GEN_Ia');
    // The curve covers the whole local day, from midnight to its last millisecond, not just the
    // time up to now.
    const [start, end] = [new Date().setHours(0, 0, 0, 0), new Date().setHours(23, 59, 59, 999)];
    expect(sent(CURVE)).toEqual([expect.stringContaining(`devId=${BAY}&tag=GEN_Ia&start=${start}&end=${end}`)]);
    expect(screen.getByText(/^采集时间：/)).toBeTruthy();
    // A function, so that each check reads the chart as it is drawn at that moment.
    const curve = () => screen.UNSAFE_getByType(ECharts).props.option.series[0].data;
    expect(curve()).not.toEqual([]);

    calls.lost = [CURVE];
    await choose('GEN_Ib');
    expect(screen.getByText('网络异常')).toBeTruthy();
    // The points of `GEN_Ia` must not stay under the name of `GEN_Ib`, where they would pass for
    // its values.
    expect(curve()).toEqual([]);
    calls.lost = [];
    await press('重试');
    expect(curve()).not.toEqual([]);
  });

  // A power factor is drawn no higher than 1, so 1.02 becomes 1, while the same number as a power
  // stays 1.02.
  it.each([
    ['GEN_PFt', 1],
    ['GEN_Pt', 1.02],
  ])('draws 1.02 of %s at %d', (tag, drawn) => expect(curveOption(tag, [[5, 1.02]]).series[0]?.data).toEqual([[5, drawn]]));
});

describe('the loaders', () => {
  beforeEach(() => show({ deviceId: undefined }));
  // One entry for each request, with the tags it names; a request that names none gives null.
  const tagsAsked = () => sent('batchQueryMeasureJSON').map(line => line.match(/(?<=MEASURETAG\S+?:\S*?)\b(GEN|R\d|OWN)_\w+/g));

  it('ask once for the polled points of the configuration and the usual tags', async () => {
    const kinds = { GEN_Ua: 'Analog', OWN_Wh: 'Cumulant', OWN_Command: 'Control' };
    const records = Object.entries(kinds).map(([measureTag, className]) => ({ measureTag, className }));
    await settle(() => {
      store.dispatch({ type: DEV_MEASURE_CONFIG, devId: BAY, records });
      // Both are dispatched before a reply can come, so the second finds the first still running
      // and is ignored.
      for (const _ of [1, 2]) void store.dispatch(devMonitor(BAY));
    });
    // `OWN_Command` is left out because its kind is not polled. `GEN_Ua` is both configured and
    // usual: it keeps its place at the front and is not repeated, hence the `slice(1)`.
    expect(tagsAsked()).toEqual([['GEN_Ua', 'OWN_Wh', ...defaultMeasureTags.slice(1)]]);
  });

  it('load the values also without a configuration', async () => {
    calls.lost = [CONFIG];
    await settle(() => store.dispatch(loadDevMeasureConfig(BAY)));
    expect(store.getState().measure.devMeasureConfigLoad[BAY]?.lastRequestFail).toBeTruthy();
    expect(selectDeviceMeasureValue(store.getState(), BAY, 'GEN_STATE')).toBe(1);
  });

  it("keep a day's values by the minute, and find no meters of a station that nobody has listed", async () => {
    await settle(() => [store.dispatch(loadMeasureHistory(BAY, 'GEN_Pt')), store.dispatch(loadPVMeasure(5))]);
    const { history, orgMeasureLoad } = store.getState().measure;
    expect(history[`${BAY}_GEN_Pt`]?.[0]).toEqual([0, expect.any(Number)]);
    // The store has no `pv` slice here, so the list of devices is empty. One request still goes
    // out, names no tag, and counts as a success.
    expect([tagsAsked(), orgMeasureLoad[5]?.lastRequestFail]).toEqual([[null], false]);
  });
});
