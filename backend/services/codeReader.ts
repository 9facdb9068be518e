import type { Hono } from 'hono';
import { readFile } from 'node:fs/promises';

/** Reads QR codes and barcodes for browsers that can't, and is too large for the app's own scripts. */
export default (app: Hono) => {
  app.get('/_relay/zxing_reader.wasm', async c => {
    const program = await readFile(require.resolve('zxing-wasm/reader/zxing_reader.wasm'));
    return c.body(new Uint8Array(program), 200, { 'Content-Type': 'application/wasm', 'Cache-Control': 'max-age=86400' });
  });
};
