import { hmac } from '@noble/hashes/hmac.js';
import { sha1 } from '@noble/hashes/legacy.js';
import { utf8ToBytes } from '@noble/hashes/utils.js';

import { splitSubresourceQuery } from './objectAddress';

/** What storage requests are signed with, usually for a limited time. */
export interface OSSAccess {
  accessKeyId: string;
  accessKeySecret: string;
  /** Goes out with every request that temporary credentials sign. */
  securityToken?: string;
  actions?: readonly string[];
  expiration?: Date;
  /** By how much the phone's clock is behind, in milliseconds. The storage refuses what is signed at another time than its own. */
  lag?: number;
}

export const timeFor = ({ lag = 0 }: OSSAccess) => Date.now() + lag;

/** A request to the storage; signing completes it in place. */
export interface OSSRequest {
  endpoint: string;
  bucket: string;
  /** The object's name as the storage keeps it, without any escapes. */
  object: string;
  query?: URLSearchParams;
  headers?: Headers;
  method: 'PUT' | 'HEAD' | 'GET';
}

const byName = ([one]: readonly [string, string], [other]: readonly [string, string]) => (one < other ? -1 : Number(one > other));

export function getCanonicalizedOSSHeaders(headers: Headers) {
  const lines: [string, string][] = [];
  headers.forEach((value, name) => {
    if (/^x-oss-/i.test(name)) lines.push([name.toLowerCase().trimEnd(), value.trimStart()]);
  });
  return lines
    .sort(byName)
    .map(line => line.join(':'))
    .join('\n');
}

export function getCanonicalizedResource(bucket?: string, object = '', query?: URLSearchParams) {
  const path = bucket ? `/${bucket}/${object}` : '/';
  const [subresources] = query ? splitSubresourceQuery(query) : [[]];
  const texts = subresources.map(([name, value]) => (value ? `${name}=${value}` : name)).sort();
  return texts.length ? `${path}?${texts.join('&')}` : path;
}

interface ToSign {
  accessKeySecret: string;
  verb: string;
  contentMD5?: string | null;
  contentType?: string | null;
  date: string;
  /** The canonical headers. */
  header?: string;
  /** The canonical resource. */
  resource: string;
}

export async function signature({ accessKeySecret, verb, contentMD5, contentType, date, header, resource }: ToSign) {
  const text = [verb, contentMD5 ?? '', contentType ?? '', date, ...(header ? [header] : []), resource].join('\n');
  return btoa(String.fromCharCode(...hmac(sha1, utf8ToBytes(accessKeySecret), utf8ToBytes(text))));
}

const sign = ({ accessKeySecret }: OSSAccess, { method, bucket, object, query, headers }: OSSRequest, date: string) =>
  signature({
    accessKeySecret,
    verb: method,
    contentMD5: headers?.get('Content-MD5'),
    contentType: headers?.get('Content-Type'),
    date,
    header: headers && getCanonicalizedOSSHeaders(headers),
    resource: getCanonicalizedResource(bucket, object, query),
  });

export async function authorizeRequestHeader(request: OSSRequest, access: OSSAccess) {
  const headers = (request.headers ??= new Headers());
  if (access.securityToken) headers.set('x-oss-security-token', access.securityToken);
  const date = headers.get('Date') ?? new Date(timeFor(access)).toUTCString();
  headers.set('Date', date);
  headers.set('Authorization', `OSS ${access.accessKeyId}:${await sign(access, request, date)}`);
  return request;
}

/** Makes an address that anybody may use until it expires, `maxAge` seconds from now. */
export async function authorizeRequestQuery(request: OSSRequest, access: OSSAccess, { maxAge = 1800 } = {}) {
  const query = (request.query ??= new URLSearchParams());
  query.set('OSSAccessKeyId', access.accessKeyId);
  if (access.securityToken) query.set('security-token', access.securityToken);
  const expires = query.get('Expires') ?? String(Math.floor(timeFor(access) / 1000) + maxAge);
  query.set('Expires', expires);
  query.set('Signature', await sign(access, request, expires));
  return request;
}
