import { openAsBlob } from 'node:fs';
import { fileURLToPath } from 'node:url';

import { relayed } from '../relayed';
import type { sendBody as Original } from '../sendBody';

/** For tests: sends from Node's disk. */
export const sendBody: typeof Original = async (address, { method, headers, body, onProgress }) => {
  const to = relayed(address, headers);
  const content = 'uri' in body ? await openAsBlob(fileURLToPath(body.uri)) : body;
  const reply = await fetch(to.url, { method, headers: to.headers, body: content });
  onProgress?.(1);
  return { status: reply.status, statusText: reply.statusText, text: await reply.text() };
};
