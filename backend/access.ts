import type { HttpBindings } from '@hono/node-server';
import type { Context, Hono } from 'hono';
import type { IncomingMessage } from 'node:http';

/** Where the server listens: for this machine alone, unless somebody says otherwise. */
export const HOST = process.env.HOST || '127.0.0.1';

/** Other names by which this server is called, separated by commas. */
const ALLOWED_HOSTS = (process.env.ALLOWED_HOSTS ?? '').split(',');
const names = new Set(['localhost', '127.0.0.1', '::1', HOST, ...ALLOWED_HOSTS].map(name => name.trim().toLowerCase()).filter(Boolean));

/** What the app's pages need wherever they run. All else under `/_relay/` steers this server. */
const FOR_EVERY_PEER = new Set(['/_relay/fetch', '/_relay/cookies', '/_relay/zxing_reader.wasm']);

/** A call made within the process has no connection. One that the relay passes on keeps the connection of its page. */
export type Arrival = Partial<HttpBindings> & { isRelayed?: boolean };

const arrivalOf = (c: Context) => (c.env ?? {}) as Arrival;
const plain = (address = '') => address.replace(/^::ffff:/, '');

/** A stranger can point a name of their own at this machine, and their pages would then count as this server's. */
export function namesThisServer({ headers, socket }: IncomingMessage): boolean {
  const name = (headers.host ?? '')
    .toLowerCase()
    .replace(/:\d+$/, '')
    .replace(/^\[(.*)]$/, '$1');
  return names.has(name) || name === plain(socket.localAddress);
}

export const isFromOwnPage = ({ headers: { origin, host } }: IncomingMessage) => !origin || origin.replace(/^https?:\/\//, '') === host;

function isFromThisMachine({ socket: { remoteAddress, localAddress } }: IncomingMessage): boolean {
  return remoteAddress !== undefined && (/^(127\.|::1$)/.test(plain(remoteAddress)) || remoteAddress === localAddress);
}

/** Who may call this server at all, and who may steer it. */
export function guard(app: Hono): void {
  app.use(async (c, next) => {
    const { incoming } = arrivalOf(c);
    return !incoming || namesThisServer(incoming) ? next() : c.text('This host is not named in ALLOWED_HOSTS', 403);
  });
  // Matched by the router that also finds the handlers, so no spelling of a path reaches one and misses this.
  app.use('/_relay/*', async (c, next) => {
    const { incoming, isRelayed } = arrivalOf(c);
    if (isRelayed) return c.text('Not through the relay', 403);
    if (!incoming) return next();
    if (!isFromOwnPage(incoming)) return c.text('Only for pages of this server', 403);
    return FOR_EVERY_PEER.has(c.req.path) || isFromThisMachine(incoming) ? next() : c.text('Only for this machine', 403);
  });
}
