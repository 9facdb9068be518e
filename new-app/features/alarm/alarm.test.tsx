/*
 * Opens the alarm screens through the router and judges them by the texts on show, the requests in
 * `calls.sent` and the toasts. Most tests first lay down replies or failures with `fault` and
 * `servePage`, then `open` a route and `press` a text. Order matters: a reply has to be set before
 * the request that is to get it, and `calls.slow` after the drawing but before the press it
 * concerns. The records come from the backend's own world of alarms, so an alarm that keeps its
 * `soeid` can really be confirmed there, while an invented one is refused.
 */
import '~/core/testing/listSizes';
import dayjs from 'dayjs';
import { router, type Href } from 'expo-router';
import { fireEvent, screen, within } from 'expo-router/testing-library';
import { Text } from 'react-native';

import type { Fault } from '~/backend/faults';
import { alarmRecord } from '~/backend/services/alarms/alarmRecord';
import { currentAlarmsUnder } from '~/backend/world/alarms';
import { DAY } from '~/backend/world/clock';
import { findUser } from '~/backend/world/organisations';
import { messageEmitter } from '~/core/kit/Messager';
import { normalizeParams } from '~/core/navigation/params';
import { queryClient } from '~/core/query/queryClient';
import { querySessionData } from '~/core/session/sessionQuery';
import { calls, draw, settle } from '~/core/testing/draw';
import { OverlaidStack } from '~/core/testing/OverlaidStack';

import { AlarmDetailScreen } from './AlarmDetailScreen';
import { HistoricalAlarms } from './HistoricalAlarms';
import { RealTimeAlarms } from './RealTimeAlarms';
import { useAlarmLastUpdateTime } from './summaries';

// The chart draws nothing here; the test of the curve looks at the request for its data instead.
jest.mock('~/core/chart/AppECharts', () => ({ AppECharts: () => null }));

/**
 * Shared by all tests and not emptied between them: a test that compares the whole list after
 * others have shown toasts sets its length to 0 first.
 */
const toasts: unknown[] = [];
// `void` keeps the result of `subscribe` from Jest, which expects a hook to return a promise or
// nothing.
beforeAll(() => void messageEmitter.subscribe(event => event.type === 'show' && toasts.push(event.payload.text)));

const routes = {
  _layout: OverlaidStack,
  // An empty screen to start from, so that a pushed route has something to go back to.
  index: () => null,
  'alarm/index': RealTimeAlarms,
  'alarm/history': HistoricalAlarms,
  'alarm/[id]/index': AlarmDetailScreen,
};

/**
 * Draws the empty start first and pushes `href` afterwards. Requests named in `lost` fail until a
 * test sets `calls.lost` to an empty list.
 */
async function open(href: Href, lost: string[] = []) {
  await draw(routes, { lost });
  await settle(() => router.push(href), 500);
}
/**
 * Takes the first match, so with several cards it is the topmost one that is pressed.
 */
const press = (text: string | RegExp, time?: number) => settle(() => fireEvent.press(screen.getAllByText(text)[0]!), time);
const sent = (part: string) => calls.sent.filter(line => line.includes(part));
const fault = (body: Fault) =>
  fetch('/_relay/faults', { method: 'POST', headers: { 'content-type': 'application/json' }, body: JSON.stringify(body) });

/**
 * `changes` come last and may override `isProcessed` too. Two records made without a `soeid` of
 * their own are the same alarm twice.
 */
const record = (changes: object) => ({ ...alarmRecord(currentAlarmsUnder('110001')[0]!), isProcessed: false, ...changes });
const servePage = (match: string, list: object[], totalPage = 1) => {
  const data = { message: '', list, pageNo: 1, pageSize: 50, recordCount: list.length, totalCount: list.length, totalPage };
  return fault({ match, reply: { code: 200, type: 'PageListData', data } });
};

test('the parameters set the filter, and a removed chip widens the search', async () => {
  // Four chips are the customer, the module and the two levels; `maybe` is neither true nor false
  // and must not make a fifth.
  await open('/alarm?orgNo=110001&appCode=BM001&level=3&level=2&processed=maybe');
  expect(screen.getAllByLabelText(/^移除/)).toHaveLength(4);
  await settle(() => fireEvent.press(screen.getByLabelText('移除严重')));
  // Worked out as `queryAlarmsDate` does it: from 30 days ago to today.
  const [first, last] = [dayjs().subtract(30, 'day'), dayjs()].map(day => day.format('YYYY-MM-DD'));
  const search = `orgNo=110001&orgType=04&appCode=BM001&limit=50&pageNo=1&pageSize=50&startDate=${first}&endDate=${last}`;
  // Taking away the chip of level 3 turns `3,2` into `2` and leaves all else in the query as it
  // was. The comma is sent as %2C.
  expect(sent('alarm/page').map(line => /\?(\S+)/.exec(line)?.[1])).toEqual([`${search}&alarmLevels=3%2C2`, `${search}&alarmLevels=2`]);
});

