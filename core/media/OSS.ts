import { z } from 'zod';

import { DEFAULT_OSS_DOMAIN, DEFAULT_OSS_REGION } from '~/core/config/config';
import { fullFetch } from '~/core/device/fullFetch';
import { sendBody, type BodyRequest } from '~/core/device/sendBody';

import { formatOSSURL, normalizeObjectName, type Query } from './objectAddress';
import { authorizeRequestHeader, authorizeRequestQuery, timeFor, type OSSAccess, type OSSRequest } from './signature';

export const OSSActions = { PutObject: 'PutObject', GetObject: 'GetObject' } as const;

export const OSSAcl = { default: 'default', private: 'private', publicRead: 'public-read', publicReadWrite: 'public-read-write' } as const;
export const ACL_HEADER_NAME = 'x-oss-object-acl';

export type GetAccess = (actions: readonly string[]) => Promise<OSSAccess>;

/** A name of the caller's choice, or the very key of an object that exists. */
export type ObjectName = string | { key: string };

interface Options {
  query?: Query;
  /** Overrides the client's own setting. */
  authorization?: boolean;
}

const UploadSource = z.object({ uri: z.string(), type: z.string().optional() });

/** One bucket of the object storage. */
export class OSS {
  readonly bucket: string;
  readonly endpoint: string;
  readonly authorization: boolean;
  readonly getAccess: GetAccess;

  constructor({
    region = DEFAULT_OSS_REGION,
    endpoint = `${region}.${DEFAULT_OSS_DOMAIN}`,
    bucket,
    authorization = true,
    getAccess,
  }: {
    region?: string;
    endpoint?: string;
    bucket: string;
    authorization?: boolean;
    getAccess: GetAccess;
  }) {
    this.bucket = bucket;
    this.endpoint = endpoint;
    this.authorization = authorization;
    this.getAccess = getAccess;
  }

  /** Stores a local file or the content of a `data:` address, and gives the object's address. */
  async putObject(
    name: ObjectName,
    source: z.infer<typeof UploadSource>,
    {
      acl,
      headers: given,
      signal,
      onProgress,
      ...options
    }: Options & { acl?: keyof typeof OSSAcl; headers?: RequestInit['headers'] } & Pick<BodyRequest, 'signal' | 'onProgress'> = {},
  ) {
    const { uri, type } = UploadSource.parse(source);
    const [, typeOfData, data] = /^data:([^;,]*)[^,]*,(.*)$/s.exec(uri) ?? [];
    const headers = new Headers(given);
    if (!headers.has('Content-Type')) headers.set('Content-Type', type ?? (typeOfData || 'application/octet-stream'));
    if (acl) headers.set(ACL_HEADER_NAME, OSSAcl[acl]);

    const request = this.#request('PUT', name, options, headers);
    if (options.authorization ?? this.authorization) await authorizeRequestHeader(request, await this.getAccess([OSSActions.PutObject]));
    const url = addressOf(request);
    const body = data === undefined ? { uri } : base64toArrayBuffer(data);
    const reply = await sendBody(url, { method: 'PUT', headers: Object.fromEntries(headers), body, signal, onProgress });
    if (reply.status < 200 || reply.status > 299) {
      const told = data === undefined ? '' : `:${reply.statusText}`;
      throw new Error(`[OSS] put object failed with status ${reply.status}${told}, ${reply.text}`);
    }
    return { url };
  }

  async headObject(name: ObjectName, options: Options & { headers?: RequestInit['headers'] } = {}) {
    const request = this.#request('HEAD', name, options, new Headers(options.headers));
    if (options.authorization ?? this.authorization) await authorizeRequestHeader(request, await this.getAccess([OSSActions.GetObject]));
    const reply = await fullFetch(addressOf(request), { method: 'HEAD', headers: request.headers });
    if (reply.status !== 200 && reply.status !== 304) {
      const text = await reply.text().catch(() => '');
      throw new Error(`[OSS] head object failed with status ${reply.status}${text && `, ${text}`}`);
    }
    return { headers: reply.headers };
  }

  /** An address that shows the object for half an hour, whoever may read it. */
  async getObjectURL(name: ObjectName, options: Options = {}) {
    const request = this.#request('GET', name, options);
    if (options.authorization ?? this.authorization) await authorizeRequestQuery(request, await this.getAccess([OSSActions.GetObject]));
    return addressOf(request);
  }

  #request(method: OSSRequest['method'], name: ObjectName, { query }: Options, headers?: Headers): OSSRequest {
    const object = typeof name === 'string' ? normalizeObjectName(name) : name.key;
    return {
      endpoint: this.endpoint,
      bucket: this.bucket,
      object,
      query: query === undefined ? undefined : new URLSearchParams(query),
      headers,
      method,
    };
  }
}

const addressOf = ({ bucket, endpoint, object, query }: OSSRequest) => formatOSSURL(bucket, endpoint, object, query);

export const base64toArrayBuffer = (text: string): ArrayBuffer => Uint8Array.from(atob(text), char => char.charCodeAt(0)).buffer;

export const isActionsMatch = (granted: readonly string[], wanted: readonly string[]) => wanted.every(action => granted.includes(action));

/** Also when the server gave a time that nobody can read: better to ask too often than never again. */
export const isAccessExpired = (access: OSSAccess) => access.expiration !== undefined && !(access.expiration.getTime() >= timeFor(access));
