/*
 * Serves the banner pictures from a folder and tells the app their addresses.
 */
import { serveStatic } from '@hono/node-server/serve-static';
import type { Hono } from 'hono';
import { join } from 'node:path';

import { rest } from '../rest';

const FOLDER = '/web/banners';
const PICTURES = join(__dirname, '..', 'pictures');
const banners = ['banner-supply.jpg', 'banner-solar.jpg', 'banner-repair.jpg'];

/** The pictures at the top of the home. */
export default (app: Hono) => {
  // The prefix is cut off before the lookup, so `/web/banners/banner-solar.jpg` is read as
  // `/banner-solar.jpg` inside the pictures folder.
  app.get(`${FOLDER}/*`, serveStatic({ root: PICTURES, rewriteRequestPath: path => path.slice(FOLDER.length) }));
  // The addresses are built on the request's own URL, so they carry the host by which the caller
  // came. Other kinds of attachment get an empty list.
  rest.post('rest-service/QVZ/attachemnt/queryOssAttachmentInfo', ({ c, text }) => ({
    status: 0,
    result: text('ywUuid') === 'ATTACH_TYPE_AD' ? banners.map(name => new URL(`${FOLDER}/${name}`, c.req.url).href) : [],
  }));
};