// Each address is a function, so that it is made when its test runs and not while Jest collects
// the tests.
test.each<[string, string, () => Href]>([
  ['demoincome', 'its own number', () => '/alarm?orgNo=110003'],
  [
    'demonew',
    'a filter',
    () => ({ pathname: '/alarm', params: normalizeParams({ filter: { state: { org: { id: '110003', name: '' } } } }) }),
  ],
])('%s, sent here with %s, sees the alarms of that customer', async (userNo, _, href) => {
  const user = findUser(userNo)!;
  // The session has to be in the cache before the screen opens, since the filter takes the user's
  // own organisation from it.
  queryClient.setQueryData(querySessionData.queryKey, { ...user, expiration: Date.now() + DAY });
  await open(href());
  expect(screen.getAllByText('苏州东吴新材料有限公司').length).toBeGreaterThan(1);
  expect(sent('alarm/page')[0]).toContain('orgNo=110003&orgType=04');
});

// Without the organisation there is no search, and so nothing that could be called empty: the
// screen has to offer another try.
test.each(['org/get', 'getGrantSubburoList'])('a failure of %s is no empty list', async lost => {
  await open('/alarm?orgNo=110001', [lost]);
  expect(screen.queryByText(/暂无数据/)).toBeNull();
  calls.lost = [];
  await press('重试', 500);
  expect(screen.getByText('全部确认')).toBeTruthy();
});

test('the filter says which of its lists have failed, and is complete once these are there', async () => {
  await open('/alarm', ['getGrantSubburoList', 'authorized-event-type']);
  await press('筛选');
  // A function, because the tabs are read again after the lists have arrived.
  const titles = () => screen.getAllByRole('tab').map(tab => within(tab).getByText(/./).props.children);
  expect(titles()).toEqual(['用电企业', '业务模块', '告警等级', '确认状态']);
  calls.lost = [];
  // Each press takes the first button on show. Once the first list is there its button is gone,
  // and the second press reaches the other list.
  await press('重试', 500);
  await press('重试', 500);
  expect(screen.queryByText('重试')).toBeNull();
  expect(titles()).toHaveLength(4);
  expect(screen.getByRole('radio', { name: '光伏运维' })).toBeTruthy();
});

test('of two confirmations in a row each failure shows, both refresh, and a double tap sends one', async () => {
  // The backend does not know alarm 7 and refuses it; the other record keeps its real `soeid` and
  // goes through.
  await servePage('alarm/page', [record({ soeid: '7' }), record({})]);
  await open('/alarm');
  calls.slow = ['batch/confirm'];
  const [unknown, known] = screen.getAllByText('确认');
  // All three presses fall into one step, before any reply. The third finds a confirmation of the
  // same subject under way and is dropped, which leaves two requests.
  await settle(() => [unknown, known, known].forEach(button => fireEvent.press(button!)));
  expect(screen.getAllByText('确认中...')).toHaveLength(1);
  await settle(undefined, 2000);
  expect(toasts).toEqual(['告警不存在或无权确认']);
  expect(sent('batch/confirm')).toHaveLength(2);
  // One read on opening and one after each confirmation, the refused one included.
  expect(sent('alarm/page')).toHaveLength(3);
});

test('a press confirms no alarm that has only just moved up to it', async () => {
  const alarms = ['1', '2'].map(soeid => record({ soeid }));
  await servePage('alarm/page', alarms);
  await open('/alarm');
  await fetch('/_relay/faults', { method: 'DELETE' });
  await servePage('alarm/page', alarms.slice(1));
  // Alarm 2 now stands where alarm 1 stood a moment ago, and the next press lands on it.
  await settle(() => queryClient.refetchQueries());
  await press('确认', 500);
  expect(sent('batch/confirm')).toEqual([]);
  // The same button counts once the list has stood still for a while, and it sends the alarm that
  // is now shown.
  await press('确认');
  expect(sent('batch/confirm')).toEqual([expect.stringContaining('eventIds=2')]);
});

