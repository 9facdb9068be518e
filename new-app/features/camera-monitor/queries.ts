/*
 * Turns the camera endpoints into cached queries and chains the calls that each platform needs
 * before a camera can play. A table keyed by camera type yields a function that ends in a stream
 * address, with a token where a heartbeat has to keep the stream going. The visual command
 * platform is apart from that table: its account query feeds a second query, which checks that the
 * camera is online and then builds the page address. Missing camera data is raised inside the
 * query functions, so it reaches the player as a query error.
 */
import { queryOptions, skipToken } from '@tanstack/react-query';

import { call, queryOf } from '~/core/api/call';
import { commandPlayerPage, fail, getKorvaneLiveAddress } from '~/core/camera/platforms';
import type { Heartbeat } from '~/core/camera/useHeartbeat';
import { UserAccessibleError } from '~/core/errors/userAccessible';
import { queryClient } from '~/core/query/queryClient';
import { selectMapper } from '~/core/tools/basics';

import {
  checkDeviceOnline,
  getCameras,
  getLiveAddress,
  getPlatformAccount,
  getScenes,
  getToken,
  getYSLiveAddress,
  getZNLinkAddress,
  getZNLinkToken,
  keepZNLinkLive,
  type CameraRecord,
  type PlatformLogin,
} from './endpoints';

export const queryCameras = queryOf(getCameras);
export const queryScenes = queryOf(getScenes);

/**
 * The whole camera is the key, so cameras do not share a token, and an edited record asks for a
 * new one.
 */
const queryCameraToken = (camera: CameraRecord) =>
  queryOptions({
    queryKey: ['camera', 'token', camera],
    queryFn: ({ signal }) => (camera.nvr ? call(getToken, camera, { signal }) : fail('camera deviceSerial not provide')),
  });

/**
 * Throws before any request is sent, with a text meant for the user. Null and an empty text are
 * both refused.
 */
function nvrOf({ nvr }: CameraRecord) {
  if (!nvr) throw new UserAccessibleError('设备信息不完整');
  return nvr;
}

/** With a token, the stream wants a heartbeat. */
interface Stream {
  /**
   * Null means that the platform answered but has no stream; this is not an error.
   */
  url: string | null;
  token?: string;
}

/**
 * The nvr comes as an argument of its own because it has already been checked, while in the record
 * it may still be null.
 */
type Open = (camera: CameraRecord, nvr: string, options: { signal: AbortSignal }) => Promise<Stream>;

/** By the camera's type: how its stream is found. */
const platforms: Record<string, Open> = {
  async YS(camera, deviceSerial, options) {
    // Takes the cached token if there is one and requests it only otherwise, so a stream that is
    // opened again can do without the token call.
    const accessToken = await queryClient.ensureQueryData(queryCameraToken(camera));
    // The platform wants a number: '02' becomes 2. A null channel is parsed as an empty text,
    // gives NaN and is sent as undefined, which leaves the channel out.
    const channel = parseInt(camera.channel ?? '', 10);
    return call(getYSLiveAddress, { accessToken, deviceSerial, channelNo: Number.isNaN(channel) ? undefined : channel }, options);
  },
  async LC(camera, deviceSerial, options) {
    const accessToken = await queryClient.ensureQueryData(queryCameraToken(camera));
    const { hls, hlsHd } = await call(getLiveAddress, { accessToken, deviceSerial, channel: camera.channel }, options);
    // The high definition address is preferred. The endpoint has turned empty addresses into null,
    // so ?? is enough to fall back.
    return { url: hlsHd ?? hls };
  },
  async ZNLink(camera, _, options) {
    // Fetched anew for each opening, not through the cache. The address call needs it, and it is
    // returned along with the address because the heartbeat must name the same token.
    const token = await call(getZNLinkToken, camera, options);
    return { url: await call(getZNLinkAddress, { ...camera, accessToken: token }, options), token };
  },
  Korvane: async (_, name, options) => ({ url: await call(getKorvaneLiveAddress, name, options) }),
};

/** Nothing for a camera whose platform gives no stream. */
export function queryStream(camera: CameraRecord) {
  // Undefined for a type without an entry, such as DCU; the player then shows its note and makes
  // no query.
  const open = selectMapper(platforms, camera.type);
  return (
    open &&
    queryOptions({
      queryKey: ['camera', camera.type.toLowerCase(), camera],
      // The check of the nvr runs within the query function. Done earlier, it would throw while
      // the player renders instead of becoming the query's error.
      queryFn: ({ signal }) => open(camera, nvrOf(camera), { signal }),
    })
  );
}

/**
 * The token is part of the key, so a stream opened with a new token gets a heartbeat of its own.
 */
export const znLinkHeartbeat = (token: string): Heartbeat => ({
  key: ['camera', 'znlink', 'heartbeat', token],
  beat: signal => call(keepZNLinkLive, token, { signal }),
});

export const queryPlatformAccount = (camera: CameraRecord) =>
  queryOptions({
    queryKey: ['camera', 'kshpt', camera],
    async queryFn({ signal }) {
      // Checked first, so a camera without a device number fails before the account is requested.
      const devIdno = nvrOf(camera);
      const { url, user, pass } = await call(getPlatformAccount, camera, { signal });
      return { url, account: user, password: pass, devIdno };
    },
  });

/** The address of the camera's player page, once it is known to be online. Many cameras share an account, so that is no key. */
export const queryPlayerPage = (camera: CameraRecord, login: PlatformLogin | undefined) =>
  queryOptions({
    queryKey: ['camera', 'kshpt', 'status', camera],
    queryFn: login
      ? async ({ signal }) => {
          // The result is not used: an offline or unknown device makes the call throw, and no
          // address is built.
          await call(checkDeviceOnline, login, { signal });
          const { url, ...query } = login;
          return commandPlayerPage(url, query);
        }
      : skipToken,
  });
