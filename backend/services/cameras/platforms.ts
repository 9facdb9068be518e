/*
 * Answers, in the reply shape of each camera platform, the calls that lead a client to a live
 * picture. A camera's token is computed from its id and not stored, so under one key it stays the
 * same from call to call and is checked by computing it again. Handlers look a camera up and give
 * out its token or a stream address that carries it, and the /streams route takes that token back
 * before it sends a clip. The table of calls pairs each handler with its own wording of a refusal,
 * and the registration at the end turns the table into routes.
 */
import type { Context, Hono } from 'hono';
import { html } from 'hono/html';
import { createHmac } from 'node:crypto';
import { statSync } from 'node:fs';
import { extname, join } from 'node:path';

import { answer, refuse, type Call, type Manner } from '../../answer';
import { sendFile } from '../../sendFile';
import { commandAccount, findCamera, type Camera, type Platform } from '../../world/cameras';
import { signInPrivateKey } from '../../world/keys';

const CLIPS = join(__dirname, '..', '..', 'pictures', 'cameras');
/**
 * The keys match the extensions that the /streams route lets through. One added there needs a type
 * here too, because the lookup asserts that it finds one.
 */
const types: Record<string, string> = { '.mp4': 'video/mp4', '.m3u8': 'application/vnd.apple.mpegurl', '.m2ts': 'video/mp2t' };

/** A token opens one camera. */
const tokenOf = ({ id }: Camera) => createHmac('sha256', signInPrivateKey).update(`camera ${id}`).digest('hex').slice(0, 32);
/**
 * A token can't be turned back into an id, so the cameras' tokens are computed until one matches.
 * A missing or wrong token matches none.
 */
const cameraOfToken = (token: unknown) => findCamera(camera => tokenOf(camera) === token);

const originOf = (c: Context) => new URL(c.req.url).origin;
const streamOf = (c: Context, camera: Camera) => `${originOf(c)}/streams/${tokenOf(camera)}/${camera.clip}`;

const numbered = (nvr: string, ...platforms: Platform[]) =>
  findCamera(camera => camera.nvr === nvr && platforms.includes(camera.type)) ?? refuse('设备不存在');

/**
 * The token has to be that of the very camera found by its number: one obtained for another camera
 * is refused, and so is a number that belongs to a different platform.
 */
function openedStream({ c, text }: Call, numberField: string, platform: Platform) {
  const camera = numbered(text(numberField), platform);
  return tokenOf(camera) === text('accessToken') ? streamOf(c, camera) : refuse('accessToken 无效或已过期');
}

/**
 * A wrong account is refused here, but an unknown device comes back empty, since the callers
 * differ: player refuses it, while onlineState replies with an empty list.
 */
function commandedCamera({ args }: Call) {
  if (args.account !== commandAccount.user || args.password !== commandAccount.pass) refuse('账号或密码错误');
  return findCamera(({ type, nvr }) => type === 'KSHZHPT' && nvr === args.devIdno);
}

