import { SCHEME_MICOR_API, SCHEME_MICOR_SERVICE, uniformRequest } from '~/core/api/requestUrl';
import { queryClient } from '~/core/query/queryClient';
import { REQUEST } from '~/core/query/useRequest';

/** All that `useRequest` and the paged lists cache. A key `['request', url]` needs no function of its own: its text is the request. */
const queryKey = [REQUEST];

/** Runs a request that is written as one text: one of the gateways' own, or a web address. */
export async function fetcher(url: string, init?: RequestInit): Promise<unknown> {
  const scheme = /^([a-z]+):/i.exec(url)?.[1]?.toLowerCase();
  if (scheme === SCHEME_MICOR_API || scheme === SCHEME_MICOR_SERVICE) return uniformRequest(url);
  if (scheme !== 'http' && scheme !== 'https') throw new Error(`Unsupport fetch url of '${url.split('?', 1)[0]}'`);
  const res = await fetch(url, init);
  if (!res.ok) throw Object.assign(new Error(`Fetch response error with status ${res.status}`), { res });
  return res.json();
}

queryClient.setQueryDefaults(queryKey, {
  // The cache takes a reply without data for a failure.
  queryFn: async ({ queryKey: [, url], pageParam = url, signal }) => (await fetcher(String(pageParam), { signal })) ?? null,
});

/** For when nobody is signed in any more. */
export const emptyRequestCache = () => queryClient.removeQueries({ queryKey });