test.each([
  ['has no reply', { status: 504 }, '全部确认结果未知，请核对后再试'],
  ['finds its login ended', { reply: { code: 40100, type: 'ErrorData', data: { message: '未登录' } } }, '登录已失效，请重新登录'],
])('a confirmation that %s is told once', async (_, failure, text) => {
  await open('/alarm');
  toasts.length = 0;
  // Only the first request fails, so a silent repetition would succeed and leave no toast.
  await fault({ match: 'one-key', times: 1, ...failure });
  await press('全部确认');
  expect(toasts).toEqual([text]);
});

test('a confirmation that fails once the list was left names the alarm', async () => {
  await servePage('alarm/page', [record({ soeid: '7', devName: '1号主变', measureName: '油温' })]);
  await open('/alarm');
  calls.slow = ['batch/confirm'];
  toasts.length = 0;
  await press('确认');
  // The list is left while the slow request is still out. The toast then has to say which alarm it
  // means, so device and measure stand before the failure and its reason.
  await settle(() => router.back(), 2000);
  expect(toasts).toEqual(['1号主变 油温 告警确认失败: 告警不存在或无权确认']);
});

test('an alarm that is confirmed while the next page loads stays confirmed', async () => {
  // Clears the old replies before it sets new ones. Both pages say that there are two, and only
  // the alarm of the first changes its state.
  const serve = async (isProcessed: boolean) => {
    await fetch('/_relay/faults', { method: 'DELETE' });
    await fault({ match: 'batch/confirm', reply: { code: 200, type: 'SimpleData', data: { message: '' } } });
    await servePage('pageNo=1', [record({ soeid: '1', isProcessed })], 2);
    await servePage('pageNo=2', [record({ soeid: '2' })], 2);
  };
  await serve(false);
  // Drawn and pushed in separate steps, unlike in `open`, so that the second page can be slowed
  // before the list asks for it.
  await draw(routes);
  calls.slow = ['pageNo=2'];
  await settle(() => router.push('/alarm'), 500);
  calls.slow = [];
  await serve(true);
  calls.slow = ['pageNo=2'];
  // A text given as a string has to match in full, so 已确认 and 全部确认 do not count as 确认.
  const shown = () => ['确认', '已确认'].map(text => screen.queryAllByText(text).length);
  await press('确认', 300);
  expect(shown()).toEqual([0, 1]);
  await settle(undefined, 5000);
  // The load of page 2 began when alarm 1 was still open. If its result brought back that first
  // page, this would be 2 and 0; `followConfirmation` puts the newer page in again.
  expect(shown()).toEqual([1, 1]);
});

test('a tapped push leads to an open list without the filter that it had', async () => {
  await open('/alarm?processed=true');
  expect(screen.getAllByLabelText(/^移除/)).toHaveLength(1);
  await settle(() => router.navigate('/alarm?pushed=1'), 500);
  expect(screen.queryAllByLabelText(/^移除/)).toEqual([]);
});

test('all is confirmed once what has come since was seen', async () => {
  await servePage('alarm/page', [record({ soeid: '1' })]);
  await open('/alarm');
  await fetch('/_relay/faults', { method: 'DELETE' });
  // Alarm 2 arrives on top without having been on show. `assertSeen` meets it before the known
  // alarm 1, finds it open and refuses.
  await servePage('alarm/page', [record({ soeid: '2', orgName: '新来' }), record({ soeid: '1' })]);
  toasts.length = 0;
  await press('全部确认', 500);
  expect(toasts).toEqual(['有新的告警，请核对后再确认']);
  expect(sent('one-key')).toEqual([]);
  expect(screen.getByText('新来')).toBeTruthy();
  // The refusal has brought alarm 2 onto the screen, so now it counts as seen.
  await press('全部确认', 500);
  expect(sent('one-key')).toHaveLength(1);
});

test('a page that fails is told, and what it holds stays out when all is confirmed', async () => {
  await servePage('pageNo=1', [record({ soeid: '1' }), record({ soeid: '2' })], 2);
  await fault({ match: 'pageNo=2', status: 500 });
  await open('/alarm');
  await press('全部确认', 500);
  // Both ways of confirming are joined, so a request for everything would show up beside the one
  // that names alarms 1 and 2.
  expect([...sent('one-key'), ...sent('batch/confirm')]).toEqual([expect.stringContaining('eventIds=1%2C2')]);
  await fetch('/_relay/faults', { method: 'DELETE' });
  await servePage('pageNo=2', [record({ soeid: '3', orgName: '后页' })], 2);
  await press('服务器开小差了', 500);
  expect(screen.getByText('后页')).toBeTruthy();
});

