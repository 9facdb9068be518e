import { call as run, put } from 'typed-redux-saga';

import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { usePagingListState } from '~/core/paging/usePagingListState';
import { useAppShallowEqualSelector } from '~/core/store/hooks';
import { useChangeEffect } from '~/core/tools/reactHooks';

import type { Listed, Shelf } from './createRecordTable';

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
  const [{ data: listed, ...list }, pages] = usePagingListState<Listed<Item>>({
    limit: pageSize,
    *request(start, limit, options) {
      try {
        const rows = yield* run(() => call(row, { ...filter, start, limit }, options));
        yield* put(shelf.putRows(rows));
        return shelf.listed(rows);
      } catch (error) {
        onError?.(error);
        throw error;
      }
    },
  });
  useChangeEffect(pages.reset, [JSON.stringify(filter)]);

  const data = useAppShallowEqualSelector(state => shelf.recordsOf(state, listed ?? []));
  return [{ ...list, data }, pages] as const;
}
