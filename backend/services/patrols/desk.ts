import type { Hono } from 'hono';
import { streamSSE } from 'hono/streaming';
import { z } from 'zod';

import { patrols, WALKING, wholeTask } from '../../world/flows/patrols';
import { findUser, type User } from '../../world/organisations';

/** The records of a tag, with texts for their bytes. */
const Tag = z.array(z.object({ type: z.string(), payload: z.string() }));

/** The pages that read tags. */
const readers = new Set<(records: string) => void>();

/** Stands in for the tags and codes at the patrol points. */
export default (app: Hono) => {
  app.get('/_relay/routes', c =>
    c.json(
      [patrols.safeProduction, patrols.standard, patrols.pv].flatMap(flow =>
        flow
          .list(findUser('demo') as User)
          .filter(({ record }) => record.status === WALKING && record.xslxsfsm)
          .map(filed => {
            const { uuid, taskNo, xslxName, xslxlist = [] } = wholeTask(flow, filed);
            return { uuid, taskNo, name: xslxName, points: xslxlist.map(({ id, name }) => ({ id, name })) };
          }),
      ),
    ),
  );

  app.get('/_relay/routes/code/:id', async c => {
    const address = new URL('/web/device', process.env.EXPO_PUBLIC_WEB_BASE_URL ?? c.req.url);
    address.searchParams.set('i', c.req.param('id'));
    const { toString } = require('qrcode') as typeof import('qrcode');
    return c.body(await toString(address.href, { type: 'svg' }), 200, { 'Content-Type': 'image/svg+xml' });
  });

  app.post('/_relay/tags', async c => {
    const { data, error } = Tag.safeParse(await c.req.json().catch(() => undefined));
    if (!data) return c.json(error?.issues, 400);
    for (const send of readers) send(JSON.stringify(data));
    return c.json({ readers: readers.size });
  });

  app.get('/_relay/tags', c =>
    streamSSE(c, async stream => {
      const send = (data: string) => void stream.writeSSE({ data });
      readers.add(send);
      // The page learns that it is heard only with the first bytes.
      await stream.writeSSE({ event: 'ready', data: '' });
      await new Promise<void>(resolve => stream.onAbort(resolve));
      readers.delete(send);
    }),
  );
};
