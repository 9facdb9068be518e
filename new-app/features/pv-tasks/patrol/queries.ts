import { queryOptions, type QueryClient } from '@tanstack/react-query';

import { keyOf, pagesOf, queryOf } from '~/core/api/call';
import { freshQueryOf } from '~/core/query/freshQuery';

import { invalidate, LOOKUP_STALE_TIME } from '../queries';
import {
  getPVPatrolTask,
  getPVPatrolTaskCountGroupByStatus,
  getPVPatrolTaskEntries,
  getPVPatrolTaskErrorEntries,
  getPVPatrolTaskList,
  type PVPatrolTaskFilter,
} from './endpoints';

export const infiniteQueryPVPatrolTaskList = (filter: PVPatrolTaskFilter) => pagesOf(getPVPatrolTaskList, filter);

export const queryPVPatrolTask = (uuid: string) => queryOf(getPVPatrolTask, uuid);

export const queryPVPatrolTaskEntries = () => queryOptions({ ...queryOf(getPVPatrolTaskEntries), staleTime: LOOKUP_STALE_TIME });

export const queryPVPatrolTaskErrorEntries = (uuid: string) => freshQueryOf(getPVPatrolTaskErrorEntries, uuid);

export const queryPVPatrolTaskCountGroupByStatus = (filter: { factoryId?: string } = {}) =>
  queryOf(getPVPatrolTaskCountGroupByStatus, filter);

export const invalidQueryOnPVPatrolTaskMutate = (queryClient: QueryClient, uuid?: string) =>
  invalidate(queryClient, [
    keyOf(getPVPatrolTaskList),
    keyOf(getPVPatrolTaskCountGroupByStatus),
    ...(uuid ? [keyOf(getPVPatrolTask, uuid), keyOf(getPVPatrolTaskErrorEntries, uuid)] : []),
  ]);
