import { SCHEME_MICOR_API, SCHEME_MICOR_SERVICE, uniformRequest } from '~/core/api/requestUrl';
import { queryClient } from '~/core/query/queryClient';

/** Legacy lists cache a reply under its whole request, written as one text: `['request', url]`. */
const queryKey = ['request'];

/** Runs a request that is written as one text: one of the gateways' own, or a web address. */
export async function fetcher(url: string, init?: RequestInit): Promise<unknown> {
  const scheme = /^([a-z]+):/i.exec(url)?.[1]?.toLowerCase();
  if (scheme === SCHEME_MICOR_API || scheme === SCHEME_MICOR_SERVICE) return uniformRequest(url);
  if (scheme !== 'http' && scheme !== 'https') throw new Error(`Unsupport fetch url of '${url.split('?', 1)[0]}'`);
  const res = await fetch(url, init);
  if (!res.ok) throw Object.assign(new Error(`Fetch response error with status ${res.status}`), { res });
  return res.json();
}

queryClient.setQueryDefaults(queryKey, { queryFn: ({ queryKey: [, url], pageParam = url, signal }) => fetcher(String(pageParam), { signal }) });

/** For when nobody is signed in any more. */
export const emptyRequestCache = () => queryClient.removeQueries({ queryKey });
