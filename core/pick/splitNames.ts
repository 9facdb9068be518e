/**
 * The names of several records that a form holds as one text, one for each of their ids. A name may hold the separator itself: the last
 * takes whatever is left, so that all joined again are the text as it was.
 */
export function splitNames(text: unknown, count: number, separator = ',') {
  const pieces = String(text ?? '').split(separator);
  return [...pieces.slice(0, count - 1), pieces.slice(count - 1).join(separator)];
}
