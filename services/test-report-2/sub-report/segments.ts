// A record of a repeated section keeps the texts of all tested units in one, parted by commas. There is no escape.

type Joined = string | null | undefined;

const partsOf = (text: Joined) => (text == null ? [] : text.split(','));
const joined = (parts: readonly string[], length: number) => Array.from({ length }, (_, at) => parts[at] ?? '').join(',');

export const countSegments = (text: Joined) => Math.max(1, partsOf(text).length);

/** Without an index, here and below, the whole text is meant. */
export const getSegment = (text: Joined, index?: number) => (index === undefined ? (text ?? undefined) : partsOf(text)[index]);

export function setSegment(text: Joined, index: number | undefined, part: string) {
  if (index === undefined) return part;
  const parts = partsOf(text);
  parts[index] = part;
  return joined(parts, parts.length);
}

export const deleteSegment = (text: Joined, index: number) =>
  partsOf(text)
    .filter((_, at) => at !== index)
    .join(',');

export const normalizeSegment = (text: Joined, count: number) => joined(partsOf(text), count);

/** With a comma of its own, a text would push all later ones to the next unit. */
export const asSegment = (text: string) => text.replaceAll(',', '，');
