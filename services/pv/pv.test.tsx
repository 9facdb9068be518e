import '~/core/testing/listSizes';
import { sum } from 'es-toolkit';
import { router } from 'expo-router';
import { fireEvent, screen, within } from 'expo-router/testing-library';
import type { ComponentType } from 'react';

import { ECharts } from '~/core/chart/ECharts';
import { catchUp } from '~/core/device/returns';
import { deviceHierarchyModule } from '~/core/equipment/deviceHierarchy';
import { deviceModule } from '~/core/equipment/legacy/deviceModule';
import { monitorDeviceModule, setMonitorDevice } from '~/core/equipment/monitorDevice';
import { MapView } from '~/core/map/MapView';
import { measure } from '~/core/store/measure';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { press, sentTo, toasts } from '~/core/testing/recordScreens';

import { InverterTab } from './devices/InverterTab';
import { HomePage } from './home/HomePage';
import { measureItemsOf } from './monitor/measureItemsOf';
import { PVMeasureState } from './monitor/PVMeasureState';
import { PVMonitor } from './monitor/PVMonitor';
import { QuotedChartSeries } from './QuotedChartSeries';
import { pvModule } from './slice';
import { StationChart } from './station/StationChart';
import { StationHome } from './station/StationHome';
import { StationProfit } from './station/StationProfit';
import { StationGeneratePowerDetail } from './stations/StationGeneratePowerDetail';
import { StationList } from './stations/StationList';
import { StationMap } from './stations/StationMap';

jest.mock('~/core/device/WebView', () => ({ WebView: () => null }));

const STATION = { id: '11000170', name: '恒润食品光伏电站' };
const modules = [
  pvModule,
  { namespace: 'measure', reducer: measure, ofUser: true },
  monitorDeviceModule,
  deviceHierarchyModule,
  deviceModule,
];

/** Calls that follow each other take a drawing each. */
async function rest() {
  for (let round = 0; round < 4; round += 1) await settle();
}

async function open(Screen: ComponentType, { lost = [] as string[], id = STATION.id } = {}) {
  const store = await draw({ index: () => null, Screen: () => <Screen /> }, { lost, modules });
  await settle(() => router.push({ pathname: '/Screen', params: id ? { id } : {} }));
  await rest();
  return store;
}

async function tap(...texts: string[]) {
  for (const text of texts) {
    await press(text);
    await rest();
  }
}

/** On each of the screens that are drawn side by side. */
async function tapEach(text: string) {
  await settle(() => screen.getAllByText(text).forEach(one => fireEvent.press(one)));
  await rest();
}

type Drawn = { series?: { data: number[] }[]; yAxis: { data: string[] } } | null;
const charts = () => screen.UNSAFE_getAllByType(ECharts).map(chart => chart.props.option as Drawn);
const valuesOf = (chart: number) => charts()[chart]?.series?.[0]?.data;

async function search(text: string, submits = true) {
  const box = screen.getByPlaceholderText('输入电站名称');
  fireEvent.changeText(box, text);
  if (submits) await settle(() => fireEvent(box, 'submitEditing'));
  await rest();
}

// After sunset in China, so that the sums stand still; and the same day on the machine.
beforeEach(() => jest.useFakeTimers({ now: Date.parse('2026-03-18T10:45:00Z') }));

it.each([
  ["['08:00','08:15']", '[12.5,null]', { cat: ['08:00', '08:15'], data: [12.5, undefined] }],
  ['[]', '[]', { cat: [], data: [] }],
  ["['o'clock']", '[1]', undefined],
  ["['a']", '[1+1]', undefined],
])('reads the quoted series %s %s', (cat, data, series) => {
  expect(QuotedChartSeries.safeParse({ cat, data }).data).toEqual(series);
});

