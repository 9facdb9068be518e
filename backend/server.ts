import { serve } from '@hono/node-server';
import type { Server } from 'node:http';
import { join } from 'node:path';

import { HOST } from './access';
import { createApp } from './app';
import { passUpgrades } from './bundler';
import { workAhead } from './workAhead';
import { CODE, DEMO_PASSWORD } from './world/accounts';
import { demoAccounts } from './world/organisations';

const port = Number(process.env.PORT ?? 8080);
const bundler = process.env.DEV_BUNDLER;
const dist = process.env.DIST ?? join(__dirname, '..', 'dist');
const name = ['127.0.0.1', '0.0.0.0', '::'].includes(HOST) ? 'localhost' : HOST.replace(/.*:.*/, '[$&]');

// A cleaning order travels in the query, up to 64 KB of it, and the address counts among the headers.
const serverOptions = { maxHeaderSize: 80 * 1024 };

const server = serve({ fetch: createApp({ bundler, dist }).fetch, hostname: HOST, port, serverOptions }, ({ port }) => {
  const accounts = demoAccounts.map(([userNo]) => userNo).join(', ');
  console.log(`Tavrin is at http://${name}:${port}\nDemo accounts: ${accounts}\nPassword ${DEMO_PASSWORD}, code for demomfa ${CODE}`);
  workAhead().catch(console.error);
}) as Server;
if (bundler) passUpgrades(server, bundler);

// A restart must get the port at once, also while a page keeps its connection open.
for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => {
    server.close(() => process.exit(0));
    server.closeAllConnections();
    setTimeout(() => process.exit(0), 500).unref();
  });
}
