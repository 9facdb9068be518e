import type { InfiniteData, Query, QueryFunctionContext, QueryPersister } from '@tanstack/react-query';
import { compact, range } from 'es-toolkit';

import type { RowsOnShow } from '~/core/list/VirtualList';
import { noop } from '~/core/tools/basics';

type Fetch = Query['fetch'];
type Pages = InfiniteData<unknown>;

/** How an infinite query stands. Pages are known by their places. */
interface Reading {
  /** The first and the last page on show; all are, unless a list tells. */
  from: number;
  to: number;
  /** The pages that may have changed since they were read, and the next one where the list's end was reached. */
  due: Set<number>;
}

const readings = new WeakMap<Query, Reading>();

const pagesOf = (query: Query) => (query.state.data as Pages | undefined) ?? { pages: [], pageParams: [] };

/** What asks for a page; nothing where the list ends before it. */
function paramAt(at: number, query: Query, { pages, pageParams } = pagesOf(query)) {
  const { getNextPageParam } = query.options as { getNextPageParam: (...known: unknown[]) => unknown };
  return at ? getNextPageParam(pages[at - 1], pages.slice(0, at), pageParams[at - 1], pageParams.slice(0, at)) : pageParams[0];
}

/** What to read now: what is on show, and the first page, of which badges and tiles tell; after that the next one. */
function dueNow(query: Query, { from, to, due }: Reading, failures?: ReadonlyMap<number, unknown>) {
  const { length } = pagesOf(query).pages;
  const places = [...due].filter(at => !failures?.has(at));
  const onShow = places.filter(at => at < length && (at === 0 || (at >= from && at <= to)));
  return onShow.length ? onShow : places.filter(at => at === length);
}

const isEndOnShow = ({ to }: Reading, length: number) => to >= length && to < Infinity;

async function readPage(at: number, query: Query, context: QueryFunctionContext, known?: Pages) {
  const { queryFn } = query.options as { queryFn: (context: object) => unknown };
  const param = paramAt(at, query, known);
  return { at, param, page: await queryFn({ ...context, pageParam: param, direction: 'forward' }) };
}

type Read = Awaited<ReturnType<typeof readPage>>[];

function pagesWith(read: Read, query: Query): Pages {
  const { pages, pageParams } = pagesOf(query);
  const data = { pages: [...pages], pageParams: [...pageParams] };
  for (const { at, param, page } of read) {
    data.pages[at] = page;
    data.pageParams[at] = param;
  }
  return data;
}

/** Puts pages into their places, all at once: a row that has gone from one to another would be missing in between. */
function place(read: Read, query: Query, due: Set<number>) {
  const data = pagesWith(read, query);
  for (const { at } of read) due.delete(at);
  // The list may end earlier by now.
  const last = Math.min(...read.map(({ at }) => at).filter(at => paramAt(at + 1, query, data) == null));
  for (const at of due) if (at > last) due.delete(at);
  query.setData({ pages: data.pages.slice(0, last + 1), pageParams: data.pageParams.slice(0, last + 1) }, { manual: true });
}

/** Stands between the library and what it would read: the first page, or so many as somebody asks for, and else all that it has. */
const persister: QueryPersister = async (readAll, context, query) => {
  const reading = readings.get(query)!;
  const { due } = reading;
  if (!query.state.data || 'pages' in query.options) {
    const data = await readAll(context);
    due.clear();
    return data;
  }
  const failures = new Map<number, unknown>();
  for (let places; (places = dueNow(query, reading, failures)).length > 0;) {
    const { length } = pagesOf(query).pages;
    const tried = await Promise.all(places.map(at => readPage(at, query, context).catch(error => void failures.set(at, error))));
    const read = compact(tried);
    const known = pagesWith(read, query);
    // What was on show at the list's end may stand on a page that nobody has asked for yet.
    if (isEndOnShow(reading, length) && read.some(({ at }) => at === length - 1) && paramAt(length, query, known) != null) {
      const next = await readPage(length, query, context, known).catch(noop);
      if (next) read.push(next);
    }
    if (context.signal.aborted) return query.state.data;
    // A page that could not be read stays due until it comes on show again; the next one, until somebody asks for it once more.
    if (failures.has(length)) due.delete(length);
    if (read.length > 0) place(read, query, due);
  }
  for (const failure of failures.values()) throw failure;
  return query.state.data;
};

/** The pages about these rows. All but the last are taken to be equally long. */
function pagesAround({ first, last, count }: RowsOnShow, length: number) {
  // A window more on both sides, so that little changes under the user's eyes.
  const margin = last - first;
  // What has come on top may have pushed these rows to the next page.
  const pushed = first > 0 ? 1 : 0;
  return {
    from: Math.max(0, Math.floor(((first - margin) * (length - 1)) / count)),
    to: Math.floor(((last + margin) * length) / count) + pushed,
  };
}

type Asked = Parameters<Fetch>[1] & {
  /** Asks for no more than what has come on show by these. */
  rows?: RowsOnShow;
};

/**
 * Fetches an infinite query. To read it anew is to read the pages on show, and the others when they come on show; one that fails leaves the
 * rest. The library would read them all, one after the other, and show nothing before the last is there.
 */
export async function fetchPagewise(query: Query, fetch: Fetch, options: Query['options'], { rows, ...how }: Asked = {}) {
  const reading = readings.get(query) ?? { from: 0, to: Infinity, due: new Set() };
  readings.set(query, reading);
  const { due } = reading;
  const { length } = pagesOf(query).pages;
  if (rows) {
    const { from, to } = reading;
    Object.assign(reading, pagesAround(rows, length));
    const areSame = from === reading.from && to === reading.to;
    return areSame || !dueNow(query, reading).length ? query.state.data : fetch({ ...options, persister });
  }

  const start = (cancelRefetch: boolean) => fetch({ ...options, persister }, { ...how, cancelRefetch });
  if (how.meta?.fetchMore) {
    if (length && paramAt(length, query) != null) due.add(length);
    // A reading that runs takes it in.
    return start(false);
  }
  const isBusy = query.state.fetchStatus !== 'idle';
  if (isBusy && !query.state.fetchMeta?.fetchMore && !how.cancelRefetch) return start(false);
  // A next page that is broken off stays due, and follows.
  if (!isBusy) due.delete(length);
  for (const at of range(length)) due.add(at);
  return start(true);
}
