import type { UnknownAction } from '@reduxjs/toolkit';

import { pathGet, pathUpdate } from '~/core/tools/path';

/** How a load stands. Slices merge it into the record they hold, so a failure keeps the time of the last success. */
export interface RequestState {
  isRequesting?: boolean;
  /** When the last request ended, in milliseconds, as the next. */
  lastRequestTime?: number;
  lastSuccessTime?: number;
  /** False after a success, else the failure, or true if it carried nothing. */
  lastRequestFail?: unknown;
}

/** What a request object dispatches when it starts, succeeds or fails. */
export interface RequestAction extends UnknownAction {
  isRequesting?: boolean;
  error?: unknown;
}

export interface PageAction<Item = unknown> extends RequestAction {
  start?: number;
  limit?: number;
  records?: Item[];
}

export const createRequestState = ({ isRequesting = false, error }: Pick<RequestAction, 'isRequesting' | 'error'>): RequestState => {
  if (isRequesting) return { isRequesting };
  const now = Date.now();
  return error
    ? { isRequesting, lastRequestTime: now, lastRequestFail: error }
    : { isRequesting, lastRequestTime: now, lastSuccessTime: now, lastRequestFail: false };
};

export const generalRequestState = createRequestState;

export const mergeRequestState = (action: RequestAction) => (old: unknown) => ({ ...(old as RequestState), ...createRequestState(action) });

/** The page laid on the list it continues, or nothing if it does not follow on. */
export const appendPage = <Item>(list: Item[] | undefined, start: number | undefined, page: Item[]) => {
  if (start === 0) return page;
  return list && list.length === start ? [...list, ...page] : undefined;
};

/** Keeps a paged list and the state of its load at two paths of a slice. */
export const createListStateUpdate =
  <Item = unknown, Kept = Item>(listPath: string, requestPath: string, mapper?: (record: Item) => Kept) =>
  (action: PageAction<Item>) =>
  <State>(state: State): State => {
    const next = pathUpdate(state, requestPath, mergeRequestState(action));
    if (!action.records) return next;
    const page = mapper ? action.records.map(record => mapper(record)) : action.records;
    const list = appendPage(pathGet(state, listPath) as unknown[] | undefined, action.start, page);
    return list ? pathUpdate(next, listPath, list) : next;
  };
