/** @jest-environment node */
import { serve } from '@hono/node-server';
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer, request, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';

import { createApp } from './app';
import { passUpgrades } from './bundler';

/**
 * Built with neither `bundler` nor `dist`, so no app pages stand behind the services. Requests
 * enter through `app.request`, without a port.
 */
const app = createApp();
const OWN = '192.168.1.5';
const STRANGER = '192.168.1.66';

/** As over a connection from `peer`. */
async function statusOf(line: string, { peer = '127.0.0.1', host = 'localhost:8080', origin = '' } = {}) {
  const [method, path] = line.split(' ');
  const socket = { remoteAddress: peer, localAddress: peer.startsWith('192.') ? OWN : peer };
  // The guard reads host, origin and socket from `incoming`. Without it, the call would pass as
  // one made within the process.
  return (await app.request(`http://${host}${path}`, { method }, { incoming: { headers: { host, origin }, socket } })).status;
}

/**
 * In the last entry `%5F` spells the underscore, so the guard must match the decoded path.
 */
const steering = [
  'POST /_relay/faults',
  'DELETE /_relay/faults',
  'POST /_relay/reset',
  'GET /_relay/desk',
  'POST /_relay/push',
  'POST /_relay/upgrade',
  'DELETE /_relay/tokens/login',
  'PUT /_relay/phrase',
  'GET /%5Frelay/desk',
];

test.each(steering)('%s is for this machine alone', async line => {
  expect(await statusOf(line, { peer: STRANGER })).toBe(403);
  // The guard refuses with 403 only, so a 400 also shows that the request got past it.
  for (const peer of ['127.0.0.1', '::1', '::ffff:127.0.0.1', OWN]) expect([200, 204, 400]).toContain(await statusOf(line, { peer }));
});

test('a phone in the network gets what the app needs', async () => {
  // The host is the address at which the connection arrives, which `namesThisServer` accepts
  // without an entry in ALLOWED_HOSTS.
  const phone = { peer: STRANGER, host: `${OWN}:8080`, origin: `http://${OWN}:8080` };
  expect(await statusOf('GET /_relay/fetch?url=/web/app/qvz/agreement/privacy.html', phone)).toBe(200);
  expect(await statusOf('DELETE /_relay/cookies', phone)).toBe(204);
});

// The peer is local in each row, so only the names decide. The text 'null' is not an absent
// origin. With evil.example in both places the origin matches the host, and the check of the host
// alone refuses it.
test.each([
  ['localhost:8080', 'http://localhost:8080', 204],
  ['[::1]:8080', 'http://[::1]:8080', 204],
  ['localhost:8080', 'http://evil.example', 403],
  ['localhost:8080', 'null', 403],
  ['evil.example:8080', 'http://evil.example:8080', 403],
  ['localhost.evil.example', '', 403],
  ['files.storage.invalid', '', 403],
])('Host %s with Origin "%s": %i', async (host, origin, status) => {
  expect(await statusOf('DELETE /_relay/faults', { host, origin })).toBe(status);
});

test('a foreign host gets no service either', async () => {
  expect(await statusOf('GET /web/app/qvz/agreement/privacy.html', { host: 'evil.example' })).toBe(403);
});

// `%25` is a percent sign: reading the query turns `%255F` into `%5F`, which in a path spells the
// underscore again.
test.each(['/_relay/desk', '/%255Frelay/desk', '/a/../%255frelay/desk', 'https://files.storage.invalid/%255Frelay/desk'])(
  'the relay does not lead to %s',
  async url => {
    expect(await statusOf(`GET /_relay/fetch?url=${url}`)).toBe(403);
  },
);

describe('in front of the bundler', () => {
  const portOf = (server: Server) => (server.address() as AddressInfo).port;
  const bundler = createServer((asked, reply) => reply.end(`bundler ${asked.url}`));
  // A bare 101 reply is enough for the client's 'upgrade' event; no frames follow.
  bundler.on('upgrade', (_, socket) => socket.end('HTTP/1.1 101 Switching Protocols\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n'));
  let server: Server;

  beforeAll(async () => {
    // The bundler must listen first, since its port becomes part of the address that the app gets.
    await once(bundler.listen(0, '127.0.0.1'), 'listening');
    const address = `http://127.0.0.1:${portOf(bundler)}`;
    server = serve({ fetch: createApp({ bundler: address }).fetch, hostname: '127.0.0.1', port: 0 }) as Server;
    passUpgrades(server, address);
    // Nothing may be awaited between `serve` and this line, or 'listening' could have passed
    // before anybody waits for it.
    await once(server, 'listening');
  });
  afterAll(() => [server, bundler].forEach(each => each.close()));

  test('a path cannot name another host', async () => {
    // Resolved as a relative URL, a path with two leading slashes would name a host, here this
    // very server. The reply shows that the bundler got it unchanged.
    const path = `//127.0.0.1:${portOf(server)}/_relay/desk`;
    expect(await (await fetch(`http://127.0.0.1:${portOf(server)}${path}`)).text()).toBe(`bundler ${path}`);
  });

  test.each([
    ['localhost', 'http://localhost', true],
    ['localhost', 'http://evil.example', false],
    ['evil.example', 'http://evil.example', false],
  ])('a web socket to %s from %s opens: %s', async (host, origin, opens) => {
    const headers = { host, origin, connection: 'Upgrade', upgrade: 'websocket' };
    const asked = request({ host: '127.0.0.1', port: portOf(server), headers }).end();
    // `once` rejects when the request emits an error, which counts below as not opened. Destroying
    // the socket leaves no connection open.
    const opened = once(asked, 'upgrade').then(([, socket]) => Boolean(socket.destroy()));
    expect(await opened.catch(() => false)).toBe(opens);
  });
});

// On Linux 127.0.0.2 is another address of this machine, also of one that has no network.
(process.platform === 'linux' ? test : test.skip).each([
  [{}, 'no answer'],
  [{ HOST: '0.0.0.0' }, 200],
])('started with %j, another address gets %s', async (settings, outcome) => {
  const env = { ...process.env, HOST: '', PORT: '0', ...settings };
  const server = spawn(process.execPath, ['--import', 'tsx', 'backend/server.ts'], { env, stdio: ['ignore', 'pipe', 'inherit'] });
  try {
    const address = /http:\S+/.exec(String(await once(server.stdout, 'data')))![0];
    const ask = async (name: string) => (await fetch(`${address.replace('localhost', name)}/web/app/qvz/agreement/style.css`)).status;
    // Shows that the server is up, so that 'no answer' on the next line can only concern the other
    // address.
    expect(await ask('localhost')).toBe(200);
    expect(await ask('127.0.0.2').catch(() => 'no answer')).toBe(outcome);
  } finally {
    server.kill();
    await once(server, 'exit');
  }
});
