import type { HttpBindings } from '@hono/node-server';
import type { Context, Hono, MiddlewareHandler } from 'hono';
import { setTimeout as wait } from 'node:timers/promises';
import { z } from 'zod';

import { lapses } from './lapses';
import { demoTable, resetDemoData } from './world/demoTable';
import { refuseIssued } from './world/signIns';

/** What goes wrong, and for which requests. */
const Fault = z.object({
  /** Found anywhere in the request's line, its `ServiceName` header or its body. */
  match: z.string(),
  /** In milliseconds. */
  delay: z.number().min(0).max(600_000).default(0),
  /** Closes the connection without a reply. */
  drop: z.boolean().default(false),
  /** The handler does its work first, and only its reply is lost or replaced. */
  after: z.boolean().default(false),
  status: z.number().int().min(200).max(599).optional(),
  headers: z.record(z.string(), z.string()).default({}),
  /** A text as it is, anything else as JSON. */
  reply: z.unknown().optional(),
  /** How many requests it meets; all, unless given. */
  times: z.number().int().positive().default(Infinity),
});
export type Fault = z.input<typeof Fault>;

const faults = demoTable(() => new Set<z.infer<typeof Fault>>());

/** Lets tests and people see how the app takes a slow, broken or refusing back end. */
export function serveFaults(app: Hono): void {
  app.post('/_relay/faults', async c => {
    const { data, error } = Fault.safeParse(await c.req.json().catch(() => undefined));
    if (!data) return c.json(error?.issues, 400);
    faults().add(data);
    return c.body(null, 204);
  });
  app.delete('/_relay/faults', c => {
    faults().clear();
    return c.body(null, 204);
  });
  app.get('/_relay/lapses', c => c.json([...lapses()]));
  /** Back to the demo data, without faults. */
  app.post('/_relay/reset', c => {
    resetDemoData();
    return c.body(null, 204);
  });
  /** As if the tokens handed out so far had run out: `login`, `session` or `service`. */
  app.delete('/_relay/tokens/:kind{login|session|service}', c => {
    refuseIssued(c.req.param('kind') as 'login' | 'session' | 'service');
    return c.body(null, 204);
  });
}

export const meetFaults: MiddlewareHandler = async (c, next) => {
  const fault = faults().size && !c.req.path.startsWith('/_relay/') ? await faultOf(c) : undefined;
  if (!fault) return next();
  fault.times -= 1;
  if (fault.times <= 0) faults().delete(fault);
  if (fault.after) await next();
  // A real timer, which a test on fake time would not wait for.
  if (fault.delay) await wait(fault.delay);
  if (fault.drop) {
    const { socket } = (c.env as HttpBindings).incoming;
    // A browser sends a request again by itself when not a byte has come back, and would have the work done twice.
    if (fault.after) socket.write('HTTP/1.1 200 OK\r\nContent-Length: 1\r\n\r\n');
    socket.destroy();
    return c.body(null);
  }
  if (fault.status === undefined && fault.reply === undefined) return fault.after ? undefined : next();
  const isText = typeof fault.reply === 'string';
  const headers = { 'Content-Type': isText ? 'text/html; charset=utf-8' : 'application/json', ...fault.headers };
  // What a handler has answered gives way only to an assignment.
  c.res = new Response(isText ? String(fault.reply) : JSON.stringify(fault.reply ?? {}), { status: fault.status, headers });
  return c.res;
};

async function faultOf(c: Context) {
  // Files are sent by PUT, and are too large to be searched.
  const body = c.req.method !== 'POST' ? '' : new TextDecoder().decode(await c.req.arrayBuffer());
  const text = `${c.req.method} ${c.req.url} ${c.req.header('ServiceName') ?? ''} ${body}`;
  return [...faults()].find(({ match }) => text.includes(match));
}
