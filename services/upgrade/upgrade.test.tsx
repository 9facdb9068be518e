import { createHash } from 'node:crypto';

import { Alert } from '~/core/device/alert';
import { openInstaller } from '~/core/device/installer';
import { Messager } from '~/core/kit/Messager';
import { draw, settle } from '~/core/testing/draw';

import { promptUpgrade } from './promptUpgrade';
import { upgradeStore } from './upgrader';

jest.mock('~/core/config/config', () => {
  process.env.EXPO_PUBLIC_PLAIN_HTTP_HOST = 'localhost';
  return jest.requireActual('~/core/config/config');
});
jest.mock('~/core/device/installedApp', () => ({ buildNumber: 106 }));
jest.mock('~/core/device/installer', () => ({ openInstaller: jest.fn(async () => {}) }));

/** The phone's files, by address. What a download brings is the text of `served`. */
const disk = { files: new Map<string, string>(), served: '' };
const mockDisk = disk;
const mockMd5 = (text: string) => createHash('md5').update(text).digest('hex');
jest.mock('~/core/device/cachedFiles', () => ({
  cachedFile: (folder: string, name: string) => `${folder}/${name}`,
  downloadFile: async (_url: string, uri: string, { onProgress }: { onProgress: (part: number) => void }) => {
    onProgress(0.42);
    await new Promise(resolve => setTimeout(resolve, 1000));
    mockDisk.files.set(uri, mockDisk.served);
  },
  md5OfFile: async (uri: string) => (mockDisk.files.has(uri) ? mockMd5(mockDisk.files.get(uri)!) : undefined),
  deleteFile: async (uri: string) => void mockDisk.files.delete(uri),
}));

const file = (FileVersion: number, more?: object) => ({ FileId: FileVersion, FileName: `app-${FileVersion}.apk`, FileVersion, ...more });

/** What the server lists, or the refusal that it answers with; nothing for no answer. */
let reply: Response | undefined;
const offer = (content?: object[] | string, ReplyCode = '0000') => {
  const body = typeof content === 'string' ? content : JSON.stringify(content);
  reply = content === undefined ? undefined : new Response(body, { headers: { ReplyCode } });
};

const shown: string[] = [];
let answer = '';
beforeAll(() => {
  const backEnd = globalThis.fetch;
  globalThis.fetch = async (url, init) => {
    if (new Headers(init?.headers).get('ServiceName') !== 'Inner_QueryAppFiles') return backEnd(url, init);
    if (!reply) throw new TypeError('Network request failed');
    return reply.clone();
  };
  for (const type of ['info', 'error'] as const) jest.spyOn(Messager, type).mockImplementation(text => shown.push(String(text)) as never);
  jest.spyOn(Alert, 'alert').mockImplementation((title, _, buttons) => {
    shown.push(title);
    buttons!.find(({ text }) => text === answer)?.onPress?.();
  });
});

beforeEach(async () => {
  await draw({ index: () => null });
  upgradeStore.setState({ versionQuery: undefined, download: undefined, lastSuccessfulDownload: undefined });
  disk.files.clear();
  disk.served = 'package';
  jest.mocked(openInstaller).mockClear();
});

/** What a check shows, with this answer to its question. */
async function check(press = '取消', options?: { silent: boolean }) {
  shown.length = 0;
  answer = press;
  await settle(() => void promptUpgrade(options), 2000);
  return [...shown];
}

it.each<[string, Parameters<typeof offer>, string[], string[]]>([
  ['the newest of several', [[file(105), file(107), file(106)]], ['发现新版本'], ['发现新版本']],
  ['no version that is installed already', [[file(106)]], ['当前已是最新版本'], []],
  ['no version when there is no package', ['没有安装包', '2001'], ['当前已是最新版本'], []],
  ['the reason why it could not look', ['系统维护中', '9999'], ['检查更新失败: 系统维护中'], []],
  ['a network that is gone', [], ['检查更新失败: 网络异常'], []],
])('a check tells of %s', async (_, answered, spoken, silent) => {
  offer(...answered);
  expect(await check()).toEqual(spoken);
  expect(await check('取消', { silent: true })).toEqual(silent);
});

test('a sound package is installed, and offered again until it is', async () => {
  offer([file(107, { FileMd5: mockMd5('package').toUpperCase(), FileName: '../../etc/app.apk' })]);
  expect(await check('下载')).toEqual(['发现新版本', '开始下载']);
  expect(openInstaller).toHaveBeenCalledWith('upgrades/app.apk');
  expect(await check('安装')).toEqual(['下载完成']);
  expect(openInstaller).toHaveBeenCalledTimes(2);
});

test('a damaged package goes no further, and can be downloaded anew', async () => {
  offer([file(107, { FileMd5: mockMd5('package') })]);
  disk.served = 'packa';
  expect(await check('下载')).toEqual(['发现新版本', '开始下载', '下载失败: MD5 mismatch']);
  expect(disk.files.size).toBe(0);
  disk.served = 'package';
  expect(await check('下载')).toEqual(['发现新版本', '开始下载']);
  expect(openInstaller).toHaveBeenCalledTimes(1);
});

test('a second press during a download tells how far it is', async () => {
  offer([file(107)]);
  answer = '下载';
  await settle(() => void promptUpgrade(), 500);
  expect(await check()).toEqual(['正在下载 42%']);
  expect(openInstaller).toHaveBeenCalledTimes(1);
});

it.each<[string, () => void]>([
  ['gone', () => disk.files.clear()],
  ['damaged', () => disk.files.set('upgrades/app-107.apk', 'pack')],
])('a remembered package that is %s is forgotten, and offered anew', async (_, spoil) => {
  offer([file(107)]);
  await check('下载');
  spoil();
  expect(await check()).toEqual(['发现新版本']);
  expect(upgradeStore.getState().lastSuccessfulDownload).toBeUndefined();
});
