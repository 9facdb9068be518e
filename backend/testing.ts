import { serve } from '@hono/node-server';
import type { AddressInfo } from 'node:net';

import { createApp } from './app';
import { findUser } from './world/organisations';
import { signIn } from './world/signIns';

// The address is known at once, and the app reads it when it loads: import this file before the app's own.
const server = serve({ fetch: createApp().fetch, port: 0 });
const origin = `http://localhost:${(server.address() as AddressInfo).port}`;
process.env.EXPO_PUBLIC_ORIGIN = origin;
afterAll(() => server.close());
afterEach(() => fetch(`${origin}/_relay/faults`, { method: 'DELETE' }));

/** A login token, as sign-in hands it out. */
export function loginTokenOf(userNo: string) {
  const user = findUser(userNo);
  if (!user) throw new Error(`No account ${userNo}`);
  return signIn(user).token;
}

interface Fault {
  /** Found in a request's line, service name or body. */
  match: string;
  delay?: number;
  drop?: boolean;
  status?: number;
  headers?: Record<string, string>;
  reply?: unknown;
  times?: number;
}

/** Lets matching requests go wrong until the end of the test. */
export const fault = (what: Fault) => fetch(`${origin}/_relay/faults`, { method: 'POST', body: JSON.stringify(what) });
