import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { type ReactNode, useEffect, useState } from 'react';
import { Dimensions, PixelRatio } from 'react-native';

import { call } from '~/core/api/call';
import { APP_NAME } from '~/core/config/config';
import { useAppState } from '~/core/device/appState';
import { appVersion } from '~/core/device/installedApp';
import { brand, modelName, platformApiLevel } from '~/core/device/model';
import { AuthSelector } from '~/core/login/auth';
import { getLoginToken } from '~/core/login/loginToken';
import type { AppStore } from '~/core/store/AppStore';
import { useAppStore } from '~/core/store/hooks';

import { type Client, createRecorder } from './createRecorder';
import { createVisits, type RouteRecord } from './createVisits';
import { saveBehaviors } from './endpoints';
import { type Stat, StatContext } from './useStat';

function describeClient(): Client {
  const { width, height } = Dimensions.get('window');
  const pixels = (length: number) => Math.round(length * PixelRatio.get());
  return {
    clientOs: `android ${platformApiLevel ?? ''}`.trim(),
    clientType: `${brand ?? ''}${modelName ? `(${modelName})` : ''} ${[APP_NAME, appVersion].filter(Boolean).join('/')}`,
    clientScreenResolution: `${pixels(height)} x ${pixels(width)}`,
  };
}

/** A token would let whoever reads the records act as the user. */
const hashOf = (token: string) => bytesToHex(sha256(utf8ToBytes(token)));

// The registry with all its pictures: not before the first legacy screen.
const table = () => require('./routeRecords') as typeof import('./routeRecords');

function createStat({ getState }: AppStore): Stat {
  const recorder = createRecorder({
    client: describeClient(),
    getUser() {
      const userNo = AuthSelector.user(getState())?.userNo;
      const token = getLoginToken();
      return userNo && token ? { sessionId: hashOf(token), userNo } : undefined;
    },
    save: (records, signal) => call(saveBehaviors, records, { signal }),
  });
  const follow = createVisits(recorder.record, route => table().recordOfRoute(route));
  let hinted: RouteRecord | undefined;
  let expiry: ReturnType<typeof setTimeout>;

  return {
    ...recorder,
    hintTargetModule(module) {
      clearTimeout(expiry);
      hinted = table().recordOfModule(module);
      expiry = setTimeout(() => queueMicrotask(() => (hinted = undefined)));
    },
    onNavigationStateChange: state => follow(state, hinted),
  };
}

export function StatProvider({ children }: { children: ReactNode }) {
  const store = useAppStore();
  const [stat] = useState(() => createStat(store));
  useAppState(activity => activity === 'background' && stat.flush());
  useEffect(() => stat.flush, [stat]);
  return <StatContext value={stat}>{children}</StatContext>;
}
