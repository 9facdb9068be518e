/** The first and the last character of a match, both inclusive. */
export type MatchRange = readonly [first: number, last: number];

/** How many letters of `query` from `at` on one of the spellings covers, whole or by its initial. */
function covered(spellings: readonly string[], query: string, at: number) {
  for (const spelling of spellings) {
    if (!spelling) continue;
    if (query.slice(at, at + spelling.length).toLowerCase() === spelling) return spelling.length;
    if (query.charAt(at).toLowerCase() === spelling.charAt(0).toLowerCase()) return 1;
  }
  return 0;
}

/** Finds whole pinyin spellings and initials, in any mix, in a name of which `pinyin` has the spellings of each character. */
export function pinyinMatch(pinyin: readonly (readonly string[])[], query: string): MatchRange | undefined {
  let at = 0;
  let first = 0;
  for (const [index, spellings] of pinyin.entries()) {
    const length = covered(spellings, query, at);
    at = length && at + length;
    if (!length) first = index + 1; // the character that broke the match does not begin another
    else if (at === query.length) return [first, index];
  }
  return undefined;
}
