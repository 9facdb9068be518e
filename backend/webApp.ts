import { serveStatic } from '@hono/node-server/serve-static';
import type { Hono } from 'hono';
import { compress } from 'hono/compress';
import { existsSync, readdirSync } from 'node:fs';
import { readFile, rename, writeFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';

const HASHED = /\.[0-9a-f]{32}(@\dx)?\.\w+$|-[0-9a-f]{10,32}\.\w+$/;

/** The export names every picture in its smallest size, which looks blurred on a phone's screen. */
function sharpPicture(root: string, path: string): string {
  const sharp = path.replace(/\.png$/, '@2x.png');
  return existsSync(join(root, sharp)) ? sharp : path;
}

/** The exported web app: its files, and its page at every other address. */
export function serveWebApp(app: Hono, root: string): void {
  app.use(
    compress(),
    serveStatic({
      root,
      rewriteRequestPath: path => sharpPicture(root, path),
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
  void compressScripts(root);
}

const brotli = promisify(brotliCompress);

/** Once for each build, in the background; until a script's turn comes it travels with plain gzip. */
async function compressScripts(dist: string): Promise<void> {
  const folder = join(dist, '_expo', 'static');
  if (!existsSync(folder)) return;
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' }).map(file => join(folder, file));
  const known = new Set(files);
  const todo = files.filter(name => /\.(js|css)$/.test(name) && !known.has(`${name}.br`));
  const page = await readFile(join(dist, 'index.html'), 'utf8');
  const first = todo.filter(name => page.includes(basename(name)));
  try {
    // The scripts that every visit waits for are worth the slowest setting.
    await Promise.all(first.map(name => compressFile(name, 11)));
    for (const name of todo) if (!first.includes(name)) await compressFile(name, 9);
  } catch {
    // A new build is replacing the folder.
  }
}

async function compressFile(name: string, quality: number) {
  const small = await brotli(await readFile(name), { params: { [constants.BROTLI_PARAM_QUALITY]: quality } });
  await writeFile(`${name}.part`, small);
  await rename(`${name}.part`, `${name}.br`);
}
