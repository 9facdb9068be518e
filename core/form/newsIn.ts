import { compact } from 'es-toolkit';

import { editsBetween, type Edit } from './edits';
import type { FormInstance } from './FormInstance';

/** Users see times to the minute, and a service may write them with seconds or without. */
export const toTheMinute = (value: unknown) => (typeof value === 'string' ? value.replace(/^([\d-]{10} \d\d:\d\d):\d\d$/, '$1') : value);

const fieldOf = (path: string) => path.replace(/\..*/, '');

/** What is new between two versions of a record, among all that its form has shown. Of a list, what has been added is news, too. */
export function newsIn({ seen }: Pick<FormInstance, 'seen'>, before: object, now: object) {
  const fields = new Set([...seen].map(fieldOf));
  return [...editsBetween(before, now)].filter(({ at, from, to }) => fields.has(fieldOf(at)) && toTheMinute(from) !== toTheMinute(to));
}

/** What users call it. */
export const labelsOf = ({ nameOf }: Pick<FormInstance, 'nameOf'>, news: readonly Edit[]) =>
  compact(news.map(({ at }) => nameOf(at)?.label));
