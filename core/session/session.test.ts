import AsyncStorage from '@react-native-async-storage/async-storage';
import { waitFor } from '@testing-library/react-native';

import { setCookie } from '~/core/device/cookies';
import { secureStore } from '~/core/device/secureStore';
import { AuthSelector } from '~/core/login/auth';
import type * as LoginToken from '~/core/login/loginToken';
import { clearLoginToken, getLoginToken, takeOverPlainToken } from '~/core/login/loginToken';
import { queryClient } from '~/core/query/queryClient';
import { async2 } from '~/core/store/asyncThunk';
import { configStore, getPersistStore } from '~/core/store/configStore';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { authReduxModule, deleteAccount } from './authFlow';
import { encrypt } from './encrypt';
import { endLogin } from './endLogin';
import { readSession } from './sessionQuery';
import { signIn, type Credentials } from './signIn';
import { adoptSignInCookies, signInCookiesSettled } from './signInCookies';

jest.mock('~/core/device/secureStore', () => {
  const entries = new Map<string, string>();
  const write = (key: string, text: string) => void entries.set(key, text);
  return { secureStore: { read: (key: string) => entries.get(key) ?? null, write } };
});
jest.mock('~/core/device/cookies', () => ({ setCookie: jest.fn(async () => {}), clearCookies: jest.fn(async () => {}) }));
jest.mock('~/core/config/device', () => ({ getDeviceId: async () => 'phone-1' }));

Object.assign(globalThis, { self: globalThis }); // as on the phone

const backEnd = startLocalBackEnd();
const password = 'demo1234';
const session = () => queryClient.getQueryData<{ userNo: string } | null>(['session']);
const sentTo = (place: string) => backEnd.sent.filter(({ line }) => line.includes(place));
const auth = async () => AuthSelector.root((await getPersistStore()).getState());

beforeAll(async () => {
  const store = configStore([authReduxModule, { namespace: 'async2', reducer: async2, ofUser: false }]);
  await new Promise<void>(resolve => store.persistor.subscribe(resolve));
});

afterAll(() => queryClient.clear());

beforeEach(async () => {
  endLogin();
  await auth();
  backEnd.sent.length = 0;
});

test('signing in serves both generations of screens', async () => {
  await signIn({ userName: 'demo', password });

  const token = getLoginToken();
  expect(token).toBeTruthy();
  expect(session()?.userNo).toBe('demo');
  const slice = await auth();
  expect(slice).toMatchObject({ isLogged: true, loginToken: token, storedUser: ['demo'] });
  expect(slice.user).toMatchObject({ UserId: 'demo', subBuroNo: slice.user?.orgNo, subBuroName: slice.user?.orgName });
  expect(slice.runningOrg?.every(({ orgType, childList }) => orgType === '04' && childList === null)).toBe(true);
  const state = (await getPersistStore()).getState();
  expect(AuthSelector.hasPermission(state, slice.AppInfo![0]!.AppCode)).toBe(true);
});

interface Failure {
  credentials?: Partial<Credentials>;
  fault?: { match: string; status?: number; reply?: unknown; drop?: boolean };
  says: string;
}

const sessionOver = { code: 40100, type: 'ErrorData', data: { message: '用户未登录' } };

test.each<[string, Failure]>([
  ['a wrong password', { credentials: { password: 'other' }, says: '用户名或密码错误' }],
  ['a missing code', { credentials: { userName: 'demomfa' }, says: '该用户已开启MFA动态验证，请输入动态验证码' }],
  ['a wrong code', { credentials: { userName: 'demomfa', mfa: '000000' }, says: '动态验证码错误' }],
  ['no network', { fault: { match: 'passport/login', drop: true }, says: 'Network request failed' }],
  [
    'a page in place of the login',
    { fault: { match: 'passport/login', reply: '<html></html>' }, says: 'expected object, received string' },
  ],
  ['no session after the login', { fault: { match: 'extract', reply: sessionOver }, says: 'cant get sesssion data after login' }],
  ['no user record', { fault: { match: 'simple/no', status: 502 }, says: 'Request failed with status 502' }],
  ['no organisation', { fault: { match: 'mobileWorkService', drop: true }, says: 'Network request failed' }],
])('%s leaves nobody signed in', async (_name, { credentials, fault, says }) => {
  if (fault) await backEnd.fail({ ...fault, times: 1 });
  await expect(signIn({ userName: 'demo', password, ...credentials })).rejects.toThrow(says);

  expect(getLoginToken()).toBeUndefined();
  expect(session()).toBeNull();
  expect(await auth()).toMatchObject({ isLogged: false });
  expect((await auth()).loginToken).toBeUndefined();
});

test('a password never reads the same twice, and one that is too long is refused', async () => {
  const [one, other] = await Promise.all([encrypt(password), encrypt(password)]);
  expect(one).toHaveLength(344);
  expect(one).not.toBe(other);
  const log = jest.spyOn(console, 'error').mockImplementation();
  await expect(encrypt('x'.repeat(246))).rejects.toThrow('does not fit');
  log.mockRestore();
});

