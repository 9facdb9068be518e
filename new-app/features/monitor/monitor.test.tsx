/*
 * Runs the station list, the device lists and a device's detail on simulated answers, and checks
 * the texts on screen as well as the requests sent. A test may replace an answer with answerWith,
 * then draws or opens a screen, acts through settle, and reads the outcome with shown and sent.
 * The calls object is shared and changeable: its lost and slow lists name requests by a part of
 * their path, so they must be set before the action they are to affect.
 */
import '~/core/testing/listSizes';
import dayjs from 'dayjs';
import { router, type Href } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { list } from '~/backend/micro';
import { partsOf, stationsUnder } from '~/backend/world/solarStations';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { CombinerBox } from '~/services/pv/devices/CombinerBox';
import { MicroWeatherStation } from '~/services/pv/devices/MicroWeatherStation';

import { GatewayList, GenerationMeter, InverterTab } from './deviceLists';
import { DNMonitorList } from './DNMonitorList';
import { DNStationDeviceDetail } from './DNStationDeviceDetail';
import { valueUnitChange } from './valueUnitChange';

// Charts draw nothing here, so a curve is checked by its request and by the texts around it.
jest.mock('~/core/chart/ECharts', () => ({ ECharts: () => null }));

/**
 * The screen is pushed from an empty index, so it gets its parameters from the address. The lost
 * requests go to draw, and so are in force before the screen asks for anything.
 */
async function open(href: Href, lost: string[] = []) {
  await draw({ index: () => null, DNMonitorList, DNStationDeviceDetail }, { lost });
  await settle(() => router.push(href));
}
/**
 * The second settle takes the extra time, for a slow answer or a screen that is still opening.
 */
async function press(text: string, time?: number) {
  await settle(() => fireEvent.press(screen.getByText(text)));
  await settle(undefined, time);
}
const toggle = (name: string) => settle(() => fireEvent.press(screen.getByRole('checkbox', { name })));
/**
 * Gives an empty array when nothing matches, where a getAll query would throw, so a test can also
 * expect that nothing is shown.
 */
const shown = (pattern: RegExp) => screen.queryAllByText(pattern).map(text => text.props.children);
const sent = (part: string) => calls.sent.filter(line => line.includes(part));
const stationOf = (orgNo: string) => stationsUnder(orgNo)[0]!;
const idOf = (orgNo: string) => String(stationOf(orgNo).id);

// The limits belong to the smaller unit: 10,000 stays in kWh, while 10001 / 1000 reads 10.00 MWh.
// Past 10,000,000 the divisor is 1,000,000, so 12,345,678 reads 12.35 GWh.
it.each([
  [0, '-- kWh'],
  [undefined, '-- kWh'],
  ['故障', '-- kWh'],
  ['0', '0.00 kWh'],
  [10_000, '10,000.00 kWh'],
  ['10001', '10.00 MWh'],
  [10_000_000, '10,000.00 MWh'],
  [12_345_678, '12.35 GWh'],
])('the energy %j reads %s', (kWh, text) => expect(Object.values(valueUnitChange(kWh)).join(' ')).toBe(text));

it('the station list always filters all stations, by the chips and the text last applied', async () => {
  // East or west, one or two, and the status vary separately, so each expected list shows which of
  // the filters were in force.
  const states = { 东一站: '在线', 东二站: '离线', 西一站: '离线', 西二站: '部分离线' };
  answerWith('StatusList', () => list(Object.entries(states).map(([name, onlineStatusName], id) => ({ id, name, onlineStatusName }))));
  // The address sets the first chip. 部分离线 is a status of its own, so 西二站 stays out.
  await open('/DNMonitorList?off=离线');
  const type = (text: string) => settle(() => fireEvent.changeText(screen.getByPlaceholderText('输入电站名称'), text));
  const stations = () => shown(/^..站$/).sort();
  expect(stations()).toEqual(['东二站', '西一站']);
  await type('东');
  await press('搜索');
  // This text is typed but not applied, so the refresh must still filter by 东. The two requests
  // are the opening and the refresh; the search itself sent none.
  await type('西');
  await settle(() => screen.UNSAFE_getByType(CustomRefreshControl).props.onRefresh());
  expect([stations(), sent('StatusList').length]).toEqual([['东二站'], 2]);
  await press('搜索');
  expect(stations()).toEqual(['西一站']);
  // Toggling a chip applies the typed text too, without 搜索: 一 now holds together with 离线 and 在线,
  // which leaves 东一站 and 西一站.
  await type('一');
  await toggle('在线');
  expect(stations()).toEqual(['东一站', '西一站']);
});

