// For tests of screens that need people: the local back end answers within the process, so that fake timers do.
import { act, renderRouter } from 'expo-router/testing-library';
import type { ComponentProps, ReactNode } from 'react';
import { Provider } from 'react-redux';

import { createApp } from '~/backend/app';
import { findUser } from '~/backend/world/organisations';
import { signIn } from '~/backend/world/signIns';
import { AuthActions, authReducer, type AuthUser } from '~/core/session/auth';
import { setLoginToken } from '~/core/session/loginToken';
import type { AppStore, ReduxModule } from '~/core/store/AppStore';
import { async2 } from '~/core/store/asyncThunk';
import { asyncReducer } from '~/core/store/asyncTracking';
import { delay } from '~/core/store/basics';
import { configStore } from '~/core/store/configStore';

import { orgActiveModule } from './activeOrg';
import { organizationModule } from './organizationSlice';
import { userInfoModule } from './userInfo';

const app = createApp();
const { token, session } = signIn(findUser('demo')!);

/** What was sent, each call as its path and body; a call that holds one of the other texts gets no reply, or a late one. */
export const calls = { sent: [] as string[], lost: [] as string[], slow: [] as string[] };

export const settle = (run?: () => unknown, time = 100) =>
  act(async () => {
    run?.();
    await jest.advanceTimersByTimeAsync(time);
  });

/** Draws these screens for the demo user, and gives their store, which may have more slices. */
export async function draw(routes: Parameters<typeof renderRouter>[0], lost: string[] = [], more: ReduxModule[] = []): Promise<AppStore> {
  Object.assign(calls, { sent: [], lost, slow: [] });
  setLoginToken(token);
  const store = configStore([
    { namespace: 'auth', reducer: authReducer },
    { namespace: 'async', reducer: asyncReducer },
    { namespace: 'async2', reducer: async2 },
    organizationModule,
    orgActiveModule,
    userInfoModule,
    ...more,
  ]);
  const user = { ...findUser('demo')!, subBuroNo: '1000' } as unknown as AuthUser;
  store.dispatch(AuthActions.loggedIn({ loginToken: token, user, appInfo: [{ AppCode: '/held', AppName: '', Remark: '' }] }));
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store as ComponentProps<typeof Provider>['store']}>{children}</Provider>;
  renderRouter(routes, { initialUrl: '/', wrapper });
  await settle();
  return store;
}

const network = fetch;
beforeAll(() => {
  globalThis.fetch = async (url, init) => {
    const path = String(url).replace(/^http:\/\/localhost(?=\/)/, '');
    const line = `${path} ${String(init?.body)}`;
    const is = (parts: string[]) => parts.some(part => line.includes(part));
    if (is(calls.lost)) throw new TypeError('Network request failed');
    calls.sent.push(line);
    if (is(calls.slow)) await delay(1000);
    const headers = new Headers(init?.headers);
    headers.set('cookie', `SESSION=${session}`);
    return app.request(path, { ...init, headers });
  };
});
afterAll(() => {
  globalThis.fetch = network;
});
