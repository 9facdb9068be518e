/*
 * Acts as an object store: it issues tickets, takes uploads and serves objects on the storage
 * hosts. A client first gets a ticket, then signs its requests with the ticket's secret, and
 * checkSignature works out the same signature from the request and compares the two. Uploads lie
 * in a temporary folder, with `objects` leading from bucket and key to the file, and the demo's
 * pictures are the fallback. isStored and storeUpload serve other services inside the program,
 * without any signature.
 */
import type { Context, Hono } from 'hono';
import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { createWriteStream, mkdtempSync, readdirSync, rmSync, statSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { extname, join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { ReadableStream } from 'node:stream/web';
import { z } from 'zod';

import { rest } from '../rest';
import { sendFile } from '../sendFile';
import { demoTable } from '../world/demoTable';
import { signInPrivateKey } from '../world/keys';
import { addressOfObject, BUCKET, DEMO_FOLDER, isStorageHost } from '../world/storage';

interface StoredObject {
  /**
   * The path on disk. Uploads get a random file name, so a key never becomes part of a path.
   */
  file: string;
  type: string;
  size: number;
  /**
   * Whether a GET or HEAD without a signature is answered.
   */
  isPublic: boolean;
}

/**
 * One hour, in milliseconds.
 */
const TICKET_LIFETIME = 3_600_000;
/** How far a request's `Date` may lie from this server's clock. */
const LARGEST_SKEW = 15 * 60_000;

const PICTURES = join(__dirname, '..', 'pictures');
/**
 * Used for the demo's pictures only; an upload keeps the type it was sent with.
 */
const types: Record<string, string> = { '.jpg': 'image/jpeg', '.png': 'image/png', '.mp4': 'video/mp4', '.m4a': 'audio/mp4' };

/** By bucket and key. */
const objects = demoTable(() => new Map<string, StoredObject>());
/**
 * Made by the first upload and shared by all later ones of this process.
 */
let folder: string | undefined;

export default (app: Hono) => {
  rest.post('rest-service/oss/GetStsTicket', ({ read }) => {
    const { actions } = read({ serialNumber: z.string().min(1), bucket: z.string(), actions: z.array(z.string()).min(1) });
    return { accessTicket: issueTicket(actions) };
  });

  // Registered before the services' own paths are looked at: on a storage host every path is a key.
  app.use(async (c, next) => {
    const { hostname, pathname } = new URL(c.req.url);
    if (!isStorageHost(hostname)) return next();
    const [bucket = ''] = hostname.split('.');
    const key = decode(pathname.slice(1));
    // An empty key is still a key and goes on to `serve`; only undefined means that the path could
    // not be decoded.
    return key === undefined ? refuse(400, 'InvalidObjectName') : serve(c, bucket, key);
  });
};

/**
 * decodeURIComponent throws on a broken escape such as `%zz`, which would otherwise end the
 * request with an error.
 */
function decode(path: string): string | undefined {
  try {
    return decodeURIComponent(path);
  } catch {
    return undefined;
  }
}

/**
 * An upload hides a demo picture of the same key.
 */
const find = (bucket: string, key: string) => objects().get(`${bucket}/${key}`) ?? demoObject(key);

/** For services that are handed the address of an upload. */
export function isStored(address: string): boolean {
  if (!URL.canParse(address)) return false;
  const { hostname, pathname } = new URL(address);
  const [bucket = ''] = hostname.split('.');
  return isStorageHost(hostname) && find(bucket, decode(pathname.slice(1)) ?? '') !== undefined;
}

/** For services that are handed the file itself: gives the address under which anybody can read it. */
export async function storeUpload(upload: File): Promise<string> {
  // The random part keeps two uploads of the same name apart. Only the last ending is kept:
  // `a.b.jpg` gives `.jpg`, and a name without an ending gives none.
  const key = `uploads/${randomBytes(16).toString('hex')}${/\.\w+$/.exec(upload.name)?.[0] ?? ''}`;
  const { ok } = await store(`${BUCKET}/${key}`, upload.stream(), { type: upload.type, isPublic: true });
  // `store` reports a broken upload as a response and does not throw, so it is turned into an
  // error for the caller here.
  if (!ok) throw new Error(`Could not store ${key}`);
  return addressOfObject(key);
}

function serve(c: Context, bucket: string, key: string): Response | Promise<Response> {
  const isWrite = c.req.method === 'PUT';
  if (!isWrite && c.req.method !== 'GET' && c.req.method !== 'HEAD') return refuse(405, 'MethodNotAllowed');
  const stored = find(bucket, key);
  // A signature that is sent is checked even where none is needed, so a wrong one is refused on a
  // public object too. An unsigned read of a missing key skips the check and ends in NoSuchKey.
  const isSigned = c.req.header('authorization') !== undefined || c.req.query('Signature') !== undefined;
  if (isWrite || isSigned || (stored && !stored.isPublic)) {
    const refusal = checkSignature(c, bucket, key);
    if (refusal) return refuse(403, refusal);
  }
  if (isWrite) {
    const type = c.req.header('content-type') ?? 'application/octet-stream';
    return store(`${bucket}/${key}`, c.req.raw.body, {
      type,
      isPublic: c.req.header('x-oss-object-acl')?.startsWith('public-read') ?? false,
    });
  }
  return stored ? sendFile(c, stored) : refuse(404, 'NoSuchKey');
}

const refuse = (status: number, code: string) =>
  new Response(`<?xml version="1.0" encoding="UTF-8"?>\n<Error><Code>${code}</Code></Error>`, {
    status,
    headers: { 'Content-Type': 'application/xml' },
  });

/** Straight from the network to the disk, however large. */
async function store(name: string, body: unknown, about: Pick<StoredObject, 'type' | 'isPublic'>): Promise<Response> {
  // Nothing is awaited between this test and the assignment, so two uploads at once cannot make
  // two folders. An exit handler may only do synchronous work, hence rmSync.
  if (!folder) {
    const made = mkdtempSync(join(tmpdir(), 'stored-objects-'));
    process.once('exit', () => rmSync(made, { recursive: true, force: true }));
    folder = made;
  }
  const file = join(folder, randomBytes(16).toString('hex'));
  try {
    // A request without a body is stored as an empty file.
    await pipeline(body ? Readable.fromWeb(body as ReadableStream) : Readable.from([]), createWriteStream(file));
  } catch {
    // An upload that breaks off leaves part of a file behind. It is removed, and an older object
    // under the same name stays as it was.
    await rm(file, { force: true });
    return refuse(400, 'IncompleteBody');
  }
  // The entry is switched to the finished file before the old one is deleted, so the name never
  // leads to a file that is already gone. Lookup and switch run without an await, so no other
  // upload comes between them.
  const replaced = objects().get(name);
  objects().set(name, { ...about, file, size: statSync(file).size });
  if (replaced) await rm(replaced.file, { force: true });
  return new Response(null);
}

function demoObject(key: string): StoredObject | undefined {
  const name = key.slice(DEMO_FOLDER.length);
  // The name must be one that the folder itself lists. Those are bare names, so a key with a slash
  // or `..` in it finds nothing.
  if (!key.startsWith(DEMO_FOLDER) || !readdirSync(PICTURES).includes(name)) return undefined;
  const file = join(PICTURES, name);
  return { file, type: types[extname(name)] ?? 'application/octet-stream', size: statSync(file).size, isPublic: true };
}

// A ticket's secret and token come from its id, so tickets outlive a restart of this server.
const derive = (text: string) => createHmac('sha256', signInPrivateKey).update(text).digest('base64url');

/**
 * The token carries the claims together with a proof made from them, so no ticket has to be
 * remembered here.
 */
function issueTicket(actions: string[]) {
  const expires = Date.now() + TICKET_LIFETIME;
  const accessKeyId = `STS.${randomBytes(12).toString('hex')}`;
  const claims = Buffer.from(JSON.stringify({ accessKeyId, actions, expires })).toString('base64url');
  return {
    accessKeyId,
    accessKeySecret: derive(accessKeyId),
    securityToken: `${claims}.${derive(claims)}`,
    expiration: new Date(expires).toISOString(),
  };
}

const Claims = z.object({ accessKeyId: z.string(), actions: z.array(z.string()), expires: z.number() });

/**
 * base64url contains no dot, so the split parts claims and proof cleanly. The proof is compared
 * before anything is parsed; a token that fails gives undefined.
 */
function readTicket(token: string) {
  const [claims = '', proof] = token.split('.');
  return proof === derive(claims) ? Claims.parse(JSON.parse(Buffer.from(claims, 'base64url').toString())) : undefined;
}

/** Why a signed request is refused, by the storage protocol's own codes; nothing when it is in order. */
function checkSignature(c: Context, bucket: string, key: string): string | undefined {
  const query = new URL(c.req.url).searchParams;
  // A signature comes either in the `Authorization` header or in the query of the address. The
  // form found here decides where the date and the token are read from.
  const inHeader = /^OSS ([^:]+):(.+)$/.exec(c.req.header('authorization') ?? '');
  const id = inHeader?.[1] ?? query.get('OSSAccessKeyId');
  const signature = inHeader?.[2] ?? query.get('Signature');
  if (!id || !signature) return 'AccessDenied';

  const date = (inHeader ? c.req.header('date') : query.get('Expires')) ?? '';
  // In the header form the date tells when the request was made, and 16 minutes off is too much.
  // In the address form it is the end of validity in seconds, hence the 1000. Both tests are
  // negated on purpose: an unreadable date becomes NaN, every comparison with NaN is false, and so
  // it counts as old.
  const isOld = inHeader ? !(Math.abs(Date.parse(date) - Date.now()) <= LARGEST_SKEW) : !(Number(date) * 1000 > Date.now());
  if (isOld) return inHeader ? 'RequestTimeTooSkewed' : 'AccessDenied';

  const ticket = readTicket((inHeader ? c.req.header('x-oss-security-token') : query.get('security-token')) ?? '');
  // This also catches a token that could not be read, as undefined never equals the id.
  if (ticket?.accessKeyId !== id) return 'InvalidAccessKeyId';
  if (ticket.expires <= Date.now()) return 'SecurityTokenExpired';
  // HEAD needs the same permission as GET.
  if (!ticket.actions.includes(c.req.method === 'PUT' ? 'PutObject' : 'GetObject')) return 'AccessDenied';

  // This text must match what the client signed to the last character. A missing header still
  // takes up its empty line, the `x-oss-` headers are sorted, and the key goes in decoded.
  const text = [
    c.req.method,
    c.req.header('content-md5') ?? '',
    c.req.header('content-type') ?? '',
    date,
    ...[...c.req.raw.headers]
      .filter(([name]) => name.startsWith('x-oss-'))
      .sort(byText)
      .map(([name, value]) => `${name}:${value}`),
    `/${bucket}/${key}${signedQuery(query)}`,
  ].join('\n');
  const own = createHmac('sha1', derive(id)).update(text).digest();
  const given = Buffer.from(signature, 'base64');
  // timingSafeEqual throws on buffers of different length, so the lengths are compared first.
  return given.length === own.length && timingSafeEqual(given, own) ? undefined : 'SignatureDoesNotMatch';
}

/**
 * Compares by character codes and not by the rules of a language, since both sides must arrive at
 * the same order.
 */
const byText = ([one]: [string, string], [other]: [string, string]) => (one < other ? -1 : 1);

/** The parameters that change what a request does; the app sends no others of this kind. */
function signedQuery(query: URLSearchParams): string {
  const signed = [...query].filter(([name]) => /^(security-token|acl|x-oss-.*|response-.*)$/.test(name)).sort(byText);
  // A parameter without a value is written as its bare name, so `acl=` gives `?acl`.
  return signed.length ? `?${signed.map(([name, value]) => (value ? `${name}=${value}` : name)).join('&')}` : '';
}
