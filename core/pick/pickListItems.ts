import { isRecord } from '~/core/tools/isRecord';

import type { PickListOptions, PickListTarget } from './usePickList';

type Extractor = (item: unknown, index: number) => string;

const textOf = (value: unknown) => String(value ?? '');

/** The first of the fields that the item holds a value of these types in. */
const fieldIn = (item: unknown, fields: string[], types: string[]) =>
  isRecord(item) ? fields.find(field => types.includes(typeof item[field])) : undefined;

/** How to name and to tell apart the items, judged by the first one. */
export function extractorsFor<Item>(first: Item, { keyExtractor, titleExtractor }: PickListOptions<Item>) {
  const keyField = fieldIn(first, ['key', 'id', 'identifier'], ['string', 'number']);
  const titleField = fieldIn(first, ['title', 'name'], ['string']);
  const byKey: Extractor = (item, index) => textOf(keyField && isRecord(item) ? item[keyField] : index);
  const keyOf = keyExtractor ?? byKey;
  // A record without a title goes by its key.
  const byTitle: Extractor = (item, index) =>
    isRecord(item) ? textOf((titleField && item[titleField]) || keyOf(item as Item, index)) : textOf(item);
  return { keyOf, titleOf: titleExtractor ?? byTitle };
}

/** -1 when there is no such item. */
export function findTargetIndex<Item>(items: readonly Item[], target: PickListTarget<Item>, keyOf: (item: Item, index: number) => string) {
  if (typeof target === 'number') return target in items ? target : -1;
  if (typeof target === 'string') return items.findIndex((item, index) => keyOf(item, index) === target);
  return items.indexOf(target);
}
