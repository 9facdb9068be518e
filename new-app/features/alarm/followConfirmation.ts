import type { Query, QueryClient } from '@tanstack/react-query';

import { delay } from '~/core/tools/basics';

import type { AlarmSearch } from './endpoints';
import { alarmQueryKeys, loadAlarmPage, type AlarmPages } from './queries';

/** In milliseconds: who confirms one alarm after another is not kept waiting for whole lists. */
const PAUSE = 2000;

type List = Query<AlarmPages>;

const { list: queryKey } = alarmQueryKeys;

/** Counts have no pages. */
const shownLists = (client: QueryClient) =>
  (client.getQueryCache().findAll({ queryKey, type: 'active' }) as unknown as List[]).filter(({ state }) => state.data?.pages);

/** Which read of each page has arrived; an older one that comes later is of no use. */
const arrived = new WeakMap<List, number[]>();
let reads = 0;

/** Reads one page anew in its place, and tells whether that was of use. */
async function reloadPage(client: QueryClient, list: List, at: number) {
  const own = ++reads;
  const page = await loadAlarmPage(list.queryKey.at(-1) as AlarmSearch, at + 1).catch(() => undefined);
  const ofList = arrived.get(list) ?? [];
  if (!page || own < (ofList[at] ?? 0)) return false;
  ofList[at] = own;
  arrived.set(list, ofList);
  const pagesOf = ({ pages }: AlarmPages) => pages.map((old, index) => (index === at ? page : old));
  const place = () =>
    void (ofList[at] === own && client.setQueryData<AlarmPages>(list.queryKey, data => data && { ...data, pages: pagesOf(data) }));
  place();
  // What loads meanwhile, as the next page does, ends with the pages that it began with.
  if (list.state.fetchStatus !== 'idle') void list.promise?.then(place, place);
  return true;
}

let latest = 0;

/**
 * After one alarm has been confirmed: the page with its card is read at once, all else when the user pauses. A further
 * confirmation puts that off, and leaves what has arrived.
 */
export async function followConfirmation(client: QueryClient, soeid: string) {
  const own = ++latest;
  const read = new Map<List, number>();
  const readOwnPage = async (list: List) => {
    const at = list.state.data!.pages.findIndex(page => page.list.some(alarm => alarm.soeid === soeid));
    if (at >= 0 && (await reloadPage(client, list, at))) read.set(list, at);
  };
  await Promise.all(shownLists(client).map(readOwnPage));
  await delay(PAUSE);
  if (own !== latest) return;

  const lists = shownLists(client);
  void client.invalidateQueries({ queryKey, predicate: query => !lists.some(({ queryHash }) => queryHash === query.queryHash) });
  for (const list of lists) {
    for (let at = 0; own === latest && at < (list.state.data?.pages.length ?? 0); at++) {
      if (read.get(list) !== at) await reloadPage(client, list, at);
    }
  }
}
