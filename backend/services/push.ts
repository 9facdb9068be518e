import type { Hono } from 'hono';
import { streamSSE } from 'hono/streaming';
import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { z } from 'zod';

const Push = z.object({
  title: z.string().min(1),
  body: z.string().default(''),
  /** What it is about: "alarm" leads to the alarms. */
  service: z.string().optional(),
  /** A user's number; everybody gets it unless given. */
  account: z.string().optional(),
});

/** Pages that wait for messages, by what is to be done with one. */
const listeners = new Map<(message: string) => void, string>();

/** In the form in which the provider's push service hands messages to the phone. */
const messageOf = ({ title, body, service }: z.infer<typeof Push>) => ({
  date: Date.now(),
  request: {
    identifier: randomUUID(),
    content: { title, body, data: {} },
    trigger: { type: 'push', alipushNotification: { extra: { service } } },
  },
});

/** Hands a message to the waiting pages of those users for whom it is. */
export function sendPush(push: z.infer<typeof Push>, isFor: (account: string) => boolean) {
  const message = messageOf(push);
  for (const [send, account] of listeners) if (isFor(account)) send(JSON.stringify(message));
  return message;
}

/** Stands in for the push service, with a desk from which people send messages and put up new versions. */
export default (app: Hono) => {
  app.get('/_relay/desk', c => c.html(readFileSync(join(__dirname, '..', 'desk.html'), 'utf8')));

  app.post('/_relay/push', async c => {
    const { data, error } = Push.safeParse(await c.req.json().catch(() => undefined));
    if (!data) return c.json(error?.issues, 400);
    return c.json(sendPush(data, account => !data.account || data.account === account));
  });

  app.get('/_relay/push/messages', c =>
    streamSSE(c, async stream => {
      const send = (data: string) => void stream.writeSSE({ data });
      listeners.set(send, c.req.query('account') ?? '');
      await new Promise<void>(resolve => stream.onAbort(resolve));
      listeners.delete(send);
    }),
  );
};
