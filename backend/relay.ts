import type { Context, Hono } from 'hono';
import { getCookie } from 'hono/cookie';
import { z } from 'zod';

import type { Arrival } from './access';
import { isStorageHost } from './world/storage';

/** Hosts besides this server that pages may reach through the relay, separated by commas. */
const HOSTS = new Set((process.env.RELAY_HOSTS ?? '').split(',').filter(Boolean));

const Cookie = z.object({
  name: z.string().regex(/^[\w!#$%&'*.^`|~+-]+$/),
  value: z.string().regex(/^[^\s",;\\]*$/),
  path: z
    .string()
    .regex(/^\/[^\s;]*$/)
    .default('/'),
  expires: z.coerce.date().optional(),
});
const Cookies = z.object({ cookies: z.array(Cookie) });
const Names = z.object({ names: z.array(Cookie.shape.name) });

/** Does for the app's own pages what a phone may do and a page may not: read and set cookies, send any header. */
export function serveRelay(app: Hono): void {
  app.all('/_relay/fetch', async c => {
    const request = await relayed(c).catch(() => undefined);
    if (!request) return c.text('x-relay-url, x-relay-headers or the body cannot be read', 400);
    const { host } = new URL(request.url);
    const isOwn = host === new URL(c.req.url).host;
    const isHere = isOwn || (isStorageHost(host) && !HOSTS.has(host));
    if (!isHere && !HOSTS.has(host)) return c.text(`Not relayed to ${host}`, 403);
    // The browser keeps this server's cookies itself, as it does without the relay.
    if (isOwn && !request.headers.has('cookie')) request.headers.set('cookie', c.req.header('cookie') ?? '');
    const arrival: Arrival = { ...(c.env as Arrival), isRelayed: true };
    const reply = await (isHere ? app.fetch(request, arrival) : fetch(request).catch(() => undefined));
    return reply ? passedOn(reply, isOwn) : c.text(`${host} does not answer`, 502);
  });

  app.post('/_relay/cookies', async c => {
    const { data } = Cookies.safeParse(await c.req.json().catch(() => undefined));
    if (!data) return c.text('No cookies that can be set', 400);
    for (const { name, value, path, expires } of data.cookies) {
      const end = expires ? `; Expires=${expires.toUTCString()}` : '';
      c.header('Set-Cookie', `${name}=${value}; Path=${path}${end}; HttpOnly; SameSite=Lax`, { append: true });
    }
    return c.body(null, 204);
  });

  app.delete('/_relay/cookies', async c => {
    const { data } = Names.safeParse(await c.req.json().catch(() => undefined));
    for (const name of data?.names ?? Object.keys(getCookie(c))) {
      c.header('Set-Cookie', `${name}=; Path=/; Max-Age=0`, { append: true });
    }
    return c.body(null, 204);
  });
}

/** What a page loads by address alone, as a picture or a video, names its target in the query. */
async function relayed(c: Context): Promise<Request> {
  const { method } = c.req;
  const headers = new Headers(JSON.parse(c.req.header('x-relay-headers') ?? '{}') as Record<string, string>);
  for (const name of ['content-type', 'content-length', 'range']) {
    const value = c.req.header(name);
    if (value && !headers.has(name)) headers.set(name, value);
  }
  const url = new URL(c.req.header('x-relay-url') ?? c.req.query('url') ?? '', c.req.url);
  const body = method === 'GET' || method === 'HEAD' ? undefined : c.req.raw.body;
  return new Request(url, { method, headers, body, duplex: 'half', redirect: 'manual' } as RequestInit);
}

/** All headers travel as text, since a page is shown only some of them. */
function passedOn(reply: Response, isOwn: boolean): Response {
  const cookies = reply.headers.getSetCookie();
  const shown = { ...Object.fromEntries(reply.headers), ...(cookies.length && { 'set-cookie': cookies.join(', ') }) };
  const headers = new Headers({
    'Content-Type': reply.headers.get('content-type') ?? 'application/octet-stream',
    'x-relay-response-headers': JSON.stringify(shown),
    // An uploaded file that is opened as a page must not act as one of this server's own.
    'Content-Security-Policy': "script-src 'none'",
  });
  for (const name of ['content-range', 'accept-ranges']) {
    const value = reply.headers.get(name);
    if (value) headers.set(name, value);
  }
  if (isOwn) for (const cookie of cookies) headers.append('Set-Cookie', cookie);
  return new Response(reply.body, { status: reply.status, headers });
}
