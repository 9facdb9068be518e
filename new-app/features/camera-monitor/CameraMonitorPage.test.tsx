/*
 * Drives the camera page through the texts a user sees and checks the requests that result. The
 * player and the web view are mocked to render nothing, so a test reads the address from their
 * props. Each page test sets its canned replies before it opens the page, except where a retry is
 * to get another answer. The last test needs no page and calls the row builder directly.
 */
import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { LivePlayer } from '~/core/camera/LivePlayer';
import { WebView } from '~/core/device/WebView';
import { queryClient } from '~/core/query/queryClient';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';

import { CameraMonitorPage } from './CameraMonitorPage';
import { rowsOfAll } from './cameraRows';

jest.mock('~/core/camera/LivePlayer', () => ({ LivePlayer: () => null }));
jest.mock('~/core/device/WebView', () => ({ WebView: () => null }));

const open = (lost?: string[]) => draw({ index: CameraMonitorPage }, { lost });
/**
 * The name is used as a regular expression and its first match in the tree is pressed. The press,
 * the passing of time and the work that time sets off are settled one after another, so
 * expectations that follow see the finished state.
 */
async function press(name: string, time = 500) {
  await settle(() => fireEvent.press(screen.getAllByText(new RegExp(name))[0]!));
  await settle(undefined, time);
  await settle();
}
const sent = (text: string) => calls.sent.filter(line => line.includes(text));
const camera = { id: '1', name: '门口', type: 'YS', nvr: 'E11000101', channel: null, subburo: '110001' };
/**
 * The camera list then holds a single camera: the sample above with the given fields laid over it.
 */
const listOnly = (one: object) => answerWith('getCameraListBySubburos', () => ({ code: 200, data: { list: [{ ...camera, ...one }] } }));

test('each platform gives its stream, and the heartbeat lasts as long as its camera plays', async () => {
  await open();
  for (const name of ['高压室', '1号变压器', '低压室', '2号变压器']) {
    await press(name);
    expect((await fetch(screen.UNSAFE_getByType(LivePlayer).props.url, { method: 'HEAD' })).status).toBe(200);
  }
  await press('2号变压器');
  await press('配电室', 101_000);
  // By now one token was fetched and three logins were sent. Pressing 高压室 gives the player another
  // key, which unmounts the one that was beating, so the same stretch of time adds no login.
  expect([sent('ZNLink/token').length, sent('ZNLink/login').length]).toEqual([1, 3]);
  await press('高压室');
  await settle(undefined, 101_000);
  expect(sent('ZNLink/login')).toHaveLength(3);
});

test('two cameras of one account each have their own online state, and no key holds the password', async () => {
  await open();
  await press('1号布控球');
  // The & and # of the password must arrive as %26 and %23, or they would end the parameter and
  // the query.
  expect(screen.UNSAFE_getByType(WebView).props.source.uri).toMatch(/\?lang=zh&account=demo&password=fake%26pass%231&devIdno=511000106$/);
  await press('2号布控球');
  expect(screen.getByText('设备不在线')).toBeTruthy();
  expect(screen.UNSAFE_queryByType(WebView)).toBeNull();
  expect(JSON.stringify(queryClient.getQueriesData({}).map(([key]) => key))).not.toContain('fake&pass');
});

// prettier-ignore
test.each([
  [{ nvr: null }, 'getToken', {}, '设备信息不完整'],
  [{ type: 'DCU' }, 'getToken', {}, '不支持的视频格式'],
  [{}, 'getToken', { code: '0', message: '套餐已到期', token: '' }, '套餐已到期'],
  [{}, 'getToken', { code: '0', message: '套餐已到期' }, '接口数据不匹配'],
  [{ type: 'LC' }, 'getLiveAddress', { code: '0', hls: '', hlsHd: '' }, '暂无视频流'],
  [{ type: 'KSHZHPT' }, 'getPlatformUrl', { code: '1', url: 'javascript:alert(1)//', user: 'u', pass: 'p' }, '请检查可视化指挥平台账号是否维护'],
  [{ type: 'KSHZHPT', id: '11000106' }, 'getDeviceOlStatus', { result: 0, onlines: [] }, '设备不存在'],
])('a camera %j for which %s answers %j shows %s', async (one, path, reply, text) => {
  // The first two rows never get as far as getToken: a missing nvr throws before any request, and
  // DCU has no entry among the platforms.
  listOnly(one);
  answerWith(path, () => reply);
  await open();
  await press('门口');
  expect(screen.getByText(text)).toBeTruthy();
});

test('a channel goes to EZVIZ as a number', async () => {
  listOnly({ channel: '02' });
  await open();
  await press('门口');
  expect(sent('/lapp/')[0]).toMatch(/\?protocol=2&accessToken=\w+&deviceSerial=E11000101&channelNo=2 /);
});

test('a failed list is no empty one, but "nothing found" is', async () => {
  await open(['getCameraListBySubburos', 'getSceneAndCameraList']);
  expect(screen.queryByText('暂无摄像头')).toBeNull();
  // Requests get through again from here, so the retry receives the 60003 reply, which the
  // endpoint turns into an empty list.
  calls.lost = [];
  answerWith('getCameraListBySubburos', () => ({ code: 60003, type: 'ErrorData', data: { message: '未查询到数据' } }));
  await press('重试');
  expect(screen.getByText('暂无摄像头')).toBeTruthy();
});

test('organisations stand in the order of their first cameras, and are named by these', () => {
  const [a, b, c] = [
    { ...camera, subburo: '9', subburoName: '甲' },
    { ...camera, subburo: '1' },
    { ...camera, subburo: '9', subburoName: '乙' },
  ];
  expect(rowsOfAll([a, b, c], true)).toEqual(['甲', a, c, '未知分组', b]);
  expect(rowsOfAll([a, b, c], false)).toEqual([a, c, b]);
});
