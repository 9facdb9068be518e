import { serveStatic } from '@hono/node-server/serve-static';
import type { Hono } from 'hono';
import { join } from 'node:path';

const FOLDER = '/web/app/qvz/agreement';

/** The pages that users consent to, and the document that tells their version. */
export default (app: Hono) => {
  const root = join(__dirname, '..', 'agreement');
  app.get(`${FOLDER}/*`, serveStatic({ root, rewriteRequestPath: path => path.slice(FOLDER.length) }));
  app.get(`${FOLDER}/*`, c => c.notFound());
};
