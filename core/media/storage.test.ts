import { mkdtemp, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

import { queryClient } from '~/core/query/queryClient';
import { endLogin } from '~/core/session/endLogin';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { cacheGetAccess, getAccess } from './getAccess';
import { getDisplayImageSource } from './mediaSource';
import { getMediaType } from './mediaType';
import { formatOSSURL, parseOSSObjectURL } from './objectAddress';
import { OSS } from './OSS';
import { putOSSObject } from './putOSSObject';
import { authorizeRequestHeader, authorizeRequestQuery, type OSSAccess } from './signature';
import { storedObject } from './storedObject';

jest.mock('~/core/config/device', () => ({ getDeviceId: async () => 'phone-1' }));
jest.mock('~/core/device/randomUUID', () => ({ randomUUID: () => globalThis.crypto.randomUUID() }));
jest.mock('~/core/device/sendBody');

const backEnd = startLocalBackEnd();
const TICKETS = 'POST /rest-service/oss/GetStsTicket';
const ticketsAsked = () => backEnd.sent.filter(({ line }) => line === TICKETS).length;

beforeEach(() => {
  getAccess.clear();
  backEnd.signIn();
});

afterAll(() => queryClient.clear());

const access = { accessKeyId: 'key-1', accessKeySecret: 'secret-1', securityToken: 'token-1' };

test('one signature in the headers and one in the address, worked out by hand', async () => {
  const request = { endpoint: 'e', bucket: 'qvz-files', object: 'mobileDevice/phone-1/photo.jpg', method: 'PUT' } as const;
  const headers = new Headers({
    'Content-Type': 'image/jpeg',
    'x-oss-object-acl': 'public-read',
    Date: 'Fri, 01 Mar 2024 00:00:00 GMT',
  });
  await authorizeRequestHeader({ ...request, headers }, access);
  expect(headers.get('Authorization')).toBe('OSS key-1:ZxJrzVQ2gpv5Du3wvbKmDGttxPg=');

  const query = new URLSearchParams({ 'x-oss-process': 'image/resize,m_fill,h_76,w_76', Expires: '1709251200' });
  await authorizeRequestQuery({ ...request, object: 'a/b.jpg', method: 'GET', query }, access);
  expect(query.get('Signature')).toBe('PcTnSQ2Pl6S4CaCd5EmVu0gvCXo=');
});

const write = async (name: string, content: string) => {
  const file = join(await mkdtemp(join(tmpdir(), 'picked-')), name);
  await writeFile(file, content);
  return pathToFileURL(file).href;
};
const readBack = async (url: string) => {
  const reply = await fetch(`/_relay/fetch?url=${encodeURIComponent(url)}`);
  return [reply.status, reply.headers.get('content-type'), await reply.text()];
};

test.each([
  ['photo.jpg', 'photo.jpg'],
  ['../../../etc/passwd', 'passwd'],
  ['C:\\photos\\a.png', 'a.png'],
  ['..', 'index'],
  ['现场/照片', 'index'],
  ['照片 1.jpg', '1.jpg'],
  ['a?b#c%d&e=+.jpg', 'a%3Fb%23c%25d&e=+.jpg'],
  [undefined, 'source%20%25.txt'],
])('a file named %s is stored as %s, and can be read, typed and scaled there', async (filename, stored) => {
  const { url } = await putOSSObject(await write('source %.txt', 'content'), { filename, type: 'image/jpeg' });
  expect(url).toMatch(/^https:\/\/qvz-files\.oss-local\.storage\.invalid\/mobileDevice\/phone-1\/[\da-f-]{36}\/[^/]+$/);
  expect(url.split('/').at(-1)).toBe(stored);
  expect(await readBack(url)).toEqual([200, 'image/jpeg', 'content']);
  expect(await getMediaType({ uri: url, filename: 'unknown' })).toBe('image');

  const shown = await getDisplayImageSource({ uri: url, mediaType: 'image', width: 76, height: 76 });
  const signed = new URL((shown as { uri: string }).uri, 'http://page').searchParams.get('url') ?? '';
  expect(signed).toMatch(/\?x-oss-process=image%2Fresize%2Cm_fill%2Ch_76%2Cw_76&security-token=.+&Signature=/);
  expect((await readBack(signed))[0]).toBe(200);
});

test('a phone whose clock is wrong stores and shows its files, also once that is set right', async () => {
  const [network, now] = [fetch, Date.now];
  let behind = 86_400_000;
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => now() - behind);
  // The back end runs here, too, and its clock is right.
  globalThis.fetch = async (...given) => {
    const before = behind;
    behind = 0;
    return network(...given).finally(() => (behind = before));
  };
  try {
    const client = new OSS({ bucket: 'qvz-files', getAccess });
    for (const wrong of [behind, 0, -behind, 0]) {
      behind = wrong;
      await client.putObject('private.txt', { uri: 'data:,' });
      expect((await readBack(await client.getObjectURL('private.txt')))[0]).toBe(200);
    }
  } finally {
    globalThis.fetch = network;
    clock.mockRestore();
  }
});

