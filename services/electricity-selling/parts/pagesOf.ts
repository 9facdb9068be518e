import { call } from '~/core/api/call';
import type { Endpoint } from '~/core/api/endpoint';
import { usePagingListState } from '~/core/paging/usePagingListState';

export interface PageArgs {
  start: number;
  limit: number;
}

/** For `createRecordList`: the pages of a call that has no filter. */
export const pagesOf = <Item>(row: Endpoint<PageArgs, Item[]>) =>
  function usePages() {
    return usePagingListState({ request: (start, limit, options) => call(row, { start, limit }, options) });
  };