describe("a station's devices", () => {
  it('inverters come in one request, and are filtered on the phone', async () => {
    await draw({ index: () => <InverterTab id={idOf('110009')} status="离线" /> });
    expect(shown(/号逆变器$/)).toEqual(['1号逆变器', '5号逆变器']);
    await toggle('离线');
    expect(screen.getByText('没有数据')).toBeTruthy();
    // A single entry shows that the toggle sent nothing more.
    expect(sent('NbqList')).toEqual([
      expect.stringContaining(`{"start":0,"limit":1000,"epowerid":"${idOf('110009')}","buro":"1000","org":"1000"}`),
    ]);
  });

  it("a list without records fails in the service's words", async () => {
    await draw({ index: () => <GenerationMeter id="1" /> });
    expect(screen.getByText('电站不存在或无权查看')).toBeTruthy();
  });

  it('a gateway that was never activated is not listed', async () => {
    await draw({ index: () => <GatewayList stationId={idOf('110009')} /> });
    expect(shown(/采集器$/)).toEqual(['数据采集器']);
  });

  it("a combiner box never shows another's readings, and is asked for once", async () => {
    await draw({ index: () => <CombinerBox id={idOf('110001')} picture={1} /> });
    const place = () => shown(/^屋顶/);
    expect(screen.getByTestId('r11_I')).toHaveTextContent('第11路电流(A)-');
    // While the second box is slow, the first one's place must be gone at once. Going back to the
    // first then shows 屋顶1区 without asking again, so two requests stand for two boxes, and the
    // late answer does not replace what is shown.
    calls.slow = ['HlxDetail'];
    await press('2号汇流箱');
    expect(place()).toEqual([]);
    await press('1号汇流箱', 2000);
    expect([place(), sent('HlxDetail').length]).toEqual([['屋顶1区'], 2]);

    // A failed box shows no place at all, and pressing the same box again asks for it anew.
    Object.assign(calls, { slow: [], lost: ['HlxDetail'] });
    await press('3号汇流箱');
    expect(place()).toEqual([]);
    calls.lost = [];
    await press('3号汇流箱');
    expect(place()).toEqual(['屋顶3区']);
  });

  it('a station without boxes says so, and the weather recovers', async () => {
    // Only one reading is served, so the humidity-like "%" row has to show the given missing text.
    answerWith('Wqx', () => ({ fs: 2 }));
    const page = { id: idOf('110005'), picture: 1 };
    const index = () => [
      <CombinerBox key="boxes" {...page} />,
      <MicroWeatherStation key="weather" {...page} missing="--" beforeUnit=" " />,
    ];
    await draw({ index: () => <>{index()}</> }, { lost: ['Wqx'] });
    expect([shown(/^(无数据|加载失败)$/), sent('HlxDetail')]).toEqual([['无数据', '加载失败'], []]);
    calls.lost = [];
    // Both parts offer 重试, and the boxes stand first on the page, so the weather's button is the
    // second.
    await settle(() => fireEvent.press(screen.getAllByText('重试')[1]!));
    expect(shown(/ (m\/s|%)$/)).toEqual(['2 m/s', '-- %']);
  });
});

it("a device's values recover from a failed tag list, and each leads to its curve", async () => {
  // One value for each case: a number is grouped, the text '0' is a true zero, the number 0 counts
  // as missing, and a word is shown as it is. GEN_Ib is left out, so its row reads "--".
  const values = { GEN_Ua: 1234.5, GEN_Ub: '0', GEN_Uc: 0, GEN_Ia: '故障' };
  answerWith('batchQueryMeasure', () => list(Object.entries(values).map(([measuretag, value]) => ({ measuretag, value }))));
  const { id } = partsOf(stationOf('110003'), 'COMMMETER')[0]!;
  await open(`/DNStationDeviceDetail?deviceId=${id}&tab=2`, ['queryDevMeasureTags']);
  calls.lost = [];
  await press('重试');
  const rows = screen.getAllByRole('button', { name: /^[AB]相电[压流]|^C相电压/ });
  // The bracket that closes the unit is matched along with the value, so "0.00" cannot pass as the
  // tail of a longer figure.
  ['1,234.50', '0.00', '--', '故障', '--'].forEach((value, at) => expect(rows[at]).toHaveTextContent(`)${value}`, { exact: false }));
  expect(screen.queryByText('基础信息')).toBeNull();

  await press('C相电压 (V)', 500);
  // The curve opens on the current day, which is both the start and the end of the request.
  const day = dayjs().format('YYYY-MM-DD');
  expect(sent('queryHisMeasureData2')).toEqual([
    expect.stringContaining(`id=${id}&measuretag=GEN_Uc&dateStrstart=${day}&dateStrend=${day}`),
  ]);
  expect(screen.getByText('查询时间')).toBeTruthy();
});
