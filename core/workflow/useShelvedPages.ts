import { call as run, put } from 'typed-redux-saga';

import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { rowCountOf, withRowCount } from '~/core/api/rowCount';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { useAppShallowEqualSelector } from '~/core/store/hooks';
import { useChangeEffect } from '~/core/tools/reactHooks';

import type { Shelf } from './createRecordTable';

export interface Range {
  start: number;
  limit: number;
}

/** A list whose rows lie on a shelf, so that it shows what their screens have written. Another filter begins it anew. */
export function useShelvedPages<Item, Filter extends object>(
  shelf: Shelf<Item>,
  row: Endpoint<NoInfer<Filter> & Range, readonly Item[]>,
  filter: Filter,
  { onError, pageSize }: { onError?: (error: unknown) => void; pageSize?: number } = {},
) {
  const [{ data: keys, ...list }, pages] = usePagingListState<string>({
    limit: pageSize,
    *request(start, limit, options) {
      try {
        const rows = yield* run(() => call(row, { ...filter, start, limit }, options));
        yield* put(shelf.putRows(rows));
        return withRowCount(rows.map(shelf.keyOf), rowCountOf(rows));
      } catch (error) {
        onError?.(error);
        throw error;
      }
    },
  });
  useChangeEffect(pages.reset, [JSON.stringify(filter)]);

  // A record that is filed between two pages pushes a row of the first into the second.
  const data = useAppShallowEqualSelector(state => [...new Set(keys)].flatMap(key => shelf.read(state, key)?.record ?? []));
  return [{ ...list, data }, pages] as const;
}
