import type { Hono } from 'hono';
import { proxy } from 'hono/proxy';
import { request, type Server } from 'node:http';

import { isFromOwnPage, namesThisServer } from './access';

/** Sends whatever no service answers to the bundler's development server. */
export function passToBundler(app: Hono, bundler: string): void {
  app.all('*', async c => {
    const { pathname, search } = new URL(c.req.url);
    try {
      // Without an origin the bundler takes the request for one of its own page's.
      const headers = { ...c.req.header(), origin: undefined, host: undefined };
      // Joined as text: resolved against the bundler's address, a path that begins with two slashes would name another host.
      return await proxy(new URL(bundler).origin + pathname + search, { raw: c.req.raw, headers });
    } catch {
      return c.text(`The bundler at ${bundler} does not answer yet. Reload in a moment.`, 502);
    }
  });
}

/** Hot reload runs over web sockets. */
export function passUpgrades(server: Server, bundler: string): void {
  const { hostname, port, host, origin } = new URL(bundler);
  server.on('upgrade', (incoming, socket, head) => {
    if (!namesThisServer(incoming) || !isFromOwnPage(incoming)) return void socket.destroy();
    const headers = { ...incoming.headers, host, origin };
    const outgoing = request({ hostname, port, path: incoming.url, method: incoming.method, headers });
    outgoing.on('upgrade', (reply, peer, first) => {
      const lines = reply.rawHeaders.reduce((text, part, at) => text + part + (at % 2 ? '\r\n' : ': '), '');
      socket.write(`HTTP/1.1 101 Switching Protocols\r\n${lines}\r\n`);
      socket.write(first);
      peer.write(head);
      peer.pipe(socket).pipe(peer);
      peer.on('error', () => socket.destroy());
    });
    outgoing.on('response', () => socket.destroy());
    outgoing.on('error', () => socket.destroy());
    socket.on('error', () => outgoing.destroy());
    outgoing.end();
  });
}
