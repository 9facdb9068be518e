import { relayed } from './relayed';

/** `fetch`, where a request sets or a reply shows headers that a browser keeps from pages, such as cookies. */
export function fullFetch(
  address: string,
  { headers: given, ...init }: RequestInit,
): Promise<Pick<Response, 'status' | 'statusText' | 'headers' | 'text'>> {
  const { url, headers } = relayed(address, Object.fromEntries(new Headers(given)));
  return fetch(url, { ...init, headers });
}