const playerPage = (content: ReturnType<typeof html> | string) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>可视化指挥平台</title>
      <body style="display: grid; place-items: center; height: 100vh; margin: 0; overflow: hidden; background: black; color: white">
        ${content}
      </body>
    </html>`;

function player(call: Call) {
  const camera = commandedCamera(call) ?? refuse('设备不存在');
  if (camera.isOffline) refuse('设备不在线');
  const src = streamOf(call.c, camera);
  return call.c.html(playerPage(html`<video src="${src}" autoplay muted loop playsinline style="width: 100%; max-height: 100vh"></video>`));
}

/**
 * ErrorMsg holds JSON as a string inside the JSON reply, so a client has to parse twice.
 */
function recorderPlay({ c, text }: Call) {
  const camera = numbered(text('device'), 'DCU');
  // The recorder names its FLV stream; the HLS list lies beside it.
  return { ErrorNum: 200, ErrorMsg: JSON.stringify({ token: tokenOf(camera), rtmpUrl: streamOf(c, camera).replace('.m3u8', '.flv') }) };
}

function commandPlatform({ c, text }: Call) {
  if (!findCamera(({ id, type }) => id === text('camera') && type === text('platform'))) refuse('设备不存在');
  return { code: '1', url: originOf(c), ...commandAccount };
}

function onlineState(call: Call) {
  const camera = commandedCamera(call);
  return { result: 0, onlines: camera ? [{ did: camera.nvr, online: camera.isOffline ? 0 : 1 }] : [] };
}

const alive = (token: unknown, reply: object) => (cameraOfToken(token) ? reply : refuse('token 无效'));

/** Each platform says yes and no in its own way. */
// prettier-ignore
const calls: [method: string, path: string, reply: (call: Call) => unknown, refusal: (message: string) => object][] = [
  ['POST', '/web/easycamera/getToken.htm', ({ text }) => ({ code: '1', message: '成功', token: tokenOf(numbered(text('nvr'), 'YS', 'LC')) }), message => ({ code: '0', message, token: '' })],
  ['POST', '/api/lapp/v2/live/address/get', call => ({ code: '200', msg: '操作成功', data: { url: openedStream(call, 'deviceSerial', 'YS') } }), msg => ({ code: '10002', msg })],
  ['POST', '/web/cameraToken/getLiveAddress.htm', call => ({ code: '0', hls: openedStream(call, 'deviceSerial', 'LC'), hlsHd: '' }), msg => ({ code: '1', msg })],
  ['POST', '/web/ZNLink/token.htm', ({ text }) => ({ code: '1', token: tokenOf(numbered(text('nvr'), 'ZNLink')) }), () => ({ code: '0' })],
  ['POST', '/web/ZNLink/getLiveAddress.htm', call => ({ code: '1', url: openedStream(call, 'nvr', 'ZNLink') }), msg => ({ code: '0', msg })],
  ['POST', '/web/ZNLink/login.htm', ({ args }) => alive(args.accessToken, { code: '1' }), msg => ({ code: '0', msg })],
  ['POST', '/api/v1/media/by-name/preview', ({ c, text }) => ({ code: 0, data: { playUrl: streamOf(c, numbered(text('name'), 'Korvane')) } }), message => ({ code: 1, message })],
  ['GET', '/play', recorderPlay, ErrorMsg => ({ ErrorNum: 404, ErrorMsg })],
  ['GET', '/live', ({ args }) => alive(args.token, { ErrorNum: 200 }), ErrorMsg => ({ ErrorNum: 401, ErrorMsg })],
  ['POST', '/web/cameraToken/getPlatformUrl.htm', commandPlatform, () => ({ code: '0' })],
  ['POST', '/StandardApiAction_getDeviceOlStatus.action', onlineState, () => ({ result: 2 })],
];

/** None of the platforms knows the app's users. */
const mannerOf = (refusal: (c: Context, message: string) => Response): Manner => ({
  user: () => refuse('用户未登录'),
  reply: (c, result) => c.json(result),
  refuse: (c, { message }) => refusal(c, message),
});

export default (app: Hono) => {
  for (const [method, path, reply, refusal] of calls) {
    // No status is passed, so a refusal goes out as 200 and is told by the platform's own code
    // field.
    const manner = mannerOf((c, message) => c.json(refusal(message)));
    app.on(method, path, c => answer(c, manner, reply, { open: true }));
  }
  const pages = mannerOf((c, message) => c.html(String(playerPage(message)), 403));
  app.get('/808gps/open/player/video.html', c => answer(c, pages, player, { open: true }));

  // The pattern admits lower-case letters, at most one digit and one of three extensions:
  // gate2.m3u8 fits, gate12.m3u8 and names with a slash don't. A relative address in an HLS list
  // resolves under the same token, so its segments come through here as well.
  app.get('/streams/:token/:name{[a-z]+\\d?\\.(?:mp4|m3u8|m2ts)}', c => {
    const file = join(CLIPS, c.req.param('name'));
    // An unknown token ends before the disk is touched. A missing file gives undefined and an
    // empty one 0, and both end in the 404.
    const size = cameraOfToken(c.req.param('token')) && statSync(file, { throwIfNoEntry: false })?.size;
    return size ? sendFile(c, { file, size, type: types[extname(file)]! }) : c.notFound();
  });
};