test("opened for one device, confirming all leaves the others' alarms alone", async () => {
  // Asks the backend's world and not the screen, so it shows what the confirmation has really
  // changed.
  const unconfirmed = () => currentAlarmsUnder('1000').filter(({ confirmedAt }) => !confirmedAt);
  const { device } = unconfirmed().find(({ time, isReturn }) => !isReturn && time < Date.now() - 2 * DAY)!;
  // Taken before the press; afterwards each of these has to be among the unconfirmed still.
  const others = unconfirmed().filter(alarm => alarm.device !== device);
  await open(`/alarm?devId=${device.id}`);
  await press('全部确认', 500);
  expect(unconfirmed()).toEqual(expect.arrayContaining(others));
  expect(screen.queryByText('确认')).toBeNull();
  expect(screen.getByRole('button', { name: '全部确认' })).toBeDisabled();
});

test.each([
  ['/alarm', ['后']],
  ['/alarm/history', ['先', '后']],
] as const)('an alarm that stands on two pages of %s shows as %j', async (href, shown) => {
  // Neither record gets a `soeid`, so both pages hold the same alarm. `distinctAlarms` keeps one
  // with the later content, while the history shows both.
  await servePage('pageNo=1', [record({ orgName: '先' })], 2);
  await servePage('pageNo=2', [record({ orgName: '后' })], 2);
  await open(href);
  expect(screen.getAllByText(/^[先后]$/).map(text => text.props.children)).toEqual(shown);
  // Rules out that a single card is there merely because the second page was never read.
  expect(sent('alarm/page')).toHaveLength(2);
});

// The schema refuses null, a text that gives no valid date, and a missing field: JSON drops an
// undefined `confirmTime`, which may be null but not absent. The good record beside it is not
// shown either.
test.each([{ alarmTime: null }, { alarmTime: 'soon' }, { confirmTime: undefined }])('a record with %p fails its page', async changes => {
  await servePage('alarm/page', [record({ soeid: '7' }), record(changes)]);
  await open('/alarm');
  expect(screen.getByText('重试')).toBeTruthy();
  expect(screen.queryByText('告警内容：')).toBeNull();
});

test('a card opens the record with the curve of its day, which an address alone does not', async () => {
  // The slash has to survive as part of an address, and level 7 has no badge of its own, so the
  // server's name for it is shown.
  const odd = { soeid: 'a/1', eventLevel: 7, eventLevelName: '特急', eventDesc: '过载报警值: 9', alarmValue: '', appCodeName: null };
  await servePage('alarm/page', [record({ ...odd, alarmTime: '2026-03-01 23:59:00' })]);
  await open('/alarm');
  expect(['特急', '过载', '-'].filter(text => !screen.queryByText(text))).toEqual([]);
  await press('过载', 500);
  expect(screen.getByText('过载报警值: 9')).toBeTruthy();
  // An alarm one minute before midnight still gets the curve of its own day, from the first second
  // to the last.
  expect(decodeURIComponent(sent('queryHisMeasureData2')[0]!)).toMatch(/dateStrstart=2026-03-01.00:00:00&dateStrend=2026-03-01.23:59:59/);
  // Nothing has put alarm 8 into the cache, and there is no request that could fetch a single
  // alarm.
  await settle(() => router.push('/alarm/8'));
  expect(screen.getByText('无法找到该告警')).toBeTruthy();
});

test('the history goes by the day on which it is opened', async () => {
  await open('/alarm/history');
  await settle(router.back);
  // With the clock two days back, an end date kept from the first visit would differ from today's.
  jest.setSystemTime(Date.now() - 2 * DAY);
  await settle(() => router.push('/alarm/history'), 500);
  expect(sent('history/alarm/page').at(-1)).toContain(`endDate=${dayjs().format('YYYY-MM-DD')}`);
});

test("a dashboard reads the day of an organisation's newest alarm", async () => {
  await servePage(
    'orgNo=110001&orgType=04',
    ['2026-03-02 08:00:00', '2026-03-01 08:00:00'].map(alarmTime => record({ alarmTime })),
  );
  const Latest = () => <Text>{useAlarmLastUpdateTime('110001').data}</Text>;
  await draw({ index: Latest });
  // Months count from 0, so this is the 2nd of March, the day of the first record in the list.
  expect(await screen.findByText(new Date(2026, 2, 2).toLocaleDateString())).toBeTruthy();
});
