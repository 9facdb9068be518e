import { bytesToHex } from '@noble/hashes/utils.js';

import { randomBytes } from './randomBytes';

/** A random UUID, also on pages served over plain HTTP, where the browser offers none. */
export function randomUUID() {
  const bytes = randomBytes(16);
  bytes[6] = (bytes[6]! & 0x0f) | 0x40;
  bytes[8] = (bytes[8]! & 0x3f) | 0x80;
  return bytesToHex(bytes).replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-');
}
