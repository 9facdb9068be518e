/** The back end's relay sends the headers and hands back those of the reply, which a `Response` would not take. */
export async function fullFetch(url: string, { headers, ...init }: RequestInit) {
  const reply = await fetch('/_relay/fetch', {
    ...init,
    headers: { 'x-relay-url': url, 'x-relay-headers': JSON.stringify(Object.fromEntries(new Headers(headers))) },
  });
  const { status, statusText } = reply;
  const shown = reply.headers.get('x-relay-response-headers');
  return { status, statusText, headers: new Headers(JSON.parse(shown ?? '{}')), text: () => reply.text() };
}
