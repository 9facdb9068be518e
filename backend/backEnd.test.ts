/** @jest-environment node */
import { serve } from '@hono/node-server';
import { constants, createPublicKey, publicEncrypt } from 'node:crypto';
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import type { Handler } from './answer';
import { createApp } from './app';
import { BUSINESS, legacy as legacyServices } from './legacy';
import { micro as microServices } from './micro';
import { rest } from './rest';
import { soap } from './soap';
import { signInPrivateKey } from './world/keys';

const SECURITY = 'bsgw/security-microservice-business/security';
const LEGACY = 'web/mobile/rest/mobileWorkService.view';
const key = { 'h-ds-accesskey': 'FAKEACCESSKEY000' };

/**
 * Returns the merged arguments beside `texts('id')`, so a reply shows both how a request was read
 * and how one key looks as a list.
 */
const echo: Handler = ({ args, texts }) => ({ args, ids: texts('id') });
rest.on('rest-service/shared', { echo });
// `open` belongs to this registration only: on the same path `greet` answers anybody, while `echo`
// still wants a token.
rest.on('rest-service/shared', { greet: () => 'hello' }, { open: true });

const dist = mkdtempSync(join(tmpdir(), 'dist-'));
/**
 * The name ends in 32 hexadecimal digits, and the table of GET requests below expects a year of
 * caching for it. The file must lie at this path under `dist` to be found.
 */
const script = `_expo/static/js/entry-${'0'.repeat(32)}.js`;
mkdirSync(join(dist, '_expo/static/js'), { recursive: true });
writeFileSync(join(dist, 'index.html'), '<p>app</p>');
writeFileSync(join(dist, script), 'run()');
/**
 * Port 0 lets the system choose a free port, which `base` reads back. All tests here share this
 * one server and its state.
 */
const server = serve({ fetch: createApp({ dist }).fetch, port: 0 });
const base = `http://localhost:${(server.address() as AddressInfo).port}/`;
afterAll(() => server.close());
// Tests change passwords, close accounts, drop tokens and set faults on the shared server. Without
// a reset before each, the outcome would depend on their order.
beforeEach(() => fetch(`${base}_relay/reset`, { method: 'POST' }));

/**
 * `base` ends in a slash, so paths are given without a leading one.
 */
const post = (path: string, init: RequestInit = {}) => fetch(base + path, { method: 'POST', ...init });
const json = (body: unknown, headers = {}) => ({
  body: JSON.stringify(body),
  headers: { 'content-type': 'application/json', ...headers },
});

/**
 * The body is handed over as a string, for which `fetch` would declare plain text, so the content
 * type must be set by hand.
 */
const form = (fields: Record<string, string>) => ({
  body: new URLSearchParams(fields).toString(),
  headers: { 'content-type': 'application/x-www-form-urlencoded' },
});

/**
 * The public half is derived from the private key, so the two always fit. This padding is random:
 * the same password gives another text on each call, and no test may compare the results.
 */
function encrypt(password: string) {
  const padding = constants.RSA_PKCS1_PADDING;
  return publicEncrypt({ key: createPublicKey(signInPrivateKey), padding }, Buffer.from(password)).toString('base64');
}

function signIn(userNo: string, password = 'demo1234', mfaCode?: string) {
  const query = { systemCode: 'QVZ', userNo, encryptedPassword: encrypt(password), serialNumber: 'test' };
  // Base64 can contain `+`, which a query reads as a space; URLSearchParams escapes it. A code
  // adds a parameter here and also changes the path to `/login/mfa`, while without one both stay
  // plain.
  const all = new URLSearchParams(mfaCode ? { ...query, mfaCode } : query);
  return post(`${SECURITY}/passport/login${mfaCode ? '/mfa' : ''}?${all}`);
}

/**
 * Signs in and collects what the back ends ask for: the session cookie for the microservices, the
 * login token, and the service token built from it for the `Token` and `h-ds-token` headers. It
 * expects an account without MFA, since a refused login has no `entity` to read.
 */
