import { DefaultMicroServiceContextPath, MicroApi, MicroService, type OlderOptions } from './older';

// A whole request written as one text, so that a cache can use it as its key and run it later.

export const SCHEME_MICOR_API = 'api';
export const SCHEME_MICOR_SERVICE = 'ms';

/** Marks the query keys that carry the request's options beside the path's own query. */
const INTERNAL = '__INTERNAL_';

interface BodyOptions {
  data?: object | string;
  contentType?: string;
}

export interface MicroApiUrlOptions extends BodyOptions {
  standard?: boolean;
  method?: string;
}

export interface MicroServiceUrlOptions extends BodyOptions {
  postResponseDataStatus?: string;
}

function toDataUri({ data, contentType }: BodyOptions) {
  if (data === undefined) return undefined;
  const [type, text] = typeof data === 'string' ? ['', data] : ['application/json', JSON.stringify(data)];
  return `data:${contentType ?? type},${encodeURIComponent(text)}`;
}

function fromDataUri(uri: string) {
  const [, type, body] = /^data:([^,]*),(.*)$/s.exec(uri) ?? [];
  // Only its start is quoted: the rest may be what somebody typed.
  if (type === undefined || body === undefined) throw new Error(`Not a vaid data uri of '${uri.slice(0, 16)}'`);
  if (!type.endsWith(';base64')) return { type, text: decodeURIComponent(body) };
  const bytes = Uint8Array.from(atob(body), char => char.charCodeAt(0));
  return { type: type.slice(0, -';base64'.length), text: new TextDecoder().decode(bytes) };
}

function build(scheme: string, url: string, options: Record<string, string | undefined>) {
  const [path = '', ...query] = url.split('?');
  const internal = new URLSearchParams();
  for (const [name, value] of Object.entries(options)) if (value !== undefined) internal.append(INTERNAL + name, value);
  const search = [query.join('?'), internal.toString()].filter(Boolean).join('&');
  return `${scheme}:${`/${path}`.replace(/\/{2,}/g, '/')}${search && `?${search}`}`;
}

export const buildMicroApiUrl = (url: string, options: MicroApiUrlOptions = {}) =>
  build(SCHEME_MICOR_API, url, {
    data: toDataUri(options),
    standard: options.standard ? '1' : undefined,
    method: options.method,
  });

export function buildMicroServiceUrl(url: string, options?: MicroServiceUrlOptions): string;
export function buildMicroServiceUrl(contextPath: string, url: string, options?: MicroServiceUrlOptions): string;
export function buildMicroServiceUrl(...args: [string, MicroServiceUrlOptions?] | [string, string, MicroServiceUrlOptions?]): string {
  const [contextPath, url, options = {}] =
    typeof args[1] === 'string' ? [args[0], args[1], args[2]] : [DefaultMicroServiceContextPath, args[0], args[1]];
  return build(SCHEME_MICOR_SERVICE, `${contextPath}/${url}`, {
    data: toDataUri(options),
    postResponseDataStatus: options.postResponseDataStatus,
  });
}

/** Runs the request that the text describes and gives the reply's data. */
export async function uniformRequest<T = unknown>(url: string, options: OlderOptions = {}): Promise<T> {
  const [, scheme, path = '', query = ''] = /^([^:]*):(?:\/\/[^/?]*)?([^?]*)\??(.*)$/s.exec(url) ?? [];
  if (scheme !== SCHEME_MICOR_API && scheme !== SCHEME_MICOR_SERVICE) throw new Error(`Unsupport url of ${url.split('?', 1)[0]}`);

  const isInternal = (part: string) => part.startsWith(INTERNAL);
  const parts = query ? query.split('&') : [];
  const own = parts.filter(part => !isInternal(part)).join('&');
  const internal = new URLSearchParams(parts.filter(isInternal).join('&'));
  const option = (name: string) => internal.get(INTERNAL + name) ?? undefined;

  const request = { ...options };
  const data = option('data');
  if (data !== undefined) {
    const { type, text } = fromDataUri(data);
    request.data = text;
    if (type) request.headers = { ...options.headers, 'content-type': type };
  }
  const withQuery = (at: string) => (own ? `${at}?${own}` : at);

  if (scheme === SCHEME_MICOR_API) {
    if (option('standard')) request.standard = true;
    request.method = option('method') ?? request.method;
    return (await MicroApi<T>(withQuery(path), request)).data;
  }
  const [contextPath = '', ...rest] = path.replace(/^\//, '').split('/');
  request.postResponseDataStatus = option('postResponseDataStatus') ?? request.postResponseDataStatus;
  return (await MicroService.v2Of(contextPath)<T>(withQuery(rest.join('/')), request)).data;
}

/** Runs a request that is written as one text: one of the gateways' own, or a web address. */
export async function fetcher(url: string, init?: RequestInit): Promise<unknown> {
  const scheme = /^([a-z]+):/i.exec(url)?.[1]?.toLowerCase();
  if (scheme === SCHEME_MICOR_API || scheme === SCHEME_MICOR_SERVICE) return uniformRequest(url);
  if (scheme !== 'http' && scheme !== 'https') throw new Error(`Unsupport fetch url of '${url.split('?', 1)[0]}'`);
  const res = await fetch(url, init);
  if (!res.ok) throw Object.assign(new Error(`Fetch response error with status ${res.status}`), { res });
  return res.json();
}
