import { MICRO_API_BASE_URL, MICRO_SERVICE_ACCESS_KEY, MICRO_SERVICE_BASE_URL } from '~/core/config/config';
import { MicroApiError } from '~/core/errors/errors';
import { asNoticeError } from '~/core/errors/errorWording';

import { olderMicroGateway, olderServiceGateway } from './backEnds';
import { microApi, serviceTokenManager } from './clients';
import { isMicroApiStandardData, MicroApiStandardContextPath } from './envelope';
import { address, send, type BackEnd, type Request } from './pipeline';

// The clients of the legacy screens: the same gateways, with replies and errors in the form that these know.

export interface OlderOptions extends Pick<Request, 'method' | 'headers' | 'signal' | 'timeout'> {
  url?: string;
  /** Become the query; absent values are left out. */
  params?: object;
  /** A record travels as JSON, a text form-encoded, a form as multipart. */
  data?: unknown;
  /** Micro-API only: expect the standard envelope and give what it holds. */
  standard?: boolean;
  /** Microservice gateway only: the `status` that the reply must have, as text. */
  postResponseDataStatus?: string;
}

export interface OlderReply<T> {
  data: T;
  status: number;
  headers: Headers;
}

function olderClient(to: BackEnd, read: (body: unknown, options: OlderOptions) => unknown) {
  const request = <T = unknown>(options: OlderOptions): Promise<OlderReply<T>> => {
    const { url, method, params, data, headers, signal, timeout } = options;
    const content = typeof data === 'string' || data instanceof FormData ? { body: data } : { json: data };
    return send(to, { path: url, method, query: params, headers, signal, timeout, ...content }, reply => ({
      data: read(reply.data, options) as T,
      status: reply.status,
      headers: reply.headers,
    }));
  };
  const call = <T = unknown>(url: string | OlderOptions, options?: OlderOptions) =>
    request<T>(typeof url === 'string' ? { ...options, url } : url);
  return Object.assign(call, {
    request,
    get: <T = unknown>(url: string, options?: OlderOptions) => request<T>({ ...options, url, method: 'get' }),
    post: <T = unknown>(url: string, data?: unknown, options?: OlderOptions) => request<T>({ ...options, url, data, method: 'post' }),
  });
}

const fieldsOf = (body: unknown) => (typeof body === 'object' ? (body as Record<string, unknown> | null) : null);

function withStatus(body: unknown, { postResponseDataStatus: expected }: OlderOptions) {
  if (expected === undefined) return body;
  const fields = fieldsOf(body);
  if (!fields || !('status' in fields)) throw new Error('Response data dont contain status property, cant post processing');
  if (String(fields.status) === expected) return body;
  throw typeof fields.message === 'string' ? asNoticeError(fields.message) : new Error(`Response data status not match ${expected}`);
}

export const DefaultMicroServiceContextPath = 'rest-service';

const contexts = new Map<string, ReturnType<typeof olderClient>>();

function clientOf(contextPath: string) {
  const base = address(MICRO_SERVICE_BASE_URL, { path: contextPath });
  const known = contexts.get(base);
  if (known) return known;
  const client = olderClient(olderServiceGateway(base, MICRO_SERVICE_ACCESS_KEY, serviceTokenManager), withStatus);
  contexts.set(base, client);
  return client;
}

/** The microservice gateway, one client per context path. */
export const MicroService = { v1: clientOf(DefaultMicroServiceContextPath), v2Of: clientOf };

const isStandardPath = (url = '') => MicroApiStandardContextPath.includes(url.replace(/^\//, '').split(/[/?]/, 1)[0]!);

function unwrap(body: unknown, { url, standard = isStandardPath(url) }: OlderOptions) {
  if (!standard) return body;
  if (!isMicroApiStandardData(body)) throw new Error('Expect standard micro-api reponse data, but not');
  if (body.code !== 200) throw new MicroApiError(body.code, body.data.message);
  return body.data;
}

/** The micro-API gateway. */
export const MicroApi = Object.assign(olderClient(olderMicroGateway(MICRO_API_BASE_URL, microApi.backEnd.report), unwrap), {
  getUrl: (path: string) => address(MICRO_API_BASE_URL, { path }),
});

export { LegacyMicroApiError as MicroApiError, LegacyMicroServiceError as MicroServiceError } from './olderErrors';