async function signedIn(userNo: string) {
  const reply = await signIn(userNo);
  const { data } = await reply.json();
  // Node's `fetch` keeps no cookies, so they are carried by hand. Of 'SESSION=abc; Path=/;
  // HttpOnly' only 'SESSION=abc' goes back in a request.
  const cookie = reply.headers
    .getSetCookie()
    .map(text => text.split(';')[0])
    .join('; ');
  // Gives the parsed body rather than the response, because these services put their result code,
  // such as 200 or 40100, into the body. Headers from `init` come last and could replace the
  // cookie.
  const micro = async (path: string, init: RequestInit = {}) =>
    (await post(`bsgw/${path}`, { ...init, headers: { cookie, ...init.headers } })).json();
  const { token } = data.entity;
  // The new token arrives in `message`, not in `entity` as at the login.
  const built = await micro(`security-microservice-business/security/service-token/build/db?logonToken=${token}`);
  return { cookie, login: token as string, micro, userId: data.entity.userId as string, token: built.data.message as string };
}

function legacy(service: string, fields: Record<string, string>, token?: string) {
  const body = new FormData();
  for (const [name, value] of Object.entries(fields)) body.append(name, value);
  // No content type is set, because `fetch` must add the multipart boundary itself. Without a
  // token the spread adds nothing, so the header is absent rather than empty.
  return post(LEGACY, { body, headers: { ServiceName: service, ...(token && { Token: token }) } });
}
const getOrg = { module: 'Resource_Handler', method: 'getOrg', param: '{}' };
const getOrgTree = (token?: string) => legacy('MireloEnergy_BusinessService', getOrg, token);

describe('signing in', () => {
  // The codes are those in the body. An unknown user and a wrong password get the same words, and
  // user names match in either case. An account with MFA is refused both without a code and with a
  // wrong one.
  test.each([
    ['demo', 'demo1234', undefined, 200, '操作成功'],
    ['DEMO', 'demo1234', undefined, 200, '操作成功'],
    ['demo', 'wrong', undefined, 60000, '用户名或密码错误'],
    ['nobody', 'demo1234', undefined, 60000, '用户名或密码错误'],
    ['demomfa', 'demo1234', undefined, 60000, '该用户已开启MFA动态验证，请输入动态验证码'],
    ['demomfa', 'demo1234', '000000', 60000, '动态验证码错误'],
    ['demomfa', 'demo1234', '123456', 200, '操作成功'],
  ])('%s with %s and code %s: %i %s', async (userNo, password, mfaCode, code, message) => {
    const reply = await signIn(userNo, password, mfaCode);
    expect(await reply.json()).toMatchObject({ code, data: { message } });
    // A refusal must leave no session behind, also when the password was right and only the MFA
    // code was missing.
    expect(reply.headers.getSetCookie().length).toBe(code === 200 ? 1 : 0);
  });

  // The session and the service token are both tried before and after, so a refusal at the end can
  // only come from signing out. The endpoint then answers 7003, unlike the 7001 for a token it
  // does not know.
  test('the cookie opens the session, and signing out ends every credential made from the login', async () => {
    const { micro, login, token } = await signedIn('demo');
    const session = () => micro('security-microservice-business/security/service-token/extract');
    expect(await session()).toMatchObject({ code: 200, data: { entity: { userNo: 'demo', orgNo: '1000' } } });
    expect((await getOrgTree(token)).headers.get('ReplyCode')).toBe('0000');

    await post(`${SECURITY}/passport/logout?logonToken=${login}`);
    expect(await session()).toMatchObject({ code: 40100, type: 'ErrorData' });
    expect((await getOrgTree(token)).headers.get('ReplyCode')).toBe('7003');
  });

  test('accounts differ in what they may open and in their generation of screens', async () => {
    const seen = async (userNo: string) => {
      const { micro, userId } = await signedIn(userNo);
      const path = 'security-microservice-business/security/user/authority/page/list/app';
      const { data } = await micro(path, form({ userId }));
      const features = await micro('externormal-microservice-business/common/getOrgInfo');
      // A pair for each account: how many pages it may open, and whether its organisation has the
      // feature 'DNP'.
      return [data.list.length, features.data.entity.orgFeatures.includes('DNP')];
    };
    const [demo, demonew, demofew] = [await seen('demo'), await seen('demonew'), await seen('demofew')];
    // Checked first, because two accounts that both had an empty list would pass the comparison on
    // the next line.
    expect(demo[0]).toBeGreaterThan(100);
    expect(demonew).toEqual([demo[0], true]);
    expect(demofew).toEqual([0, false]);
  });

  test('a new password replaces the old one, for whoever knows the code sent by text message', async () => {
    const step = async (body: object) => (await post('rest-service/newenergy/register', json(body, key))).json();
    const phone = '13800000001';
    expect(await step({ type: 'createchangepsdvalcode', phone })).toMatchObject({ status: 1 });
    // A wrong code gets status 0. The same request with the right code then succeeds, so a failed
    // try does not use up the code that was sent.
    expect(await step({ type: 'changepsd', phone, password: 'changed1', valcode: '1' })).toMatchObject({ status: 0 });
    expect(await step({ type: 'changepsd', phone, password: 'changed1', valcode: '123456' })).toMatchObject({ status: 1 });
    // The phone number serves as user name here, and `signIn` falls back to the old password
    // 'demo1234', which must no longer work.
    expect(await (await signIn(phone)).json()).toMatchObject({ code: 60000 });
    expect(await (await signIn(phone, 'changed1')).json()).toMatchObject({ code: 200 });
  });
});

