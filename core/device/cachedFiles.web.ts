import { md5 } from '@noble/hashes/legacy.js';
import { bytesToHex } from '@noble/hashes/utils.js';

import { NetworkError } from '~/core/errors/errors';
import { takeTurns } from '~/core/tools/takeTurns';

import type { DownloadOptions } from './cachedFiles';

// The browser's store for replies holds the files; on disk, so that their size is no matter.
const open = () => caches.open('files');

export const cachedFile = (folder: string, name: string) =>
  new URL(`/_cache/${folder}/${encodeURIComponent(name)}`, window.location.origin).href;

export async function downloadFile(url: string, uri: string, { signal, onProgress }: DownloadOptions): Promise<void> {
  try {
    const reply = await fetch(url, { signal });
    if (!reply.ok || !reply.body) throw new Error(`HTTP ${reply.status}`);
    const size = Number(reply.headers.get('content-length'));
    let written = 0;
    const counted = new TransformStream<Uint8Array, Uint8Array>({
      transform(piece, controller) {
        written += piece.length;
        onProgress(size ? written / size : 0);
        controller.enqueue(piece);
      },
    });
    await (await open()).put(uri, new Response(reply.body.pipeThrough(counted)));
  } catch (error) {
    // So the browser tells of a lost connection, at whatever point.
    throw error instanceof TypeError ? new NetworkError() : error;
  }
}

export async function md5OfFile(uri: string) {
  const reader = (await (await open()).match(uri))?.body?.getReader();
  if (!reader) return undefined;
  const hash = md5.create();
  const turn = takeTurns();
  for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
    hash.update(piece.value);
    await turn();
  }
  return bytesToHex(hash.digest());
}

export const deleteFile = async (uri: string) => void (await (await open()).delete(uri));

/** What a download left there, for the browser to hand on. */
export const readFile = async (uri: string) => (await (await open()).match(uri))?.blob();
