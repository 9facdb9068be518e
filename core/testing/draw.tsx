// For tests of screens: the local back end answers within the process, so that fake timers do.
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, renderRouter } from 'expo-router/testing-library';
import type { ComponentProps, ReactNode } from 'react';
import { Provider } from 'react-redux';

import { createApp } from '~/backend/app';
import { resetDemoData } from '~/backend/world/demoTable';
import { findUser } from '~/backend/world/organisations';
import { signIn } from '~/backend/world/signIns';
import { touched } from '~/core/device/returns';
import { AuthActions, type AuthUser } from '~/core/login/auth';
import { setLoginToken } from '~/core/login/loginToken';
import { queryClient, QueryProvider } from '~/core/query/queryClient';
import { SessionProvider } from '~/core/session/Session';
import { querySessionData } from '~/core/session/sessionQuery';
import type { AppStore, ReduxModule } from '~/core/store/AppStore';
import { configStore } from '~/core/store/configStore';
import { delay } from '~/core/tools/basics';

import { coreModules } from './coreModules';

const app = createApp();
const demo = findUser('demo')!;
const { token, session } = signIn(demo);

/** What was sent, each call as its path and body; a call that holds one of the other texts gets no reply, or a late one. */
export const calls = { sent: [] as string[], lost: [] as string[], slow: [] as string[] };

export const settle = (run?: () => unknown, time = 100) =>
  act(async () => {
    run?.();
    await jest.advanceTimersByTimeAsync(time);
  });

interface Options {
  /** Calls that get no reply from the start. */
  lost?: string[];
  /** Slices that the screens need beside those of `core`. */
  modules?: readonly ReduxModule[];
}

/** Draws these screens for the demo user, inside what the app puts around every screen, and gives their store. */
export async function draw(routes: Parameters<typeof renderRouter>[0], { lost = [], modules = [] }: Options = {}): Promise<AppStore> {
  Object.assign(calls, { sent: [], lost, slow: [] });
  setLoginToken(token);
  // A test may have set another session, or none.
  queryClient.setQueryData(querySessionData.queryKey, known =>
    known === undefined ? { ...demo, expiration: Date.now() + 3_600_000 } : known,
  );
  const store = configStore([...coreModules, ...modules]);
  const user = { ...demo, subBuroNo: '1000' } as unknown as AuthUser;
  store.dispatch(AuthActions.loggedIn({ loginToken: token, user, appInfo: [{ AppCode: '/held', AppName: '', Remark: '' }] }));
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryProvider>
      <SessionProvider>
        <Provider store={store as ComponentProps<typeof Provider>['store']}>{children}</Provider>
      </SessionProvider>
    </QueryProvider>
  );
  renderRouter(routes, { initialUrl: '/', wrapper });
  await settle();
  return store;
}

/** A form reads as the service that it names, and its fields. */
function bodyText({ body, headers }: RequestInit = {}) {
  if (!(body instanceof FormData)) return String(body);
  const fields: string[] = [];
  body.forEach((value, name) => fields.push(`${name}=${String(value)}`));
  return `${new Headers(headers).get('ServiceName') ?? ''} ${fields.join('&')}`;
}

const network = fetch;
beforeAll(() => {
  globalThis.fetch = async (url, init) => {
    const path = String(url).replace(/^http:\/\/localhost(?=\/)/, '');
    const line = `${path} ${bodyText(init)}`;
    const is = (parts: string[]) => parts.some(part => line.includes(part));
    if (is(calls.lost)) throw new TypeError('Network request failed');
    calls.sent.push(line);
    if (is(calls.slow)) await delay(1000);
    const headers = new Headers(init?.headers);
    headers.set('cookie', `SESSION=${session}`);
    return app.request(path, { ...init, headers });
  };
});
beforeEach(async () => {
  // Else what the test itself asks before it draws could wait for a reply that an earlier one has made late.
  Object.assign(calls, { sent: [], lost: [], slow: [] });
  resetDemoData();
  // An earlier test may have ended with a reading after a pause, of whose failures nobody is told.
  touched();
  // What an earlier test has typed and left must not be offered to this one.
  await AsyncStorage.clear();
});
afterEach(() => queryClient.clear());
afterAll(() => {
  globalThis.fetch = network;
});