test('a sign-out holds at once, and the server hears of it when the network is back', async () => {
  await signIn({ userName: 'demo', password });
  await backEnd.fail({ match: 'passport/logout', drop: true, times: 1 });
  endLogin();

  expect(getLoginToken()).toBeUndefined();
  expect(session()).toBeNull();
  expect(await auth()).toMatchObject({ isLogged: false, user: { userNo: 'demo' }, storedUser: ['demo'] });
  await signIn({ userName: 'demofew', password });
  await waitFor(() => expect(sentTo('passport/logout')).toHaveLength(2), { timeout: 3000 });
  expect(sentTo('passport/logout').map(({ line }) => line)[1]).not.toContain(encodeURIComponent(getLoginToken()!));
  expect(session()?.userNo).toBe('demofew');
});

test("the session counts that is read while an older version's token is taken over", async () => {
  backEnd.signIn();
  const loginToken = getLoginToken();
  clearLoginToken();
  await backEnd.fail({ match: 'extract', delay: 100, times: 1 });
  const reading = readSession();
  await takeOverPlainToken({ isLogged: true, loginToken });
  expect(getLoginToken()).toBe(loginToken);
  expect(await reading).toMatchObject({ userNo: 'demo' });
});

test('what was cached for one user is kept for the same one and dropped for the next', async () => {
  await signIn({ userName: 'demo', password });
  queryClient.setQueryData(['alarm'], 1);
  endLogin();
  await signIn({ userName: 'demo', password });
  expect(queryClient.getQueryData(['alarm'])).toBe(1);
  endLogin();
  await signIn({ userName: 'demofew', password });
  expect(queryClient.getQueryData(['alarm'])).toBeUndefined();
});

test('a deleted account is signed out and forgotten', async () => {
  const { dispatch } = await getPersistStore();
  await expect(dispatch(deleteAccount()).unwrap()).rejects.toBeTruthy();
  expect(sentTo('user/disabled')).toHaveLength(0);

  await signIn({ userName: 'KV0007', password });
  await dispatch(deleteAccount()).unwrap();
  expect(getLoginToken()).toBeUndefined();
  expect(session()).toBeNull();
  const slice = await auth();
  expect(slice.user).toBeUndefined();
  expect(slice.storedUser).not.toContain('KV0007');
  await expect(signIn({ userName: 'KV0007', password })).rejects.toThrow('账号已注销');
});

describe('sign-in cookies', () => {
  const expires = '2030-05-01T08:00:00.000Z';

  test.each([
    [null, []],
    ['SID=a=b; Path=/x; Secure; HttpOnly', [{ name: 'SID', value: 'a=b', path: '/x', secure: true, httpOnly: true }]],
    [
      'A=1; SameSite=Strict, B=2; SameSite=None; Secure, C=3; SameSite=None',
      [
        { name: 'A', sameSite: 'strict' },
        { name: 'B', sameSite: 'none' },
        { name: 'C', sameSite: undefined },
      ],
    ],
    ['A=1; Max-Age=60, B=2; Domain=a.cn', [{ name: 'B', value: '2', domain: 'a.cn' }]],
    [
      'A=1; Expires=Wed, 21 Oct 2030 07:28:00 GMT, B=2,C=3',
      [
        { name: 'B', value: '2' },
        { name: 'C', value: '3' },
      ],
    ],
  ])('of %s only those of the session are made to last', async (header, adopted) => {
    jest.mocked(setCookie).mockClear();
    adoptSignInCookies(header, 'login', Date.parse(expires));
    await signInCookiesSettled();
    expect(jest.mocked(setCookie).mock.calls.map(([, cookie]) => cookie)).toEqual(
      adopted.map(cookie => expect.objectContaining({ ...cookie, expires })),
    );
  });
});

describe('after a restart', () => {
  const hour = 3_600_000;
  const at = (offset: number) => Date.now() + offset;

  /** The module as a new start finds it. */
  function restart() {
    let fresh: typeof LoginToken;
    jest.isolateModules(() => {
      fresh = require('~/core/login/loginToken');
    });
    return fresh!;
  }

  test.each<[string, { own?: object; plain?: object; slice: { isLogged: boolean; loginToken?: string } }, string | undefined]>([
    ['the stored token serves', { own: { token: 'own', expiration: at(hour) }, slice: { isLogged: true } }, 'own'],
    [
      'an expired token stays expired',
      { own: { token: 'own', expiration: at(0) }, slice: { isLogged: true, loginToken: 'old' } },
      undefined,
    ],
    [
      'an older entry is taken over',
      { plain: { state: { token: 'plain' }, version: 0 }, slice: { isLogged: true, loginToken: 'old' } },
      'plain',
    ],
    ['an older slice is taken over', { slice: { isLogged: true, loginToken: 'old' } }, 'old'],
    [
      'an expired older entry stays expired',
      { plain: { token: 'plain', expiration: at(-hour) }, slice: { isLogged: true, loginToken: 'old' } },
      undefined,
    ],
    ['what outlived a sign-out is not taken over', { plain: { token: 'plain' }, slice: { isLogged: false, loginToken: 'old' } }, undefined],
  ])('%s', async (_name, { own = {}, plain, slice }, expected) => {
    secureStore.write('login-token', JSON.stringify(own));
    if (plain) await AsyncStorage.setItem('login-token', JSON.stringify(plain));
    const { getLoginToken: read, takeOverPlainToken } = restart();
    await takeOverPlainToken(slice);
    expect(read()).toBe(expected);
    expect(await AsyncStorage.getItem('login-token')).toBeNull();
  });
});
