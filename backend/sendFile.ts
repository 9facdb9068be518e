/*
 * Answers a request for a stored file with a stream, cut to the byte range that the request names.
 */
import type { Context } from 'hono';
import { createReadStream } from 'node:fs';
import { Readable } from 'node:stream';

/** The whole file, or the part of it that a video player asks for. */
export function sendFile(c: Context, { file, type, size }: { file: string; type: string; size: number }): Response {
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(c.req.header('range') ?? '') ?? [];
  // A start at or beyond the size is ignored, and the whole file goes out with 200.
  const isPart = from !== undefined && Number(from) < size;
  const start = isPart ? Number(from) : 0;
  // Of 1000 bytes, `bytes=900-2000` ends at 999 and sends 100.
  const end = isPart && to ? Math.min(Number(to), size - 1) : size - 1;
  const headers = new Headers({ 'Content-Type': type, 'Content-Length': String(end - start + 1), 'Accept-Ranges': 'bytes' });
  if (isPart) headers.set('Content-Range', `bytes ${start}-${end}/${size}`);
  const isEmpty = c.req.method === 'HEAD' || size === 0;
  const body = isEmpty ? null : (Readable.toWeb(createReadStream(file, { start, end })) as unknown as BodyInit);
  return new Response(body, { status: isPart ? 206 : 200, headers });
}
