/*
 * Drives the camera list and the player screen together, from the tap on a row to the stream,
 * message or link that follows. play draws both routes and presses a row, answerWith replaces the
 * reply for one path, and calls.sent is where retries and heartbeats are counted.
 */
import '~/core/testing/listSizes';
import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { LivePlayer } from '~/core/camera/LivePlayer';
import { openLink } from '~/core/device/openLink';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';

import { CameraMonitor } from './CameraMonitor';
import { CameraMonitorList } from './CameraMonitorList';

// The mock draws nothing but still stands in the element tree, where played finds it and reads its
// url.
jest.mock('~/core/camera/LivePlayer', () => ({ LivePlayer: () => null }));
jest.mock('~/core/device/openLink', () => ({ openLink: jest.fn(async () => {}) }));
// The last table needs this: its second row expects no opened link right after the first has
// opened one.
afterEach(() => jest.mocked(openLink).mockClear());

async function play(name: string) {
  await draw({ index: CameraMonitorList, CameraMonitor });
  await settle(() => fireEvent.press(screen.getAllByText(new RegExp(name))[0]!), 500);
}

const played = (): string => screen.UNSAFE_getByType(LivePlayer).props.url;
const listOnly = (camera: object) =>
  answerWith('getCameraForAppExt', () => [{ orgName: '用户', cameraList: [{ name: '门口', ...camera }] }]);

test.each([
  ['高压室', 'video/mp4'],
  ['1号变压器', 'video/mp4'],
  ['计量屏', 'application/vnd.apple.mpegurl'],
])('%s plays a stream of %s', async (name, type) => {
  await play(name);
  expect((await fetch(played(), { method: 'HEAD' })).headers.get('content-type')).toBe(type);
});

// The replies fail at different depths. The number 1 is not the literal '1' that the token schema
// wants; a code of '200' without data passes the schema but has no url; and 'OK' is not the JSON
// text expected in ErrorMsg.
test.each([
  ['高压室', 'getToken', { code: 1, token: 't' }, '获取萤石AccessToken失败'],
  ['高压室', '/lapp/', { code: '200' }, '未能获取直播地址'],
  ['1号变压器', '/preview', { code: 0 }, '未能获取播放地址'],
  ['1号变压器', '/preview', { code: '0' }, '获取Korvane直播地址失败'],
  ['计量屏', '/play?', { ErrorNum: 200, ErrorMsg: 'OK' }, '获取NVR直播地址失败'],
])('%s: when %s answers %j, it says so and can be tried again', async (name, path, reply, message) => {
  answerWith(path, () => reply);
  await play(name);
  expect(screen.getByText(message)).toBeTruthy();
  await settle(() => fireEvent.press(screen.getByText('重试')));
  // One request comes from opening the screen and one from the retry button.
  expect(calls.sent.filter(line => line.includes(path))).toHaveLength(2);
});

// ErrorNum 401 fails the schema, so no beat succeeds. The first three requests are the attempts of
// one beat, and the fourth starts the next beat. Going back must stop them, so the count is still
// 4 after another 120 seconds.
test("a recorder's number wins over the type; each of its heartbeats is tried three times, until the screen closes", async () => {
  const beats = () => calls.sent.filter(line => line.startsWith('/live?from=app&token=')).length;
  listOnly({ type: 'YS', nvr: 'NVR-11000105' });
  answerWith('/live?', () => ({ ErrorNum: 401 }));
  await play('门口');
  expect(beats()).toBe(1);
  await settle(undefined, 54_000);
  expect(beats()).toBe(3);
  await settle(undefined, 3000);
  expect([beats(), played()]).toEqual([4, expect.stringMatching(/\.m3u8$/)]);
  await settle(() => router.back());
  await settle(undefined, 120_000);
  expect(beats()).toBe(4);
});

// The & and # of the account and password must arrive as %26 and %23, or they would split or cut
// off the query. An intent: address opens nothing.
test.each([
  ['https://cmd.test', ['https://cmd.test/808gps/open/player/video.html?lang=zh&devIdno=5&account=a%26b&password=p%231']],
  ['intent://cmd.test', []],
])('a camera of the command platform at %s opens %j', async (url, opened) => {
  listOnly({ type: 'KSHZHPT', url, nvr: '5', username: 'a&b', password: 'p#1' });
  await play('门口');
  expect(jest.mocked(openLink).mock.calls.flat()).toEqual(opened);
});
