import { relayed } from './relayed';

/** The back end's relay sends the headers and hands back those of the reply, which a `Response` would not take. */
export async function fullFetch(address: string, { headers: given, ...init }: RequestInit) {
  const { url, headers } = relayed(address, Object.fromEntries(new Headers(given)));
  const reply = await fetch(url, { ...init, headers });
  const { status, statusText } = reply;
  const shown = reply.headers.get('x-relay-response-headers');
  return { status, statusText, headers: new Headers(JSON.parse(shown ?? '{}')), text: () => reply.text() };
}
