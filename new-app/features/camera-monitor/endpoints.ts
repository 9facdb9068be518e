/*
 * Describes the requests behind the camera page: the camera and scene lists, and the calls to the
 * video platforms that lead to a playable address. Each description checks the shape of the reply
 * and turns it into a plain value or a failure whose text can be shown. The platform calls build
 * on one helper, since they differ in arguments, reply fields and success code. Most of them need
 * a token from an earlier call, and that order is kept by the queries that use them, not here.
 */
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { ifNothingFound } from '~/core/api/ifNothingFound';
import { AsText, Label, listOf, OptionalText } from '~/core/api/replyParts';
import { list, plain } from '~/core/api/takes';
import { CAMERA_TOKEN_URL, EZVIZ_LIVE_URL, fail } from '~/core/camera/platforms';
import { WEB_BASE_URL } from '~/core/config/config';

/**
 * Inside a scene a camera is read without its organisation; rowsOfScene fills that in from the
 * scene's orgNo and name.
 */
const SceneCamera = z.object({ id: AsText, name: Label, type: Label, nvr: OptionalText, channel: AsText.nullable() });

const CameraRecord = SceneCamera.extend({ subburo: Label, subburoName: OptionalText });
export type CameraRecord = z.infer<typeof CameraRecord>;

const CameraScene = z.object({ uuid: AsText, name: Label, orgNo: Label, type: Label, cameraList: listOf(SceneCamera) });
export type CameraScene = z.infer<typeof CameraScene>;

const CAMERAS = 'energyplanmanagement-microservice-business/pdmanagement/cameras';

/**
 * The service answers an empty result with an error code. It is recovered here as an empty list,
 * so the page says that there are no cameras instead of showing a failure.
 */
export const getCameras = endpoint<void, CameraRecord[]>({
  name: ['camera-monitor', 'cameras'],
  via: 'micro',
  path: `${CAMERAS}/getCameraListBySubburos`,
  take: list(CameraRecord),
  recover: ifNothingFound([]),
});

export const getScenes = endpoint<void, CameraScene[]>({
  name: ['camera-monitor', 'scenes'],
  via: 'micro',
  path: `${CAMERAS}/getSceneAndCameraList`,
  take: list(CameraScene),
});

/** A POST with its arguments in the query. The reply must fit `shape` before `take` looks at its code. */
const platformCall = <Query extends object, Shape extends z.ZodRawShape, Payload>(
  path: string,
  query: (query: Query) => object,
  shape: Shape,
  take: (reply: z.infer<z.ZodObject<Shape, z.core.$loose>>) => Payload,
) =>
  endpoint({
    name: path,
    via: 'web',
    path,
    send: (args: Query) => ({ query: query(args) }),
    // The object is loose, so fields outside the shape survive the check. This lets a call demand
    // data or url only after the code has reported success; a refusal without them still shows its
    // own message.
    take: reply => take(plain(z.looseObject(shape))(reply)),
  });

const WithUrl = z.object({ url: z.string() });

type Device = Pick<CameraRecord, 'nvr' | 'channel'>;
/**
 * Callers hand over a whole camera record; only these two fields go into the query.
 */
const deviceQuery = ({ nvr, channel }: Device) => ({ nvr, channel });

/**
 * The token is part of the shape, so it must be present even in a refusal. With an empty token the
 * platform's message is shown, while a reply without the field fails as mismatched data.
 */
export const getToken = platformCall(
  CAMERA_TOKEN_URL,
  deviceQuery,
  { code: z.string(), message: z.string(), token: z.string() },
  ({ code, message, token }) => (code === '1' ? token : fail(message)),
);

/**
 * Success is '200' here, unlike the '1' and '0' of the other platforms. The address lies one level
 * down, in data.
 */
export const getYSLiveAddress = platformCall(
  EZVIZ_LIVE_URL,
  (query: { accessToken: string; deviceSerial: string; channelNo?: number }) => ({ protocol: 2, ...query }),
  { code: z.string(), msg: z.string() },
  ({ code, msg, data }) => (code === '200' ? plain(WithUrl)(data) : fail(msg)),
);

/**
 * Empty addresses become null, so that the caller's ?? can fall back: an hlsHd of '' with a filled
 * hls yields hls. If both are empty the call still succeeds, and the player says that there is no
 * stream.
 */
export const getLiveAddress = platformCall(
  `${WEB_BASE_URL}/web/cameraToken/getLiveAddress.htm`,
  (query: { accessToken: string; deviceSerial: string; channel: string | null }) => query,
  { code: z.string(), msg: OptionalText, hls: OptionalText, hlsHd: OptionalText },
  ({ code, msg, hls, hlsHd }) => (code === '0' ? { hls: hls || null, hlsHd: hlsHd || null } : fail(msg || '获取直播地址失败')),
);

/**
 * A success code with an empty or missing token fails as well, because && then yields a falsy
 * value and || goes on to fail.
 */
export const getZNLinkToken = platformCall(
  `${WEB_BASE_URL}/web/ZNLink/token.htm`,
  deviceQuery,
  { code: z.string(), token: OptionalText },
  ({ code, token }) => (code === '1' && token) || fail('请求失败'),
);

export const getZNLinkAddress = platformCall(
  `${WEB_BASE_URL}/web/ZNLink/getLiveAddress.htm`,
  ({ accessToken, ...device }: Device & { accessToken: string }) => ({ accessToken, ...deviceQuery(device) }),
  { code: z.string(), msg: OptionalText },
  reply => (reply.code === '1' ? plain(WithUrl)(reply).url : fail(reply.msg || '获取播放地址失败')),
);

/**
 * Any reply is accepted and its code is not looked at.
 */
export const keepZNLinkLive = endpoint({
  name: 'keepZNLinkLive',
  via: 'web',
  path: `${WEB_BASE_URL}/web/ZNLink/login.htm`,
  send: (accessToken: string) => ({ query: { accessToken } }),
  take: plain(z.unknown()),
});

export const getPlatformAccount = platformCall(
  `${WEB_BASE_URL}/web/cameraToken/getPlatformUrl.htm`,
  ({ id, type }: CameraRecord) => ({ camera: id, platform: type }),
  { code: z.string(), url: OptionalText, user: OptionalText, pass: OptionalText },
  ({ code, url, user, pass }) => {
    if (code !== '1') fail('请求错误');
    // Any other kind of address would run in the web view.
    return url && /^https?:\/\//i.test(url) && user && pass ? { url, user, pass } : fail('请检查可视化指挥平台账号是否维护');
  },
);

/**
 * The list may be null or absent, and so may the online figure of an entry.
 */
const OnlineState = z.object({ result: z.number(), onlines: z.array(z.object({ online: z.number().nullish() })).nullish() });

export type PlatformLogin = Record<'url' | 'account' | 'password' | 'devIdno', string>;

export const checkDeviceOnline = endpoint<PlatformLogin, true>({
  name: 'checkDeviceOnline',
  via: 'web',
  // The host comes from the account, so the address is built per call from the login's url.
  path: ({ url }) => `${url}/StandardApiAction_getDeviceOlStatus.action`,
  send: ({ account, password, devIdno }) => ({ query: { account, password, devIdno } }),
  take(reply) {
    const { result, onlines } = plain(OnlineState)(reply);
    if (result !== 0) fail('打开设备失败');
    // Only the first entry counts. With result 0, an empty list gives 设备不存在, an entry with online
    // 0 or null gives 设备不在线, and online 1 gives true. A result other than 0 has failed before.
    return (onlines?.[0] ?? fail('设备不存在')).online === 1 || fail('设备不在线');
  },
});
