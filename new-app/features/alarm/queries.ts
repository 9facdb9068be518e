import { infiniteQueryOptions, queryOptions, skipToken, type InfiniteData, type QueryClient } from '@tanstack/react-query';
import dayjs, { type Dayjs } from 'dayjs';

import { call, pageByPage, queryOf } from '~/core/api/call';
import type { Page } from '~/core/api/takes';
import { normalizeQueryKeyHash } from '~/core/query/queryClient';

import type { Alarm } from './alarmRecord';
import { getAlarmCount, getAlarmEventTypes, getAlarms, getHistoricalAlarms, type AlarmSearch, type AlarmWindow } from './endpoints';

const PAGE_SIZE = 50;

/** Of the business modules that a user is authorised for, the app knows these. */
const OFFERED_MODULES = ['BM001', 'BM006'];

export const alarmQueryKeys = { list: ['alarm', 'list'], history: ['alarm', 'history'], item: ['alarm', 'item'] } as const;

/** The days in which an alarm can be current. */
export const queryAlarmsDate = (): AlarmWindow => ({
  startDate: dayjs().subtract(30, 'day').startOf('day').toDate(),
  endDate: dayjs().endOf('day').toDate(),
});

/** The days that the history shows. */
export const lastThreeDays = (today: Dayjs): AlarmWindow => ({ startDate: today.subtract(3, 'day').toDate(), endDate: today.toDate() });

export const infiniteQueryAlarms = ({ limit = PAGE_SIZE, ...search }: AlarmSearch) =>
  infiniteQueryOptions({
    queryKey: [...alarmQueryKeys.list, { ...search, limit }],
    queryFn: ({ pageParam: pageNo, signal }) =>
      call(getAlarms, { ...search, limit, pageNo, pageSize: limit, ...queryAlarmsDate() }, { signal }),
    ...pageByPage,
  });

const hashByDay = normalizeQueryKeyHash({ dateFormat: 'yyyy-MM-dd' });

export const infiniteQueryHistoricalAlarms = (search: AlarmSearch & AlarmWindow) =>
  infiniteQueryOptions({
    queryKey: [...alarmQueryKeys.history, search],
    queryKeyHashFn: hashByDay,
    queryFn: ({ pageParam: pageNo, signal }) => call(getHistoricalAlarms, { ...search, pageNo, pageSize: PAGE_SIZE }, { signal }),
    ...pageByPage,
  });

export type AlarmPages = InfiniteData<Page<Alarm>>;

export const allAlarms = ({ pages }: AlarmPages) => pages.flatMap(({ list }) => list);

/** An alarm that has slipped to the next page keeps its first place, with its latest content. */
export const distinctAlarms = (data: AlarmPages) => [...new Map(allAlarms(data).map(alarm => [alarm.soeid, alarm])).values()];

/** For lists that show it in both places. */
export function keysOf(alarms: readonly { soeid: string | number }[]) {
  const counts = new Map<unknown, number>();
  return alarms.map(({ soeid }) => {
    const count = counts.get(soeid) ?? 0;
    counts.set(soeid, count + 1);
    return `${soeid}@${count}`;
  });
}

/** How many alarms there are now, of one organisation or of all that the user sees; null for none. */
export const queryAlarmCount = (orgNo?: string) => queryOf(getAlarmCount, orgNo);

/** No service gives a single alarm: this reads what its card has put into the cache. */
export const queryAlarm = (soeid: string) => queryOptions<Alarm>({ queryKey: [...alarmQueryKeys.item, soeid], queryFn: skipToken });

const offered = <Module extends { appCode: string }>(modules: Module[]) =>
  modules.filter(({ appCode }) => OFFERED_MODULES.includes(appCode));

export const queryAlarmEventTypes = () => queryOptions({ ...queryOf(getAlarmEventTypes), staleTime: Infinity, select: offered });

/** After a confirmation: the current lists and the counts. */
export const invalidateAlarms = (queryClient: QueryClient) => queryClient.invalidateQueries({ queryKey: alarmQueryKeys.list });
