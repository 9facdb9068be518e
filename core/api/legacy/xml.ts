// Reads single elements straight from a reply: a tree of millions of characters would block the app for seconds.

/** What looks like an element in these is none. */
const SECTIONS = [
  ['<![CDATA[', ']]>'],
  ['<!--', '-->'],
] as const;

/** What stands in the first element of this name, at any depth, as it was written. */
export function findElement(source: string, name: string) {
  const tag = new RegExp(`<(/?)${name}(?:\\s[^>]*?)?(/?)>`, 'y');
  let depth = 0;
  let from = 0;
  for (let at = source.indexOf('<'); at >= 0; at = source.indexOf('<', at + 1)) {
    const section = SECTIONS.find(([start]) => source.startsWith(start, at));
    if (section) {
      at = source.indexOf(section[1], at);
      if (at < 0) return undefined;
      continue;
    }
    tag.lastIndex = at;
    const [found, closes, isEmpty] = tag.exec(source) ?? [];
    if (!found || (isEmpty && depth)) continue;
    if (isEmpty) return '';
    if (closes && --depth === 0) return source.slice(from, at);
    if (!closes && ++depth === 1) from = at + found.length;
  }
  return undefined;
}

const PORTION = 100_000;

function* portionsOf(source: string) {
  for (let from = 0; from < source.length;) {
    // Cut before an entity, so that none is torn.
    const next = source.indexOf('&', from + PORTION);
    const to = next < 0 ? source.length : next;
    yield source.slice(from, to);
    from = to;
  }
}

const character = (_: string, base: string, digits: string) => String.fromCodePoint(parseInt(digits, base ? 16 : 10));

const readEntities = (text: string) =>
  text
    .replaceAll('&quot;', '"')
    .replaceAll('&apos;', "'")
    .replaceAll('&lt;', '<')
    .replaceAll('&gt;', '>')
    .replace(/&#(x?)([\da-f]+);/gi, character)
    .replaceAll('&amp;', '&');

/** The text of what `findElement` gives, in portions. */
export function* textsIn(source: string) {
  for (const [at, section] of source.split('<![CDATA[').entries()) {
    const end = at && section.indexOf(']]>');
    if (at) yield section.slice(0, end);
    for (const portion of portionsOf(at ? section.slice(end + 3) : section)) yield readEntities(portion);
  }
}

export const readText = (source: string) => [...textsIn(source)].join('');
