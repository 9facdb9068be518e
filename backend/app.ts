import { Hono } from 'hono';
import { compress } from 'hono/compress';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';

import { passToBundler } from './bundler';
import { serveWebApp } from './webApp';

const SERVICES = join(__dirname, 'services');

/** The whole back end: every file of `services/`, then the app's own pages. */
export function createApp({ bundler }: { bundler?: string } = {}): Hono {
  const app = new Hono();
  app.use(compress());
  for (const file of readdirSync(SERVICES).sort()) {
    if (!/^\w+\.ts$/.test(file)) continue;
    const service = require(join(SERVICES, file)) as { default: (app: Hono) => void };
    service.default(app);
  }
  if (bundler) passToBundler(app, bundler);
  else serveWebApp(app);
  return app;
}
