/*
 * Turns a user name and password into a login, and fills both the store and the session query from
 * it. login() posts the encrypted password and passes the reply's cookies on; signIn() then keeps
 * the token, asks the server whose session this is, and loads the user, the permissions and the
 * organisation. The store is filled before setSession(), so whatever reacts to the session finds
 * the user already there.
 */
import { useMutation } from '@tanstack/react-query';
import { z } from 'zod';

import { call } from '~/core/api/call';
import { microApi } from '~/core/api/clients';
import { entity } from '~/core/api/takes';
import { APP_NAME } from '~/core/config/config';
import { getDeviceId } from '~/core/config/device';
import { notifyError } from '~/core/kit/errorNotice';
import { AuthActions, toPermissionInfo } from '~/core/login/auth';
import { setLoginToken } from '~/core/login/loginToken';
import { getPersistStore } from '~/core/store/configStore';

import { encrypt } from './encrypt';
import { endLogin } from './endLogin';
import { getAuthPermissionInfo, getUser, getUserOrg, SECURITY, type SessionData } from './endpoints';
import { readSession, setSession } from './sessionQuery';
import { adoptSignInCookies, signInCookiesSettled } from './signInCookies';

export interface Credentials {
  userName: string;
  password: string;
  /** The one-time code, for accounts that ask for one. */
  mfa?: string;
}

const takeLogin = entity(
  z.object({ token: z.string(), expireTime: z.number(), timeToLive: z.number(), source: z.string(), userId: z.string() }),
);

async function login({ userName: userNo, password, mfa }: Credentials) {
  // The third promise yields nothing to use, but a sign-out's cookie clearing may still be queued,
  // and it must end before the post brings new cookies.
  const [encryptedPassword, serialNumber] = await Promise.all([encrypt(password), getDeviceId(), signInCookiesSettled()]);
  const path = `${SECURITY}/passport/login${mfa ? '/mfa' : ''}`;
  // An empty code counts as none, just as in the choice of the path above.
  const searchParams = { systemCode: APP_NAME, userNo, encryptedPassword, serialNumber, mfaCode: mfa || undefined };
  const reply = await microApi.post(path, { searchParams, allHeaders: true });
  const result = takeLogin(reply.data);
  adoptSignInCookies(reply.headers.get('set-cookie'), path, result.expireTime);
  return result;
}

/** Signs in for both generations of screens; what fails half-way leaves nobody signed in. */
export async function signIn(credentials: Credentials): Promise<{ session: SessionData }> {
  const { token, expireTime, userId } = await login(credentials);
  try {
    setLoginToken(token, expireTime);
    // Null here means that the server does not accept the session even though the login went
    // through, so it is turned into a failure.
    const session = await readSession();
    if (!session) throw new Error('cant get sesssion data after login');
    const [user, permissions, org] = await Promise.all([
      call(getUser, session.userNo),
      call(getAuthPermissionInfo, userId),
      call(getUserOrg, undefined),
    ]);
    const store = await getPersistStore();
    store.dispatch(
      AuthActions.loggedIn({
        loginToken: token,
        user: { ...user, UserId: user.userNo, subBuroNo: user.orgNo, subBuroName: user.orgName },
        appInfo: permissions.map(toPermissionInfo),
        org,
      }),
    );
    // Whoever goes on to a screen behind the gate must find it open.
    await setSession(session);
    return { session };
  } catch (error) {
    // Reached only once login() has succeeded: a refused password throws before the try and has
    // nothing to undo.
    endLogin();
    throw error;
  }
}

export const useLoginMutation = () => useMutation({ mutationFn: signIn, onError: error => notifyError(error) });
