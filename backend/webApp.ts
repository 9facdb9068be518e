import { serveStatic } from '@hono/node-server/serve-static';
import type { Hono } from 'hono';
import { compress } from 'hono/compress';
import { existsSync, readdirSync } from 'node:fs';
import { readFile, rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';

const HASHED = /\.[0-9a-f]{32}(@\dx)?\.\w+$|-[0-9a-f]{32}\.\w+$/;

/** The exported web app: its files, and its page at every other address. */
export function serveWebApp(app: Hono, root: string): void {
  app.use(
    compress(),
    serveStatic({
      root,
      precompressed: true,
      onFound: (path, c) => {
        const unchanging = HASHED.test(path.replace(/\.br$/, ''));
        c.header('Cache-Control', unchanging ? 'public, max-age=31536000, immutable' : 'no-cache');
      },
    }),
  );
  // A page from before the last build asks for scripts that are gone: the index page in their place would only confuse.
  app.get('/_expo/*', c => c.notFound());
  app.get('/assets/*', c => c.notFound());
  app.get('*', serveStatic({ path: join(root, 'index.html'), onFound: (_, c) => c.header('Cache-Control', 'no-cache') }));
  void compressScripts(join(root, '_expo', 'static'));
}

const brotli = promisify(brotliCompress);

/** Once for each build, in the background; until a script's turn comes it travels with plain gzip. */
async function compressScripts(folder: string): Promise<void> {
  if (!existsSync(folder)) return;
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).map(file => join(folder, file));
  const known = new Set(files);
  for (const file of files.filter(name => /\.(js|css)$/.test(name) && !known.has(`${name}.br`))) {
    try {
      const small = await brotli(await readFile(file), { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } });
      await writeFile(`${file}.part`, small);
      await rename(`${file}.part`, `${file}.br`);
    } catch {
      return; // a new build is replacing the folder
    }
  }
}