describe('each back end refuses a missing or rejected token in its own form', () => {
  test('the business endpoint by a header', async () => {
    const { token } = await signedIn('demo');
    expect((await getOrgTree()).headers.get('ReplyCode')).toBe('7001');
    // One more letter makes the token unknown, which is answered like a missing one.
    expect((await getOrgTree(`${token}x`)).headers.get('ReplyCode')).toBe('7001');
    const tree = await (await getOrgTree(token)).json();
    expect(tree).toMatchObject({ orgNo: '1000', orgType: '03' });
    // An organisation at the end of a branch has `null` for its children, not an empty list.
    expect(tree.childList[0].childList[0]).toMatchObject({ orgType: '04', childList: null });
    // Drops the service tokens on the server's side, so the very token that has just worked is
    // refused.
    await fetch(`${base}_relay/tokens/service`, { method: 'DELETE' });
    expect((await getOrgTree(token)).headers.get('ReplyCode')).toBe('7001');
  });

  test('the microservice gateway by its error body', async () => {
    const { token } = await signedIn('demo');
    const ask = (headers: object) => post('security-openservice/security/GetUser', json({ userNo: 'demo' }, headers));
    // Key and token are checked apart: the key alone gives 401 with an error code, the token alone
    // gives 403, and only both together reach the handler.
    const refusal = await ask(key);
    expect([refusal.status, (await refusal.json()).ErrorCode]).toEqual([401, 'DSTokenInvalid']);
    expect((await ask({ 'h-ds-token': token })).status).toBe(403);
    expect(await (await ask({ ...key, 'h-ds-token': token })).json()).toMatchObject({ userInfo: { userId: 'u-demo' } });
  });

  test('the SOAP service by a fault, for what it does not know', async () => {
    // The prefixes `v` and `n0` are arbitrary. The operation goes by the element's name without
    // its prefix, so the fault must speak of `none`.
    const body = '<v:Envelope xmlns:v="x"><v:Header/><v:Body><n0:none xmlns:n0="y"/></v:Body></v:Envelope>';
    const reply = await post('webservice/dataCenterService', { body });
    expect([reply.status, await reply.text()]).toEqual([500, expect.stringContaining('<faultstring>没有操作 none<')]);
  });
});

