// What both generations ask of the camera platforms in the same way.
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { LooseText } from '~/core/api/replyParts';
import { EZVIZ_URL, KORVANE_CAMERA_BASE_URL, WEB_BASE_URL } from '~/core/config/config';
import { CustomApiError } from '~/core/errors/errors';

export const CAMERA_TOKEN_URL = `${WEB_BASE_URL}/web/easycamera/getToken.htm`;
export const EZVIZ_LIVE_URL = `${EZVIZ_URL}/api/lapp/v2/live/address/get`;

export function fail(message: string): never {
  throw new CustomApiError(message);
}

const KorvaneReply = z
  .object({ code: z.unknown().optional(), message: LooseText, data: z.object({ playUrl: LooseText }).optional().catch(undefined) })
  .catch({});

export const getKorvaneLiveAddress = endpoint({
  name: 'korvaneLiveAddress',
  via: 'web',
  path: `${KORVANE_CAMERA_BASE_URL}/api/v1/media/by-name/preview`,
  send: (name: string) => ({ json: { name } }),
  take(reply) {
    const { code, message, data } = KorvaneReply.parse(reply);
    if (code !== 0) fail(message || '获取Korvane直播地址失败');
    return data?.playUrl || fail('未能获取播放地址');
  },
});

/** The player page of the visual command platform. The address holds a password: it goes into no message and no key. */
export const commandPlayerPage = (url: string, query: Record<'devIdno' | 'account' | 'password', string>) =>
  `${url}/808gps/open/player/video.html?${new URLSearchParams({ lang: 'zh', ...query })}`;