test('an empty file and a drawing are files like any other', async () => {
  const empty = await putOSSObject(await write('empty.jpg', ''));
  expect(await readBack(empty.url)).toEqual([200, 'application/octet-stream', '']);
  const drawing = await putOSSObject(`data:image/gif;base64,${btoa('drawn')}`, { type: 'image/png' });
  expect(drawing.url).toMatch(/\/index$/);
  expect(await readBack(drawing.url)).toEqual([200, 'image/png', 'drawn']);
});

test('an object that another app named in Chinese is signed by its own name', async () => {
  const url = 'https://qvz-files.oss-local.storage.invalid/%E7%85%A7%20%E7%89%87';
  const signed = await storedObject(url)?.client.getObjectURL({ key: '照 片' });
  expect(signed).toContain('/%E7%85%A7%20%E7%89%87?');
  // Past the signature: there is just no such object.
  expect((await readBack(signed ?? ''))[0]).toBe(404);
});

test.each<[string, (given: OSSAccess) => OSSAccess, HeadersInit, string]>([
  ['a wrong secret', given => ({ ...given, accessKeySecret: 'guessed' }), {}, 'SignatureDoesNotMatch'],
  ['a token of other credentials', given => ({ ...given, accessKeyId: 'other' }), {}, 'InvalidAccessKeyId'],
  ['no token', given => ({ ...given, securityToken: undefined }), {}, 'InvalidAccessKeyId'],
  ['an old date', given => given, { Date: new Date(Date.now() - 3_600_000).toUTCString() }, 'RequestTimeTooSkewed'],
])('the storage refuses %s', async (_, alter, headers, code) => {
  const client = new OSS({ bucket: 'qvz-files', getAccess: async actions => alter(await getAccess(actions)) });
  const refused = client.putObject('a.txt', { uri: 'data:,' }, { headers });
  await expect(refused).rejects.toThrow(`[OSS] put object failed with status 403:Forbidden, `);
  await expect(refused).rejects.toThrow(code);
});

test('the storage refuses an address that was altered or has run out, and what is not signed at all', async () => {
  const client = new OSS({ bucket: 'qvz-files', getAccess });
  const { url } = await client.putObject('private.txt', { uri: 'data:,YQ==' });
  const signed = await client.getObjectURL('private.txt');
  const old = await client.getObjectURL('private.txt', { query: { Expires: '1709251200' } });
  const answers = [signed, signed.replace('private', 'other'), old, url].map(async address => (await readBack(address))[0]);
  expect(await Promise.all(answers)).toEqual([200, 403, 403, 403]);
});

test('uploads share one ticket until it runs out or the user leaves; a failed one is asked for again', async () => {
  await backEnd.fail({ match: 'GetStsTicket', status: 500, times: 1 });
  await expect(putOSSObject('data:,')).rejects.toThrow();
  await Promise.all([putOSSObject('data:,'), putOSSObject('data:,'), getAccess(['GetObject'])]);
  expect(ticketsAsked()).toBe(3); // the reader came while the first ticket, for uploads, was on its way
  expect(JSON.parse(String(backEnd.sent.find(({ line }) => line === TICKETS)?.body))).toEqual({
    serialNumber: 'phone-1',
    bucket: '*',
    actions: ['PutObject', 'GetObject'],
  });
  endLogin();
  backEnd.signIn();
  await putOSSObject('data:,');
  expect(ticketsAsked()).toBe(4);

  for (const expiration of [new Date(Date.now() - 1), new Date('unreadable')]) {
    const issue = jest.fn(async (actions: readonly string[]) => ({ ...access, actions, expiration }));
    const cached = cacheGetAccess(issue);
    await cached(['GetObject']);
    await cached(['GetObject']);
    expect(issue).toHaveBeenCalledTimes(2);
  }
});

test.each([
  ['https://b.oss-x.storage.invalid/a%20b/c.jpg?x=1', { bucket: 'b', endpoint: 'oss-x.storage.invalid', object: '/a%20b/c.jpg' }],
  ['http://b.oss-x.storage.invalid/', { bucket: 'b', object: '/' }],
  ['ftp://b.oss-x.storage.invalid/a', undefined],
  ['https://b.storage.invalid/a', undefined],
  ['https://a.b.oss-x.storage.invalid/a', undefined],
  ['no address', undefined],
])('%s', (address, found) => {
  const parsed = parseOSSObjectURL(address);
  if (found) expect(parsed).toMatchObject(found);
  else expect(parsed).toBeUndefined();
});

test('an address names what changes the request first', () => {
  const query = new URLSearchParams([
    ['b', '1 2'],
    ['acl', ''],
    ['x-oss-process', 'a/b'],
    ['c', ''],
  ]);
  expect(formatOSSURL('b', 'e', 'o', query)).toBe('https://b.e/o?acl&x-oss-process=a%2Fb&b=1+2&c=');
});
