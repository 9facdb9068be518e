import type { UseQueryResult } from '@tanstack/react-query';
import { sumBy } from 'es-toolkit';

import type { OrderPages } from '../queries';
import type { TaskListItemProps } from './TaskListItem';

export interface Chip {
  label: string;
  /** What the list's query gets. The first chip's is that of `ListKind.allStatuses`. */
  status?: string;
  count?: number | null;
}

export const ALL = '全部';

/** A status that waits for somebody, as a card's badge. */
export const badges = {
  handle: { status: '待处理', statusColor: '#027BDE' },
  verify: { status: '待验收', statusColor: '#FA8C16' },
} as const;

export const OTHER_STATUS_COLOR = '#b2b2b2';

/** The list of a family of orders. */
export interface ListKind<Row extends { uuid: string }> {
  path: string;
  pages: (stationId: string | undefined, status: string | undefined) => OrderPages<Row>;
  /** The status filter of "全部". */
  allStatuses?: string;
  /** No chips while the counts that name them are missing. The queries are refreshed with the list. */
  useChips: (stationId: string | undefined) => { chips?: Chip[]; queries: Pick<UseQueryResult, 'isRefetching' | 'refetch'>[] };
  /** Between a chip's label and its count. */
  countGap: string;
  /** What a station id does that the station list lacks. */
  unknownStation: 'filters' | 'showsAll';
  /** Whether the stations' sheet offers "全部". */
  offersAllStations: boolean;
  card: (row: Row) => Omit<TaskListItemProps, 'href'>;
  numberOf: (row: Row) => string | null | undefined;
  mayDelete: (row: Row) => boolean;
  remove: (uuid: string) => Promise<unknown>;
  /** Started after each removal that was done, or may have been. "删除成功" shows when it ends. */
  invalidate: (uuid: string) => unknown;
}

/** "全部" with the sum, and a chip for each status that the service counts. */
export const chipsOfCounts = (counts: { status: string; name: string; orderCount?: number | null }[] | undefined, all?: string) =>
  counts && [
    { label: ALL, status: all, count: sumBy(counts, ({ orderCount }) => orderCount ?? 0) },
    ...counts.map(({ status, name, orderCount }) => ({ label: name, status, count: orderCount })),
  ];
