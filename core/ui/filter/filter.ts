import type { ChoiceQuery } from '../NoChoices';

export interface FilterItem {
  id: string;
  name: string;
}

export interface FilterSection {
  /** One per section. */
  key: string;
  title: string;
  data: FilterItem[];
  /** From `useChoiceQuery`: without `data` the section tells how it stands. */
  query?: ChoiceQuery;
  mode?: 'single' | 'multi';
  searchable?: boolean;
}

/** Its items are on their way, or have failed to load. */
export const lacksItems = ({ data, query }: FilterSection) => data.length === 0 && Boolean(query?.isPending || query?.error);

/** An item's id in a single section, a list of ids, never empty, in a multi section. */
export type Choice = string | string[] | undefined;

/** The choices by section key. */
export type FilterValue = Record<string, Choice>;

export const idsOf = (choice: Choice) => (choice === undefined || choice === '' ? [] : [choice].flat());

const orNothing = (ids: string[]): Choice => (ids.length > 0 ? ids : undefined);

export const toggleId = (ids: string[], id: string) => (ids.includes(id) ? ids.filter(known => known !== id) : [...ids, id]);

/** A section's choice after a press on one of its items. */
export const choose = ({ mode }: FilterSection, choice: Choice, id: string): Choice =>
  mode === 'multi' ? orNothing(toggleId(idsOf(choice), id)) : choice === id ? undefined : id;

/** Its choice without one of its items. */
export const unchoose = (choice: Choice, id: string): Choice =>
  Array.isArray(choice) ? orNothing(choice.filter(known => known !== id)) : undefined;

export const isChosen = ({ mode }: FilterSection, choice: Choice, id: string) =>
  mode === 'multi' ? Array.isArray(choice) && choice.includes(id) : choice === id;

export function splitIntoRows<Item>(items: readonly Item[], length = 3) {
  const rows: Item[][] = [];
  for (let at = 0; at < items.length; at += length) rows.push(items.slice(at, at + length));
  return rows;
}

export interface TextPart {
  text: string;
  match: boolean;
}

/** Cuts a text where it contains the query, whatever the case of its letters. */
export function splitHighlightParts(text: string, query: string): TextPart[] {
  if (!query) return [{ text, match: false }];
  const parts: TextPart[] = [];
  const [where, what] = [text.toLowerCase(), query.toLowerCase()];
  let from = 0;
  for (let at = where.indexOf(what); at >= 0; at = where.indexOf(what, from)) {
    if (at > from) parts.push({ text: text.slice(from, at), match: false });
    from = at + query.length;
    parts.push({ text: text.slice(at, from), match: true });
  }
  if (from < text.length) parts.push({ text: text.slice(from), match: false });
  return parts;
}
