/*
 * Finds the playable address of a camera and, for a recorder, the heartbeat that goes with it. The
 * thunk picks one of three ways by type and number; only the Ezviz way reads the store, because
 * its token is asked for with the user's suborganisation.
 */
import { call } from '~/core/api/call';
import { fail, getKorvaneLiveAddress } from '~/core/camera/platforms';
import type { Heartbeat } from '~/core/camera/useHeartbeat';
import { AuthSelector } from '~/core/login/auth';
import type { AppDispatch, RootState } from '~/core/store/AppStore';

import { getEzvizAddress, getEzvizToken, keepRecorderLive, playRecorder, type LegacyCameraItem } from './endpoints';

interface LiveStreamMeta {
  uri: string;
  heartbeat?: Heartbeat;
}

async function recorderStream(item: LegacyCameraItem): Promise<LiveStreamMeta> {
  const { token, rtmpUrl } = await call(playRecorder, item);
  // Only the first .flv is replaced, so live.flv?a=1 becomes live.m3u8?a=1. The token is part of
  // the key, which gives each stream its own heartbeat.
  return {
    uri: rtmpUrl.replace('.flv', '.m3u8'),
    heartbeat: { key: ['camera', 'nvr', 'heartbeat', token], beat: signal => call(keepRecorderLive, token, { signal }), attempts: 3 },
  };
}

async function ezvizStream({ nvr, channel }: LegacyCameraItem, state: RootState): Promise<LiveStreamMeta> {
  const user = (AuthSelector.isLogged(state) && AuthSelector.user(state)) || fail('用户未登录');
  const accessToken = await call(getEzvizToken, { buro: user.subBuroNo, nvr });
  // An empty channel falls back to '1'.
  return { uri: await call(getEzvizAddress, { accessToken, deviceSerial: nvr, channelNo: channel || '1' }) };
}

/** A recorder is known by its number, whatever the type says. */
export const getLiveStreamMeta =
  (item: LegacyCameraItem) =>
  async (_: AppDispatch, getState: () => RootState): Promise<LiveStreamMeta> => {
    // Korvane is tested before the number; among the other types, even a YS camera counts as a
    // recorder if its nvr starts with NVR-.
    if (item.type === 'Korvane') return { uri: await call(getKorvaneLiveAddress, item.nvr) };
    return item.nvr.startsWith('NVR-') ? recorderStream(item) : ezvizStream(item, getState());
  };
