import { memoize, once } from 'es-toolkit';
import { readFileSync } from 'node:fs';

const FAMILY = '@fontsource/noto-sans-sc';

/** The family comes in a hundred slices, each with the characters that its table names. */
const sliceByCode = once(() => {
  const table = JSON.parse(readFileSync(require.resolve(`${FAMILY}/unicode.json`), 'utf8')) as Record<string, string>;
  const slices = new Map<number, string>();
  for (const [slice, ranges] of Object.entries(table)) {
    for (const range of ranges.split(',')) {
      const [from = 0, to = from] = range.match(/[0-9a-f]+/gi)?.map(hex => parseInt(hex, 16)) ?? [];
      for (let code = from; code <= to; code += 1) slices.set(code, slice.replace(/[[\]]/g, ''));
    }
  }
  return slices;
});

/** The family has neither Greek letters nor Roman numerals. For those that electricians write, it has signs of the same shape. */
const lookalikes: Record<string, string> = { Ω: '\u2126', μ: '\u00b5', φ: '\u0444', Φ: '\u0424', δ: '\u0431', Δ: '△', '☑': '✓' };

export const printable = (text: string) =>
  text
    .replace(/\p{Cc}/gu, ' ')
    .replace(/[Ⅰ-Ⅻ]/g, numeral => numeral.normalize('NFKC'))
    .replace(/./gu, character => lookalikes[character] ?? character);

const fileOf = memoize((name: string) => require.resolve(`${FAMILY}/files/noto-sans-sc-${name}-normal.woff`));

/** The font file that has a character. The family's one large file would not do: it lacks ℃, ≤, ≥ and √. */
export const fontOf = (character: string, isBold: boolean): string =>
  fileOf(`${sliceByCode().get(character.codePointAt(0) ?? 0) ?? 'latin'}-${isBold ? 700 : 400}`);
