/*
 * Plays the dashboard and the lists behind it, and judges them by the screen and by the requests
 * sent. The serve helper fixes an answer by a part of its path; the simulated backend answers the
 * rest. Tests share the queryClient, which holds the session, and the calls object, which makes
 * requests fail, slow down or recover. Both are set before the action that depends on them.
 */
import '~/core/testing/listSizes';
import { router, useLocalSearchParams, type Href } from 'expo-router';
import { fireEvent, screen, within } from 'expo-router/testing-library';
import { RefreshControl, Text } from 'react-native';

import { findUser } from '~/backend/world/organisations';
import { queryClient } from '~/core/query/queryClient';
import { querySessionData } from '~/core/session/sessionQuery';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { OverlaidStack } from '~/core/testing/OverlaidStack';
import { press } from '~/core/testing/recordScreens';
import { queryFactoryListWithHiddenDanger } from '~/new-app/features/hazard/queries';
import { queryTransformerHistory } from '~/new-app/features/transformer/queries';
import TerminalDetail from '~/routes/(app)/(new)/device-connectivity/[id]/index';
import Terminals from '~/routes/(app)/(new)/device-connectivity/index';
import TransformerDetail from '~/routes/(app)/(new)/transformer-monitor/[id]/index';
import Transformers from '~/routes/(app)/(new)/transformer-monitor/index';

import { OPSDashboard } from './OPSDashboard';

/**
 * Wraps the data in the service's envelope; the caller puts a single entity or a list inside.
 */
const serve = (path: string, data: object) => answerWith(path, () => ({ code: 200, type: 'EntityData', data }));

/**
 * Puts a customer's session into the query cache, valid for an hour (3,600,000 ms). It has to run
 * before the drawing, since the screens choose their requests by the session.
 */
const asCustomer = () =>
  queryClient.setQueryData(querySessionData.queryKey, { ...findUser('demowell')!, expiration: Date.now() + 3_600_000 });

