import type { Hono } from 'hono';
import { randomUUID } from 'node:crypto';

import type { Call } from '../answer';
import { demoTable } from '../world/demoTable';
import { pdfReply, type PdfContent } from '../world/pdf';

const FOLDER = '/web/reports';

const documents = demoTable(() => new Map<string, () => PdfContent>());

/** The address of a PDF that is written when it is opened. A viewer brings no login, so the address is one that nobody can guess. */
export function publish({ c }: Pick<Call, 'c'>, write: () => PdfContent): string {
  const key = randomUUID();
  documents().set(key, write);
  return new URL(`${FOLDER}/${key}/report.pdf`, c.req.url).href;
}

export default (app: Hono) => {
  app.get(`${FOLDER}/:key/report.pdf`, c => {
    const content = documents().get(c.req.param('key'));
    return content ? pdfReply(content()) : c.notFound();
  });
};