describe('handlers', () => {
  // The services register their names when `createApp` runs above, and `shared` is taken by this
  // file, so each of these is a second registration. A path split into operations cannot also take
  // a handler for the whole path.
  test.each([
    ['micro', () => microServices.post('user/cache', echo)],
    ['rest', () => rest.post('rest-service/oss/GetStsTicket', echo)],
    ['an operation', () => rest.on('rest-service/shared', { echo })],
    ['a path that operations share', () => rest.post('rest-service/shared', echo)],
    ['legacy', () => legacyServices.on(BUSINESS, 'Resource_Handler', 'getOrg', echo)],
    ['soap', () => soap.on('batchQueryMeasureJSON', echo)],
  ])('a name that is taken is refused: %s', (_, register) => {
    // `register` is passed uncalled, so that `expect` can catch what it throws.
    expect(register).toThrow('Two handlers');
  });

  // `invokemethod` goes before `type`: with both given, `echo` runs and 'greet' stays an ordinary
  // argument. 'constructor' is a name that every plain object inherits, so a lookup in one would
  // find something where 404 is due.
  test.each([
    [{ invokemethod: 'echo', type: 'greet' }, true, 200, { args: { invokemethod: 'echo', type: 'greet' }, ids: [] }],
    [{ type: 'greet' }, false, 200, 'hello'],
    [{ invokemethod: 'echo' }, false, 401, expect.objectContaining({ ErrorCode: 'DSTokenInvalid' })],
    [{ invokemethod: 'constructor' }, true, 404, expect.objectContaining({ ErrorCode: 'ServiceNotFound' })],
  ])('that share a path: %j, signed in: %s', async (body, isSignedIn, status, answer) => {
    const token = isSignedIn ? (await signedIn('demo')).token : '';
    const reply = await post('rest-service/shared', json(body, { ...key, 'h-ds-token': token }));
    expect([reply.status, await reply.json()]).toEqual([status, answer]);
  });

  test('get a repeated key as a list', async () => {
    // `form` takes a record, which cannot hold `id` twice, so only its content type is borrowed
    // and the body is written out.
    const headers = { ...key, ...form({}).headers, 'h-ds-token': (await signedIn('demo')).token };
    const reply = await post('rest-service/shared?tag=a&tag=b&type=echo', { headers, body: 'id=1&id=2&name=x' });
    // Query and body end up in one object. `tag` and `id` come twice and become lists, while
    // `name` and `type` come once and stay strings.
    expect(await reply.json()).toEqual({ args: { tag: ['a', 'b'], type: 'echo', id: ['1', '2'], name: 'x' }, ids: ['1', '2'] });
  });
});

test('a reset brings back a closed account, and ends the faults', async () => {
  const { micro, login } = await signedIn('democustomer');
  await micro(`security-microservice-business/security/user/disabled?logonToken=${login}`);
  expect(await (await signIn('democustomer')).json()).toMatchObject({ data: { message: '账号已注销' } });
  // This fault names the login itself, so the last sign-in fails if the reset leaves either the
  // fault or the closed account in place.
  await post('_relay/faults', json({ match: 'login', status: 500 }));
  await post('_relay/reset');
  expect(await (await signIn('democustomer')).json()).toMatchObject({ code: 200 });
});

test('a search finds people below the own organisation only, with the way down to them', async () => {
  const search = async (userNo: string) => {
    const { micro } = await signedIn(userNo);
    const path = 'security-microservice-business/security/user/simple/list/keyword';
    return (await micro(path, form({ keyword: '陈志远' }))).data.list;
  };
  // The pairs run from the top organisation down to the department nearest to the person.
  expect(await search('demo')).toContainEqual(
    expect.objectContaining({
      userNo: 'demo',
      seniorIdPairs: [
        { key: '1000', value: 'Org' },
        { key: '10000002', value: 'Dept' },
        { key: '1000000201', value: 'Dept' },
      ],
    }),
  );
  // The same keyword finds this person for one account and not for the other, so the result
  // depends on who searches.
  expect(await search('demonew')).not.toContainEqual(expect.objectContaining({ userNo: 'demo' }));
});

// A path without a file, such as `EnergyState/detail`, gets the app's page, but a missing script
// or an unknown service path gets 404 instead of HTML. In the last row the dots and the slash are
// escaped because `fetch` would resolve a plain `../` before sending.
test.each([
  ['', 200, 'no-cache'],
  ['EnergyState/detail?id=1', 200, 'no-cache'],
  [script, 200, 'public, max-age=31536000, immutable'],
  ['_expo/static/js/entry-gone.js', 404, null],
  ['bsgw/nothing', 404, null],
  ['web/app/qvz/agreement/privacy.html', 200, null],
  ['web/app/qvz/agreement/%2e%2e%2fapp.ts', 404, null],
])('GET /%s: %i', async (path, status, caching) => {
  const reply = await fetch(base + path);
  expect([reply.status, reply.headers.get('cache-control')]).toEqual([status, caching]);
});