describe('the dashboard', () => {
  // The keys are parts of request paths. One rate is a text, so that numbers sent as texts are
  // covered in each case built on this.
  const allWell = {
    'alarm/overview': { yzAlarmCount: 0, ptAlarmCount: 0, qwAlarmCount: 0 },
    getHdNum: 0,
    getInverterNormalRate: 100,
    getOnlineRate: '100',
    'pft/getNormalRate': 100,
  };
  // The changes are spread last, so a case replaces only the answers it names and the others stay
  // well.
  const serveFigures = (changes: object = {}) =>
    Object.entries({ ...allWell, ...changes }).forEach(([path, entity]) => serve(path, { entity }));
  const pull = () => settle(() => fireEvent(screen.UNSAFE_getByType(RefreshControl), 'refresh'));

  // A missing count fails the overview, so the verdict is unknown rather than good. Three hazards
  // give 运行异常 even beside an unusable online rate, because abnormal outranks the other states. A
  // rate of 99.9 is already abnormal, while a null rate does not spoil the verdict.
  test.each<[object, string, string, string]>([
    [{}, '运行良好', '告警', '暂无告警'],
    [{ 'alarm/overview': { yzAlarmCount: 2, ptAlarmCount: 0, qwAlarmCount: 1 } }, '运行异常', '告警', '2条严重告警，1条轻微告警'],
    [{ 'alarm/overview': { yzAlarmCount: 0, ptAlarmCount: 0 } }, '状态未知', '告警', '加载失败'],
    [{ getHdNum: 3, getOnlineRate: 'none' }, '运行异常', '隐患', '3个隐患'],
    [{ getInverterNormalRate: 99.9 }, '运行异常', '变压器', '99.9%'],
    [{ getInverterNormalRate: null }, '运行良好', '变压器', '-'],
    [{ getOnlineRate: null }, '运行良好', '物联工况', '-'],
    [{ 'pft/getNormalRate': '80' }, '运行异常', '功率因数', '80%'],
    [{ 'pft/getNormalRate': 'none' }, '运行良好', '功率因数', '-'],
  ])('with %j reads %s', async (changes, verdict, card, text) => {
    serveFigures(changes);
    await draw({ index: OPSDashboard });
    expect(screen.getByRole('heading')).toHaveTextContent(verdict);
    expect(within(screen.getByTestId(card)).getByText(text)).toBeOnTheScreen();
  });

  test.each(['org/get', 'getHdNum'])('does not say that all is well without %s, until a pull brings it', async lost => {
    serveFigures();
    await draw({ index: OPSDashboard }, { lost: [lost] });
    expect(screen.getByRole('heading')).toHaveTextContent('状态未知');
    // The request now succeeds, but late. A failed query that has no data is pending again during
    // its refetch, so the heading passes through 加载中... before the answer arrives within the 1500.
    Object.assign(calls, { lost: [], slow: [lost] });
    await pull();
    expect(screen.getByRole('heading')).toHaveTextContent('加载中...');
    await settle(undefined, 1500);
    expect(screen.getByRole('heading')).toHaveTextContent('运行良好');
  });

  test("judges a customer by its metering points, and never asks for the others' rate", async () => {
    asCustomer();
    serveFigures();
    const point = (customerId: string | null, pft: unknown) => ({ customerId, meteringPoint: '总表', pft });
    // The point without an account stands between two of account 320, so the test also proves the
    // grouping. The factor '0.85' comes as a text and lies below 0.9, which makes the verdict
    // abnormal.
    serve('getPftInfoList', { list: [point('320', 0.95), point(null, null), point('320', '0.85')] });
    await draw({ index: OPSDashboard });
    await pull();
    expect(screen.getByRole('heading')).toHaveTextContent('运行异常');
    // The texts run together without spaces: "3200.95" is account 320 followed by 0.95, and "--"
    // is a missing account followed by a missing factor.
    expect(screen.getByTestId('功率因数')).toHaveTextContent(/户号: 3200\.95.*0\.85.*户号: --功率因数/);
    // The list is asked for twice, by the drawing and by the pull; a request for the normal rate
    // would appear here as another entry.
    expect(calls.sent.filter(line => line.includes('pft/')).map(line => /pft\/(\w+)/.exec(line)?.[1])).toEqual([
      'getPftInfoList',
      'getPftInfoList',
    ]);
  });
});

