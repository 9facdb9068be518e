import { serve } from '@hono/node-server';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';

import { createApp } from '~/backend/app';
import type { Fault } from '~/backend/faults';
import { resetDemoData } from '~/backend/world/demoTable';
import { findUser } from '~/backend/world/organisations';
import { refuseIssued, signIn } from '~/backend/world/signIns';
import { serviceTokenManager } from '~/core/api/clients';
import { clearLoginToken, setLoginToken } from '~/core/login/loginToken';

interface Sent {
  /** As in "POST /path?query". */
  line: string;
  headers: Headers;
  body: unknown;
}

/** For tests: puts the local back end, over real HTTP, behind the address that the tests' settings name. */
export function startLocalBackEnd() {
  const network = fetch;
  const server = serve({ fetch: createApp().fetch, hostname: '127.0.0.1', port: 0 }) as Server;
  const at = () => `http://localhost:${(server.address() as AddressInfo).port}`;
  let cookie = '';
  const sent: Sent[] = [];

  beforeAll(async () => {
    if (!server.listening) await new Promise(ready => server.once('listening', ready));
    globalThis.fetch = async (url, init) => {
      const path = String(url).replace(/^http:\/\/localhost(?=\/)/, '');
      const headers = new Headers(init?.headers);
      sent.push({ line: `${init?.method} ${path}`, headers, body: init?.body });
      // A phone keeps cookies by itself.
      if (init?.credentials === 'include') headers.set('cookie', cookie);
      const reply = await network(at() + path, { ...init, headers });
      cookie = reply.headers.getSetCookie()[0]?.split(';')[0] ?? cookie;
      return reply;
    };
  });
  beforeEach(resetDemoData);
  afterEach(() => {
    serviceTokenManager.invalid();
    clearLoginToken();
    sent.length = 0;
  });
  afterAll(() => {
    globalThis.fetch = network;
    server.close();
    // After a cancelled call the client opens a spare connection, which `close` waits for.
    server.closeAllConnections();
  });

  return {
    sent,
    signIn(userNo = 'demo') {
      const { token, session } = signIn(findUser(userNo)!);
      cookie = `SESSION=${session}`;
      setLoginToken(token);
    },
    /** As if the service tokens handed out so far had run out. */
    refuseServiceTokens: () => refuseIssued('service'),
    fail: (fault: Fault) =>
      network(`${at()}/_relay/faults`, {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify(fault),
      }),
  };
}