describe('for pages', () => {
  test('the relay shows cookies, sends forbidden headers, and reaches no strange host', async () => {
    // The address and the extra headers travel in headers of the relay's own, since a browser lets
    // no page set `Cookie` or read `Set-Cookie`.
    const relay = (url: string, headers = {}) => post('_relay/fetch', { headers: { 'x-relay-url': url, ...headers } });
    const { cookie } = await signedIn('demo');
    const extract = `/${SECURITY}/service-token/extract`;
    const withCookie = await relay(extract, { 'x-relay-headers': JSON.stringify({ Cookie: cookie }) });
    expect(await withCookie.json()).toMatchObject({ code: 200 });

    const query = new URLSearchParams({
      systemCode: 'QVZ',
      userNo: 'demo',
      encryptedPassword: encrypt('demo1234'),
      serialNumber: 'test',
    });
    const login = await relay(`/${SECURITY}/passport/login?${query}`);
    // With the header absent this gives an empty object, so the check below fails on the missing
    // cookie and not on parsing.
    const shown = JSON.parse(login.headers.get('x-relay-response-headers') ?? '{}');
    expect(shown['set-cookie']).toMatch(/^SESSION=\S+; Path=\/; HttpOnly/);

    expect((await relay('http://example.com/')).status).toBe(403);
    // The target is one that worked above; only the foreign origin makes the difference.
    expect((await relay(extract, { origin: 'http://elsewhere.example' })).status).toBe(403);
  });

  test('cookies are set with an expiry and removed', async () => {
    const expires = '2030-01-02T03:04:05.000Z';
    const set = await post('_relay/cookies', json({ cookies: [{ name: 'SESSION', value: 'a', expires }] }));
    expect(set.headers.getSetCookie()).toEqual(['SESSION=a; Path=/; Expires=Wed, 02 Jan 2030 03:04:05 GMT; HttpOnly; SameSite=Lax']);
    // A semicolon ends the pair in a `Set-Cookie` line, so such a name would turn into an
    // attribute.
    expect((await post('_relay/cookies', json({ cookies: [{ name: 'a;b', value: 'c' }] }))).status).toBe(400);
    // The names to remove come from the request's own `Cookie` header, and each gets a line with
    // `Max-Age=0`, which makes the browser drop it at once.
    const removed = await fetch(`${base}_relay/cookies`, { method: 'DELETE', headers: { cookie: 'SESSION=a; b=c' } });
    expect(removed.headers.getSetCookie()).toEqual(['SESSION=; Path=/; Max-Age=0', 'b=; Path=/; Max-Age=0']);
  });

  test('faults meet the requests they name, as often as asked', async () => {
    const { token } = await signedIn('demo');
    const fault = async (body: object) => expect((await post('_relay/faults', json(body))).status).toBe(204);
    // With `times: 1` the first request gets the fault and the second the real reply, both with
    // the same token.
    await fault({ match: 'getOrg', times: 1, headers: { ReplyCode: '7002' }, reply: '凭证过期' });
    expect((await getOrgTree(token)).headers.get('ReplyCode')).toBe('7002');
    expect((await getOrgTree(token)).headers.get('ReplyCode')).toBe('0000');

    await fault({ match: 'extract', drop: true });
    // A dropped connection has no status to look at, so `fetch` itself rejects.
    await expect(post(`${SECURITY}/service-token/extract`)).rejects.toThrow();
    // The fault above has no `times` and would go on meeting `extract`, so it must go before the
    // next one is set.
    await fetch(`${base}_relay/faults`, { method: 'DELETE' });

    await fault({ match: 'extract', delay: 300, status: 502, reply: '<h1>Bad Gateway</h1>' });
    const asked = Date.now();
    expect((await post(`${SECURITY}/service-token/extract`)).status).toBe(502);
    // Ten milliseconds less than the delay leave room for the rounding of timer and clock.
    expect(Date.now() - asked).toBeGreaterThanOrEqual(290);
  });
});
