/** Shared, so that a selector with nothing to list gives the same list each time. */
export const EMPTY_LIST: readonly never[] = Object.freeze([]);

export const noop = (..._ignored: unknown[]) => {};

export const objectIs = Object.is;

export const tuple = <Values extends unknown[]>(...values: Values) => values;

/** A list as it is, no value as an empty list, any other as a list of one: a route parameter may be each of these. */
export function toArray<T>(value: T | T[] | null | undefined): T[] {
  if (value == null) return [];
  return Array.isArray(value) ? value : [value];
}

export const symbolFor = (name: string) => Symbol.for(name);

export const createSymbol = (name: string) => Symbol(name);

export const phoneReg = /^1\d{10}$/;

export const isValidPhone = (text: string) => phoneReg.test(text);

export const delay = (milliseconds: number) => new Promise<void>(resolve => setTimeout(resolve, milliseconds));

/** For a promise whose outcome nobody needs: its failure does not count as unhandled. */
export const logPromise = (promise: Promise<unknown>, _label?: string) => void promise.then(noop, noop);

export const listIndexKeyExtractor = (_item: unknown, index: number) => String(index);

const Default: unique symbol = Symbol('selectEnum');

type Lookup<Entry> = { [key: string | number]: Entry; [Default]?: Entry };

/** What a code stands for: its entry, else the one under `selectMapper.Default`. */
export const selectMapper = Object.assign(
  <Entry>(map: Lookup<Entry>, key?: string | number | null): Entry | undefined =>
    key != null && Object.hasOwn(map, key) ? map[key] : map[Default],
  { Default } as { readonly Default: typeof Default },
);
