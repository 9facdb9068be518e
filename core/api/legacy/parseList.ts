import { attempt } from 'es-toolkit';

import { takeTurns } from '~/core/tools/takeTurns';

/** Between two records; a text would escape the quote. */
const SEAM = '},{"';

/**
 * Gives what `JSON.parse` would of these texts in a row. A long list of records is parsed as it comes, and the app reacts in
 * between: to join ten thousand would block it for longer than to parse them.
 */
export async function parseList(texts: Iterable<string>): Promise<unknown[]> {
  const turn = takeTurns();
  const records: unknown[] = [];
  let rest = '';
  for (const text of texts) {
    await turn();
    rest += text;
    const seam = rest.lastIndexOf(SEAM);
    if (seam < 0) continue;
    const [torn, portion] = attempt((): unknown[] => JSON.parse(`${rest.slice(0, seam + 1)}]`));
    // Of a seam within a record, the next text tells the end.
    if (torn) continue;
    records.push(...portion!);
    rest = `[${rest.slice(seam + 2)}`;
  }
  const last = JSON.parse(rest);
  return records.length ? records.concat(last) : last;
}
