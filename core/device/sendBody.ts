import { NetworkError } from '~/core/errors/errors';

import { openFile } from './localFile';
import { relayed } from './relayed';

/** Bytes at hand, or a file that never enters the memory as a whole. */
export type RequestBody = ArrayBuffer | { uri: string };

export interface BodyRequest {
  method: string;
  headers: Record<string, string>;
  body: RequestBody;
  signal?: AbortSignal;
  /** Hears the part that is sent, from 0 to 1. */
  onProgress?: (share: number) => void;
}

/** A phone waits for ever on a connection that has died: without any progress for so long the request fails. */
const STALLED = 60_000;

/** Sends a large body and says how far it is, which `fetch` can't. */
export async function sendBody(address: string, { method, headers, body, signal, onProgress }: BodyRequest) {
  const content = 'uri' in body ? await openFile(body.uri) : body;
  const to = relayed(address, headers);
  return new Promise<{ status: number; statusText: string; text: string }>((resolve, reject) => {
    const request = new XMLHttpRequest();
    const stop = () => request.abort();
    let stalled = setTimeout(stop, STALLED);
    const fail = () => reject(signal?.aborted ? (signal.reason ?? new Error('The upload was cancelled')) : new NetworkError());
    request.onload = () => resolve({ status: request.status, statusText: request.statusText, text: request.responseText });
    request.onerror = fail;
    request.onabort = fail;
    request.onloadend = () => {
      clearTimeout(stalled);
      signal?.removeEventListener('abort', stop);
    };
    request.upload.onprogress = ({ loaded, total }) => {
      clearTimeout(stalled);
      stalled = setTimeout(stop, STALLED);
      if (total > 0) onProgress?.(loaded / total);
    };
    request.open(method, to.url);
    for (const [name, value] of Object.entries(to.headers)) request.setRequestHeader(name, value);
    signal?.addEventListener('abort', stop);
    // A phone takes a file by its address as well, which the browser's types don't know.
    request.send(content as Blob);
    if (signal?.aborted) stop();
  });
}
