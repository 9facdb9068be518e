/*
 * Adds up the scripts loaded until the consent button shows, each compressed with Brotli, and
 * holds the sum under a limit.
 */
import { sum } from 'es-toolkit';
import { brotliCompressSync } from 'node:zlib';

import { expect, test } from './app';

test.skip(Boolean(process.env.DEV_BUNDLER), 'The development bundler loads nothing late.');

test('the scripts of the first screen stay under 520 KB, compressed', async ({ page }) => {
  const scripts: Promise<Buffer>[] = [];
  // Listens before the page is opened, so that the first script counts too. Bodies are kept as
  // promises and awaited later.
  page.on('response', reply => reply.request().resourceType() === 'script' && scripts.push(reply.body()));
  await page.goto('/');
  await expect(page.getByRole('button', { name: '同意并进入' })).toBeVisible();

  // As the back end will send them, once it has had the time.
  const sizes = (await Promise.all(scripts)).map(script => brotliCompressSync(script).length);
  expect(sum(sizes), '`node scripts/firstLoad.js` tells what is in them, and why').toBeLessThan(520_000);
});
