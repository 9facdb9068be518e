/*
 * Plays the update service for the app. A POST puts up an offer, the legacy call describes the
 * package on offer, and the download streams it at a steady pace. All three share the record in
 * `latest`, whose `fileId` ties a description to its download. The package is either sound,
 * damaged on the way, or offered without a checksum.
 */
import { once } from 'es-toolkit';
import type { Hono } from 'hono';
import { stream } from 'hono/streaming';
import { createCipheriv, createHash } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { z } from 'zod';

import { expo } from '../../app.json';
import { refuse } from '../answer';
import { legacy } from '../legacy';
import { demoTable } from '../world/demoTable';

/**
 * At 24 MiB the file goes out in 96 pieces of 256 KiB, which takes about four seconds with a pause
 * of 40 ms after each.
 */
const SIZE = 24 * 1024 ** 2;
/** So many bytes every 40 ms, as over a good mobile network. */
const PIECE = 256 * 1024;

const Offer = z.object({ package: z.enum(['sound', 'damaged', 'unchecked']) });

const latest = demoTable((): { offer?: z.infer<typeof Offer>; fileId: number } => ({ fileId: 100 }));

/** As large as a package, and always the same; no phone would install it. */
const packageFile = once(() => createCipheriv('aes-128-ctr', 'tavrin-demo-file', Buffer.alloc(16)).update(Buffer.alloc(SIZE)));

const md5 = (file: Buffer) => createHash('md5').update(file).digest('hex').toUpperCase();

/** The packages of new versions. There is none until `POST /_relay/upgrade` puts one up. */
export default (app: Hono) => {
  app.post('/_relay/upgrade', async c => {
    // A body that isn't JSON becomes undefined, fails the schema and gets the same 400 as a wrong
    // value.
    const { data, error } = Offer.safeParse(await c.req.json().catch(() => undefined));
    if (!data) return c.json(error?.issues, 400);
    latest().offer = data;
    // Each offer gets a new id, the first one 101, so a download link from an earlier offer
    // answers 404.
    latest().fileId += 1;
    return c.body(null, 204);
  });
  app.delete('/_relay/upgrade', c => {
    latest().offer = undefined;
    return c.body(null, 204);
  });

  legacy.on('Inner_QueryAppFiles', '', '', ({ text }) => {
    const { offer, fileId } = latest();
    if (!offer || text('AppCode') !== 'QVZ') return refuse('没有安装包', '2001');
    const FileVersion = expo.android.versionCode + 1;
    // The checksum is that of the whole file even for a damaged package, so the app finds a
    // mismatch after the download.
    const FileMd5 = offer.package === 'unchecked' ? null : md5(packageFile());
    return [{ FileId: fileId, FileMd5, FileName: `tavrin-${FileVersion}.apk`, FileSize: `${SIZE}`, FileVersion }];
  });

  app.get('/web/mobile/file/:id/download.htm', c => {
    const { offer, fileId } = latest();
    if (!offer || Number(c.req.param('id')) !== fileId) return c.notFound();
    const file = packageFile();
    const isDamaged = offer.package === 'damaged';
    c.header('Content-Type', 'application/vnd.android.package-archive');
    c.header('Content-Length', `${SIZE}`);
    return stream(c, async to => {
      for (let at = 0; at < SIZE && !to.aborted; at += PIECE) {
        const isLast = at + PIECE >= SIZE;
        // The damage is in the last piece, where the first is sent again. Both are 256 KiB long,
        // so the announced length still holds and only the contents differ.
        await to.write(isLast && isDamaged ? file.subarray(0, PIECE) : file.subarray(at, at + PIECE));
        await wait(40);
      }
    });
  });
};
