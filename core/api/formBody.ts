const isSimple = (value: unknown) => value === null || ['string', 'number', 'boolean'].includes(typeof value);

function pairOf(name: string, value: unknown) {
  const pair = new URLSearchParams([[name, value === null ? '' : String(value)]]).toString();
  return value === null ? pair.slice(0, -1) : pair;
}

/**
 * A record as the text of a form. Null goes as the bare name, and a list repeats its name for each distinct element.
 * Absent values are left out, and so is what has no text: records, lists of records, dates.
 */
export const formBody = (fields: object) =>
  Object.entries(fields)
    .flatMap(([name, value]) => [
      ...new Set(
        [value]
          .flat()
          .filter(isSimple)
          .map(one => pairOf(name, one)),
      ),
    ])
    .join('&');
