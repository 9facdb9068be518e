import { attempt } from 'es-toolkit';
import { z } from 'zod';

import { WEB_BASE_URL } from '~/core/config/config';
import type { NDEFRecord } from '~/core/device/nfcEvents';

// What is fixed to the device at a patrol point: a tag, a QR code, or both.

const TAG_TYPE = 'application/vnd.com.korvane.qvz';
const TagContent = z.object({ id: z.string(), className: z.string().nullish() });

/** It throws on bytes that are no UTF-8. */
const decode = (bytes: Uint8Array) => new TextDecoder('utf-8', { fatal: true }).decode(bytes);

/** The device id in the first sound record of a tag. */
export function readPointTag(records: readonly NDEFRecord[]) {
  for (const { type, payload } of records) {
    const [, content] = attempt(() => (decode(type) === TAG_TYPE ? TagContent.parse(JSON.parse(decode(payload))) : undefined));
    if (content) return content.id;
  }
  return undefined;
}

/** Nothing for a foreign code. One of ours is told by its host name alone, and may name no device. */
export function readPointCode(text: string) {
  const [, address] = attempt(() => new URL(text));
  return address?.hostname === new URL(WEB_BASE_URL).hostname ? { id: address.searchParams.get('i') } : undefined;
}
