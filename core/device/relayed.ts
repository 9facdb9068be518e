import { DEFAULT_OSS_DOMAIN, LOCAL_BACK_END } from '~/core/config/config';

/** Where a request goes, and with which headers: only the local back end's relay knows the hosts of its storage. */
export function relayed(url: string, headers: Record<string, string> = {}) {
  if (!LOCAL_BACK_END || !new URL(url).host.endsWith(`.${DEFAULT_OSS_DOMAIN}`)) return { url, headers };
  return {
    url: `${LOCAL_BACK_END}/_relay/fetch?url=${encodeURIComponent(url)}`,
    // Android sends no body without its type, so that stands here as well.
    headers: { ...headers, 'x-relay-headers': JSON.stringify(headers) },
  };
}