describe('the lists behind it', () => {
  // Stands in for the alarm screen and prints the device it was opened for, so a test can see
  // where a link led.
  const Alarms = () => <Text>{`alarms of ${useLocalSearchParams().devId}`}</Text>;

  // The address is pushed over an empty index, with 500 for the new screen to settle.
  async function open(href: Href, lost: string[] = []) {
    const routes = {
      _layout: OverlaidStack,
      index: () => null,
      alarm: Alarms,
      'device-connectivity/index': Terminals,
      'device-connectivity/[id]/index': TerminalDetail,
      'transformer-monitor/index': Transformers,
      'transformer-monitor/[id]/index': TransformerDetail,
    };
    await draw(routes, { lost });
    await settle(() => router.push(href), 500);
  }
  // The time ends in ".0", a fraction that the list is expected to drop.
  const terminal = (devId: string, status: string) => ({ devId, status, devName: `终端${devId}`, lastReadTime: '2026-03-01 08:00:00.0' });

  test('a status in the address filters the terminals, after a failure too, until its chip is removed', async () => {
    asCustomer();
    serve('getDcuList', { list: [terminal('1', '正常')] });
    // The only terminal is 正常, so the filter from the address hides it. After the retry the list
    // is therefore still empty, which shows that the filter outlived the failure.
    await open('/device-connectivity?status=offline&status=online', ['getDcuList']);
    calls.lost = [];
    await press('重试');
    expect(screen.getByText('暂无数据，切换筛选条件重试')).toBeOnTheScreen();
    // Removing this one chip is enough to bring the terminal back, although the address named two
    // statuses.
    await settle(() => fireEvent.press(screen.getByLabelText('移除离线')));
    expect(screen.getByText('2026-03-01 08:00:00')).toBeOnTheScreen();
    // A customer's screen must never ask for the list of enterprises.
    expect(calls.sent.join()).not.toContain('getFactoryStationList');
  });

  test('a failed list of enterprises keeps its place in the filter, and can be asked for again', async () => {
    await open('/transformer-monitor', ['getFactoryStationList']);
    await press('筛选');
    // The enterprises have failed, yet their tab still stands first, and the status can be chosen
    // meanwhile.
    expect(screen.getAllByRole('tab').map(tab => within(tab).getByText(/./).props.children)).toEqual(['用电企业', '状态']);
    await press('正常');
    calls.lost = [];
    await press('重试');
    await press('苏州恒润食品有限公司');
    await press('确定');
    // Two chips prove that the status chosen before the retry was kept beside the enterprise
    // chosen after it.
    expect(screen.getAllByLabelText(/^移除/)).toHaveLength(2);
  });

  test("the enterprises with hidden dangers and a transformer's history can be read", async () => {
    // No screen is needed; the queries run straight through the client against the simulated
    // backend.
    await draw({ index: () => null });
    const span = { dateStrstart: '2025-03-01 00:00:00', dateStrend: '2025-03-01 01:00:00' };
    const history = await queryClient.fetchQuery(queryTransformerHistory({ id: '11000106', measuretag: 'GEN_Ta', ...span }));
    // Thirteen readings in one hour fit a step of five minutes with both ends counted: 60 / 5 + 1.
    expect(history.data).toHaveLength(13);
    const factories = (await queryClient.fetchQuery(queryFactoryListWithHiddenDanger())).map(({ id }) => id);
    expect(factories).toContain('11000101');
    expect(factories).not.toContain('11001001');
  });

  test('a terminal that the user may not see shows the refusal', async () => {
    await open('/device-connectivity/1');
    expect(screen.getByText(/终端不存在或无权查看/)).toBeOnTheScreen();
  });

  test("a transformer's detail needs its card, keeps its rows when a poll fails, and leads to its alarms", async () => {
    // The three temperatures cover a figure, an empty text and a zero: the card reads "36℃/0℃", so
    // the empty one is left out and the zero is kept.
    const row = { sbid: '11000106', sbmc: '1号变压器', alarmstatus: '异常', ta: '36', tb: '', tc: '0' };
    const measure = (measuretag: string, unit?: string) => ({ measuretag, unit, value: '231.2' });
    serve('getInverterList', { list: [row, { sbid: '2', sbmc: '2号变压器', alarmstatus: '正常' }] });
    // All five carry the same value, so the texts that begin with 231 tell which measures get a
    // plain row, and that one without a unit shows its bare figure.
    serve('batchQueryMeasure', { list: [measure('GEN_Ua', 'V'), measure('GEN_Uab'), measure('pft'), measure('R1_T'), measure('GEN_T')] });
    await open('/transformer-monitor/11000106');
    // Opened by its address alone, the detail has no row from the list and sends the user there.
    expect(screen.getByText('无法找到该设备，请从变压器监控页面进入')).toBeOnTheScreen();

    await settle(() => router.replace('/transformer-monitor?status=unhealthy'), 500);
    expect(screen.queryByText('2号变压器')).toBeNull();
    await press('36℃/0℃');
    // The requests fail only after the detail has loaded. The wait of 11,000 then leaves time for
    // a poll, and the rows read before it must still stand.
    calls.lost = ['batchQueryMeasure'];
    await settle(undefined, 11_000);
    expect(screen.getAllByText(/^231/).map(text => text.props.children)).toEqual(['231.2 V', '231.2']);
    // The status in the detail is a link, and it must carry the transformer's own id to the
    // alarms.
    await press('异常');
    expect(screen.getByText('alarms of 11000106')).toBeOnTheScreen();
  });
});
