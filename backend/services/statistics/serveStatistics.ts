import { countBy, groupBy, orderBy } from 'es-toolkit';

import type { Call, Handler } from '../../answer';
import { BUSINESS, legacy } from '../../legacy';
import type { Flow } from '../../world/workflows';
import { inDateLimit } from './inDateLimit';

/** A record as the rankings count it: for a unit, for a person, and in one column of their breakdown. */
interface Counted {
  factoryId?: string;
  factoryName?: string;
  userNo?: string;
  userName?: string;
  column?: string;
}

interface Statistics {
  /** As it stands in the names of the module and its methods. */
  name: 'Flaw' | 'Patrol' | 'Repair';
  ranked: (call: Call) => Counted[];
  columns: readonly string[];
  /** The module's methods beside the rankings. */
  methods: Record<string, Handler>;
}

const sides = [
  ['Factory', 'factoryId', 'factoryName'],
  ['User', 'userNo', 'userName'],
] as const;

/** How many of the items give each of the keys. */
export function tally<Item>(items: readonly Item[], keys: readonly string[], keyOf: (item: Item) => string | undefined) {
  const counts = countBy(items, item => keyOf(item) ?? '');
  return Object.fromEntries(keys.map(key => [key, counts[key] ?? 0]));
}

export const completion = <Item>(items: readonly Item[], isFinished: (item: Item) => boolean) =>
  tally(items, ['finished', 'unfinished'], item => (isFinished(item) ? 'finished' : 'unfinished'));

/** What the user may see of the period that the call names, or of all time. */
export const recordsOf = <Fields extends object>(flow: Flow<Fields>, call: Call) =>
  flow
    .list(call.user)
    .filter(inDateLimit(call))
    .map(({ record }) => record);

/** Answers a business module's statistics. Its top five are the beginning of its rankings. */
export function serveStatistics({ name, ranked, columns, methods }: Statistics) {
  const on = (method: string, handler: Handler) => legacy.on(BUSINESS, `${name}_Handler`, method, handler);
  for (const [method, handler] of Object.entries(methods)) on(method, handler);

  for (const [side, id, title] of sides) {
    const ranking = (call: Call) => {
      const rows = Object.entries(groupBy(ranked(call), record => record[id] ?? ''))
        .filter(([key]) => key)
        .map(([key, own]) => ({ [id]: key, [title]: own[0]?.[title], count: own.length, ...tally(own, columns, ({ column }) => column) }));
      return orderBy(rows, ['count'], ['desc']);
    };
    on(`get${name}${side}Statistics`, call => ranking(call).slice(0, 5));
    on(`get${side}${name}List`, call => call.paged(ranking(call)));
  }
}