describe('the overview', () => {
  it("asks for each period once, and its month's bars add up to its counter", async () => {
    await open(HomePage);
    await tap('月', '日', '月');
    expect(sentTo('querysyfdl').map(({ type }) => type)).toEqual(['day', 'month']);
    const [counter] = within(screen.getByTestId('curmdl')).getByText(/\dkWh/).props.children;
    expect(Number(counter)).toBeCloseTo(sum(valuesOf(1)!), -1);
  });

  it('loads the energy though the curve has failed, which can be asked for again', async () => {
    await open(HomePage, { lost: ['queryssgl'] });
    expect(valuesOf(1)).toHaveLength(19);
    expect(screen.getAllByText('加载失败')).toHaveLength(1);
    expect(toasts).toEqual([]);
    calls.lost = [];
    await tap('重试');
    expect(Math.max(...valuesOf(0)!)).toBeGreaterThan(0);
    expect(sentTo('querysyfdl')).toHaveLength(1);
  });

  it('keeps its charts when what is read anew after a pause gets no reply', async () => {
    await open(HomePage);
    const shown = [valuesOf(0), valuesOf(1)];
    calls.lost = ['query'];
    await settle(catchUp);
    await rest();
    expect([valuesOf(0), valuesOf(1), screen.queryByText('加载失败')]).toEqual([...shown, null]);
  });

  it('gives way to the failure of a pull, and comes back with its period', async () => {
    await open(HomePage);
    await tap('年');
    calls.lost = ['querysyglxx'];
    await settle(() => screen.UNSAFE_getAllByProps({ refreshing: false })[0]!.props.onRefresh());
    await rest();
    expect([toasts, screen.queryByText('电站数量')]).toEqual([['加载失败'], null]);
    Object.assign(calls, { sent: [], lost: [], slow: ['querysyglxx'] });
    await tap('重试');
    await rest();
    expect(screen.getByRole('tab', { name: '年' })).toBeSelected();
    expect([sentTo('queryssgl').length, sentTo('querysyfdl').length]).toEqual([1, 0]);
  });
});

describe('the stations', () => {
  it('are paged by the text of the first page, whatever has been typed since', async () => {
    const result = Array.from({ length: 20 }, (_, id) => ({ id, name: `电站${id}` }));
    answerWith('"start":0', () => ({ status: 0, result }));
    await open(StationList, { lost: ['"start":20'] });
    await search('电站');
    await search('别的', false);
    calls.lost = [];
    await press(/点击加载更多|网络异常/);
    expect(sentTo('queryEpowerSystemInfo').at(-1)).toEqual({ start: 20, limit: 20, name: '电站' });
  });

  it('stay on the map when a search is refused, and one without a position has no mark', async () => {
    await open(StationMap);
    const shown = () => screen.UNSAFE_getByType(MapView).props;
    const { places, center } = shown();
    expect(center).toEqual(places[0].location);
    expect(places).toContainEqual({ name: '华曜新材料工业园区二分厂光伏电站', location: undefined });
    answerWith('坏', () => ({ status: 1, message: '查询受限' }));
    await search('坏');
    expect([toasts, shown().places]).toEqual([['查询受限'], places]);
    await search('没有这个');
    expect(shown()).toMatchObject({ places: [], center: undefined });
  });

  it.each([
    ['lost', () => calls.lost.push('"month"'), ['网络异常']],
    ['without a series', () => answerWith('"month"', () => ({})), []],
  ])("dim the former period's bars when a reply is %s, and ask for it again", async (_, spoil, notices) => {
    await open(StationGeneratePowerDetail);
    const ofDay = valuesOf(0);
    spoil();
    await tap('月');
    expect([valuesOf(0), toasts]).toEqual([ofDay, notices]);
    expect(screen.getByText('加载失败')).toBeVisible();
    calls.lost = [];
    calls.sent = [];
    await tap('日');
    expect(screen.queryByText('加载失败')).toBeNull();
    await tap('月');
    expect(sentTo('querydzfdmx').map(({ type }) => type)).toEqual(['month']);
  });
});

