/**
 * Derives three action types from one prefix: `LOAD` gives `LOAD_PENDING`, `LOAD_SUCCESS` and
 * `LOAD_ERROR`. An empty prefix throws, and `match` compares whole types.
 */
export interface ActionSet {
  prefix: string;
  PENDING: string;
  SUCCESS: string;
  ERROR: string;
  match(type: string): boolean;
}

/** The three action types of one load. */
export const createActionSet = (prefix: string): ActionSet => {
  if (typeof prefix !== 'string' || !prefix) throw new Error('a string type prefix must be set.');
  const types = { PENDING: `${prefix}_PENDING`, SUCCESS: `${prefix}_SUCCESS`, ERROR: `${prefix}_ERROR` };
  return { prefix, ...types, match: type => Object.values(types).includes(type) };
};
