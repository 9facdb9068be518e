/*
 * Registers the routes for signing in and out, for service tokens and for closing an account. A
 * sign-in checks user, password, account state and code in turn, then hands out a login token in
 * the reply and a session in a cookie. Later calls trade the login token for a service token,
 * while the extract route reads the session cookie for its expiry.
 */
import { getCookie, setCookie } from 'hono/cookie';
import { constants, privateDecrypt } from 'node:crypto';

import { refuse, type Handler } from '../answer';
import { COMMON, legacy } from '../legacy';
import { entity, list, micro, SESSION_COOKIE, simple } from '../micro';
import { CODE, featuresOf, hasPassword, needsCode, permissionsOf } from '../world/accounts';
import { signInPrivateKey } from '../world/keys';
import { closedAccounts, findUser, findUserByMobile, UserState } from '../world/organisations';
import { check, serviceToken, signIn, signOut } from '../world/signIns';

const SECURITY = 'security-microservice-business/security';
/**
 * Given to the routes whose handlers use no `user`.
 */
const open = { open: true };

/**
 * A state without an entry here gives undefined, which lets the sign-in go on.
 */
const unusable: Record<string, string> = {
  [UserState.expired]: '账号已过期，请联系管理员',
  [UserState.deleted]: '账号已注销',
  [UserState.locked]: '账号已锁定，请联系管理员',
};

export default () => {
  micro.post(`${SECURITY}/passport/login`, signInWith({ code: false }), open);
  micro.post(`${SECURITY}/passport/login/mfa`, signInWith({ code: true }), open);
  micro.post(
    `${SECURITY}/passport/logout`,
    ({ text }) => {
      signOut(text('logonToken'));
      return simple('已退出登录');
    },
    open,
  );
  micro.post(`${SECURITY}/user/simple/ismfa`, ({ text }) => entity(needsCodeOf(text('userNo'))), open);

  // Both ways to a service token share one function and differ in the code they refuse with: 40100
  // here, '7003' for the legacy call.
  micro.post(`${SECURITY}/service-token/build/db`, ({ text }) => simple(serviceTokenFor(text('logonToken'), 40100)), open);
  legacy.on(COMMON, '', 'getServiceToken', ({ text }) => serviceTokenFor(text('token'), '7003'));

  micro.post(`${SECURITY}/service-token/extract`, ({ user, c }) => {
    const found = check('session', getCookie(c, SESSION_COOKIE));
    const { userId, userNo, orgNo, buroNo, deptNo } = user;
    // Without a ticket for the cookie the field is still sent, as 0.
    const expiration = 'ticket' in found ? found.ticket.expires : 0;
    return entity({ userId, userNo, orgNo, buroNo, deptNo, manageScope: null, expiration });
  });
  micro.post(`${SECURITY}/user/authority/page/list/app`, ({ user, text }) =>
    text('userId') === user.userId ? list(permissionsOf(user)) : refuse('只能查询本人的权限'),
  );
  micro.post('externormal-microservice-business/common/getOrgInfo', ({ user }) => entity(featuresOf(user)));
  // Permissions are looked up afresh each time, so there is nothing to clear.
  micro.post('user/cache', () => simple('缓存已清除'));

  micro.post(`${SECURITY}/user/disabled`, ({ text }) => {
    // The account to close is the one that the login token belongs to, not one named by an
    // argument.
    const found = check('login', text('logonToken'));
    if ('failed' in found) return refuse('登录已失效，请重新登录', 40100, 401);
    closedAccounts().add(found.user.userId);
    return simple('账号已注销');
  });
};

/**
 * Both login routes use this handler. With `code` false it turns away a user who needs a code, and
 * with `code` true it compares the code for every user, even one who does not need it.
 */
function signInWith({ code }: { code: boolean }): Handler {
  return ({ c, text }) => {
    // Without them the real service lets nobody in either.
    text('systemCode');
    text('serialNumber');
    const user = findUser(text('userNo')) ?? findUserByMobile(text('userNo'));
    // An unknown user and a wrong password get the same answer. This has to come before the checks
    // below, since their messages speak of the account's state and are meant for someone who knew
    // the password.
    if (!user || !hasPassword(user, decrypt(text('encryptedPassword')))) return refuse('用户名或密码错误');
    const reason = unusable[user.userState];
    if (reason) return refuse(reason);
    if (needsCode(user) && !code) return refuse('该用户已开启MFA动态验证，请输入动态验证码');
    if (code && text('mfaCode') !== CODE) return refuse('动态验证码错误');

    const { token, session, expires } = signIn(user);
    setCookie(c, SESSION_COOKIE, session, { httpOnly: true, sameSite: 'Lax' });
    // Derived from `expires`, so the moment of expiry and the milliseconds left agree.
    const timeToLive = expires - Date.now();
    return entity({ token, expireTime: expires, timeToLive, source: 'app', userId: user.userId });
  };
}

/** Answers for unknown names too, or it would tell which names exist. */
function needsCodeOf(userNo: string): boolean {
  // An unknown name gives false, just as a known user who needs no code does.
  const user = findUser(userNo) ?? findUserByMobile(userNo);
  return user !== undefined && needsCode(user);
}

function serviceTokenFor(loginToken: string, noLogin: number | string): string {
  const found = check('login', loginToken);
  return 'ticket' in found ? serviceToken(found.ticket) : refuse('登录已失效，请重新登录', noLogin, 401);
}

/** Unpacks PKCS #1 v1.5 by hand, since Node no longer decrypts it with a private key. */
function decrypt(text: string): string {
  try {
    // Without a padding mode the result is the raw block, filler included, which is then taken
    // apart here.
    const key = { key: signInPrivateKey, padding: constants.RSA_NO_PADDING };
    const block = privateDecrypt(key, Buffer.from(text, 'base64'));
    // The block holds 0, 2, a filler free of zeros, a 0 and then the text. The search starts at
    // index 2 to pass over the leading 0. In a shortened block 0, 2, 17, 94, 0, 'a', 'b' it finds
    // index 4, and the text from index 5 on is 'ab'.
    return block[0] === 0 && block[1] === 2 ? block.subarray(block.indexOf(0, 2) + 1).toString() : '';
  } catch {
    // Input that cannot be decrypted ends like a block with the wrong start, so the caller has one
    // kind of failure to handle.
    return '';
  }
}