describe('a station', () => {
  it('has the same month on its overview, in its charts and among all stations', async () => {
    await open(() => [<StationHome key="home" />, <StationGeneratePowerDetail key="all" />, <StationChart key="chart" />]);
    await tapEach('月');
    const month = Number.parseFloat(screen.getByTestId('monthele').props.children);
    expect(month).toBeGreaterThan(1000);
    expect(screen.getByTestId('totalfdl')).toHaveTextContent(`${month.toFixed(2)}kWh`);
    expect(valuesOf(1)![charts()[1]!.yAxis.data.indexOf(STATION.name)]).toBe(month);
    expect(sum(valuesOf(2)!)).toBeCloseTo(month, 0);
    await tap('上网电量');
    const fedIn = sum(valuesOf(2)!);
    await tap('自发自用电量');
    expect(fedIn + sum(valuesOf(2)!)).toBeCloseTo(month, 0);
  });

  it.each([
    ['日', 0, 'day', '2026-03-18', '2026-03-18'],
    ['月', 1, 'month', '2026-03-01', '2026-03-18'],
    ['年', 2, 'year', '202601', '202603'],
    ['累计', 3, 'total', '2026-03-18', '2026-03-18'],
  ])('is asked for %s by a number for its charts and by a word for its income', async (label, number, word, kssj, jssj) => {
    const body = { epowerid: STATION.id, buro: '1000', org: '1000', kssj, jssj };
    await open(() => [<StationChart key="chart" />, <StationProfit key="profit" />]);
    await tapEach(label);
    expect(sentTo('ChartGrid').at(-1)).toEqual({ ...body, daytype: number, eletype: 0 });
    expect(sum(valuesOf(0)!)).toBeGreaterThan(0);
    expect(sentTo('ProfitSy').at(-1)).toEqual({ ...body, daytype: word });
    expect(screen.getByTestId('btsy')).toHaveTextContent(/补贴收益\s+[1-9]/);
  });

  it("names no id where it is the user's own, and shows nothing of a load that failed half way", async () => {
    await open(StationHome, { id: '', lost: ['queryssgl'] });
    expect(sentTo('querygfdzglxx')).toEqual([{ buro: '1000', org: '1000' }]);
    expect([screen.queryByText(/装机容量/), toasts]).toEqual([null, []]);
    calls.lost = [];
    await tap('重试');
    expect(screen.getByText('装机容量：300kWp')).toBeVisible();
  });

  it('keeps its charts, dimmed, when a reply has none', async () => {
    await open(StationChart);
    const ofDay = valuesOf(0);
    answerWith('"daytype":1', () => ({ cat1: [] }));
    await tap('月');
    expect([valuesOf(0), toasts]).toEqual([ofDay, ['加载失败']]);
    expect(screen.getByText('重试')).toBeVisible();
  });

  it('offers its prices again after a reply without them', async () => {
    const replies = [{}, { gjbt: null, gdj: '0.27' }];
    answerWith('ProfitDj', () => replies.shift());
    await open(StationProfit);
    await tap('重试');
    expect(screen.getByText('0.27')).toBeVisible();
    expect(screen.queryByText('加载失败')).toBeNull();
  });

  it("tells why its inverters are refused in the service's words", async () => {
    await open(() => <InverterTab id="1" />);
    expect(screen.getByText('电站不存在或无权查看')).toBeVisible();
  });
});

describe('the monitor', () => {
  const base = [{ classname: 'Inverter', measuretag: 'GEN_Pt', measurename: 'b', unit: 'kW' }];
  const own = [
    { measureTag: 'GEN_Pt', name: 'c' },
    { measureTag: 'GEN_Qt', name: 'a' },
  ];

  it("lists a device's own measures beside those of its class, or in place of default ones", () => {
    expect(measureItemsOf(base, own)).toEqual([
      { key: 'GEN_Qt', name: 'a' },
      { key: 'GEN_Pt', name: 'b', unit: 'kW' },
    ]);
    expect(measureItemsOf([], own)).toHaveLength(2);
    expect(measureItemsOf(undefined, own)).toHaveLength(11);
    expect(measureItemsOf(undefined, own)).toContainEqual({ key: 'GEN_Pt', name: 'c' });
  });

  it('asks for the base measures again after a failure only when the device changes', async () => {
    const store = await open(PVMonitor, { lost: ['queryepowermeasuretag'] });
    calls.lost = [];
    await settle(undefined, 25_000);
    expect(sentTo('queryepowermeasuretag')).toEqual([]);
    await settle(() => store.dispatch(setMonitorDevice('pv', { ...STATION, className: 'EpowerSystem' })));
    await rest();
    expect(sentTo('queryepowermeasuretag')).toEqual([{}]);
    expect(screen.getByTestId('DAY_SupWh')).toHaveTextContent(/^日发电量[\d.]+kWh$/);
  });

  it('polls the links of a station, and keeps them through a failure', async () => {
    await open(PVMeasureState);
    await settle(undefined, 10_000);
    expect(sentTo('queryepowerdcu')).toEqual([{ epowerid: STATION.id }, { epowerid: STATION.id }]);
    calls.lost = ['queryepowerdcu'];
    await settle(undefined, 10_000);
    expect(screen.getByLabelText('发电副表 离线')).toBeVisible();
  });

  it('lists a meter only under a collector that came before it, and takes nothing but 1 for online', async () => {
    const meter = (id: string, status: unknown) => ({ id, name: id, classname: 'COMMMETER', pdev: 7, status });
    const records = [meter('early', 1), { id: 7, classname: 'COMMTERM', status: '1' }, meter('a', '1'), meter('b', '2'), meter('c', null)];
    answerWith('queryepowerdcu', () => ({ epowerid: STATION.id, records }));
    await open(PVMeasureState);
    expect(screen.getAllByLabelText(/. .线$/).map(cell => cell.props['aria-label'])).toEqual(['a 在线', 'b 离线', 'c 离线']);
  });
});
