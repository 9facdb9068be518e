import { UnknownOutcomeError } from '~/core/errors/errors';
import { isRecord } from '~/core/tools/isRecord';

import type { Range } from './useShelvedPages';

const isFileHere = (value: unknown) => typeof value === 'string' && /^(file|content|blob|data):/.test(value);

const isBlank = (value: unknown) => value == null || value === '' || (Array.isArray(value) && value.length === 0);

/** Whether a service has kept what was sent. It may give a number as a text and nothing as null, and add fields of its own. */
export function holds(held: unknown, sent: unknown): boolean {
  if (isBlank(sent)) return isBlank(held);
  if (Array.isArray(sent)) return Array.isArray(held) && held.length === sent.length && sent.every((entry, at) => holds(held[at], entry));
  // What was uploaded on the way is held under its new address.
  if (isFileHere(sent)) return !isBlank(held);
  if (isRecord(sent)) return isRecord(held) && Object.entries(sent).every(([key, value]) => holds(held[key], value));
  return String(held) === String(sent);
}

interface Stored {
  uuid?: string | null;
}

const PAGE = 100;

/** A record that can only be read with its list. It may stand on any page; where it stands on none, nobody knows. */
export async function findInList<Row extends Stored>(readPage: (range: Range) => Promise<readonly Row[]>, uuid: Stored['uuid']) {
  const passed = new Set<Row['uuid']>();
  for (let start = 0; ; start += PAGE) {
    const page = await readPage({ start, limit: PAGE });
    const found = page.find(row => row.uuid === uuid);
    if (found) return found;
    // A short page may only lack the rows that can't be used. Past the end there is none, or the same one for ever.
    if (page.every(row => passed.has(row.uuid))) throw new UnknownOutcomeError();
    for (const row of page) passed.add(row.uuid);
  }
}
