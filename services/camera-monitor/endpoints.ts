/*
 * Defines the calls behind the camera list and the streams of recorders and Ezviz cameras. A
 * recorder takes one call for its stream and repeated ones to keep it live; Ezviz takes a token
 * first and then an address asked for with it. The stream calls check their replies against
 * schemas and end in fail, with a message of their own, when a reply doesn't fit.
 */
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { multipart } from '~/core/api/multipart';
import { Label, listOf, LooseText } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { CAMERA_TOKEN_URL, EZVIZ_LIVE_URL, fail } from '~/core/camera/platforms';
import { REMOTE_CAMERA_BASE_URL, WEB_BASE_URL } from '~/core/config/config';

const LegacyCameraItem = z.object({ name: Label, type: Label, nvr: Label, channel: Label, url: Label, username: Label, password: Label });
export type LegacyCameraItem = z.infer<typeof LegacyCameraItem>;

const CameraGroup = z.object({ orgName: Label, cameraList: listOf(LegacyCameraItem) });
export type CameraGroup = z.infer<typeof CameraGroup>;

export const getCameraGroups = endpoint<{ buro: string; sub: string }, CameraGroup[]>({
  name: 'cameraGroups',
  via: 'web',
  method: 'get',
  path: `${WEB_BASE_URL}/web/easycamera/getCameraForAppExt.htm`,
  take: plain(listOf(CameraGroup)),
});

const RecorderReply = z.object({ ErrorNum: z.literal(200), ErrorMsg: LooseText });
const RecorderStream = z.object({ token: Label, rtmpUrl: z.string() });

export const playRecorder = endpoint({
  name: 'playRecorder',
  via: 'web',
  method: 'get',
  path: `${REMOTE_CAMERA_BASE_URL}/play`,
  send: ({ nvr, channel }: LegacyCameraItem) => ({ query: { device: nvr, channel, defLevel: 1, streamq: 0 } }),
  // Three things can throw here: an ErrorNum other than the number 200, an ErrorMsg that is not
  // JSON, and JSON that lacks a string rtmpUrl. The one catch gives them all the same message.
  take(reply) {
    try {
      // With a yes, the "error message" is a JSON text that describes the stream.
      return RecorderStream.parse(JSON.parse(RecorderReply.parse(reply).ErrorMsg ?? ''));
    } catch {
      return fail('获取NVR直播地址失败');
    }
  },
});

export const keepRecorderLive = endpoint({
  name: 'keepRecorderLive',
  via: 'web',
  method: 'get',
  // The server wants its token back letter for letter.
  path: (token: string) => `${REMOTE_CAMERA_BASE_URL}/live?from=app&token=${token}`,
  send: () => ({}),
  // Gives true or fails, so a refusal that arrives as an ordinary reply still counts as a failed
  // attempt of the heartbeat.
  take: reply => RecorderReply.safeParse(reply).success || fail('NVR live 心跳请求失败'),
});

const TokenReply = z.object({ code: z.literal('1'), token: z.string() });

export const getEzvizToken = endpoint({
  name: 'ezvizToken',
  via: 'web',
  path: CAMERA_TOKEN_URL,
  send: (fields: { buro: string; nvr: string }) => ({ body: multipart(fields) }),
  take: reply => TokenReply.safeParse(reply).data?.token ?? fail('获取萤石AccessToken失败'),
});

/**
 * The catch turns missing or malformed data into an empty object, so the parse fails on the code
 * alone. That keeps the two messages below apart: a wrong code means the request failed, a right
 * code without a url means there is no address.
 */
const AddressReply = z.object({ code: z.literal('200'), data: z.object({ url: LooseText }).catch({}) });

export const getEzvizAddress = endpoint({
  name: 'ezvizAddress',
  via: 'web',
  path: EZVIZ_LIVE_URL,
  send: (fields: { accessToken: string; deviceSerial: string; channelNo: string }) => ({
    body: multipart({ ...fields, expireTime: '1800', protocol: '2' }),
  }),
  take: reply => (AddressReply.safeParse(reply).data ?? fail('获取萤石直播地址失败')).data.url || fail('未能获取直播地址'),
});
