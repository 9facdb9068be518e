/**
 * The names of several records that a form holds as one text, one for each of their ids. A name may hold the separator itself: the last
 * takes whatever is left, so that all joined again are the text as it was.
 */
export function splitNames(text: unknown, count: number, separator = ',') {
  const pieces = String(text ?? '').split(separator);
  return [...pieces.slice(0, count - 1), pieces.slice(count - 1).join(separator)];
}

interface Joined {
  id?: unknown;
  name?: unknown;
}

/**
 * The names of what was picked as one text, in place of what the form held. Where a name holds the separator itself, nobody can tell which
 * piece is whose: while none of the earlier picks is taken away, their names keep the text that they had.
 */
export function joinNames(picked: readonly Joined[], held?: Joined, separator = ',') {
  const names = picked.map(({ name }) => name);
  const text = String(held?.name ?? '');
  const ids = String(held?.id ?? '').split(',');
  const isUnclear = text.split(separator).length > ids.length;
  const keepsAll = isUnclear && ids.every((id, at) => id === String(picked[at]?.id));
  return (keepsAll ? [text, ...names.slice(ids.length)] : names).join(separator);
}
