import type { QueryClient } from '@tanstack/react-query';

import { keyOf, pagesOf, queryOf } from '~/core/api/call';
import { freshQueryOf } from '~/core/query/freshQuery';

import { invalidate } from '../queries';
import {
  checkCurrentUserHasPVProcessPermission,
  getRepairTask,
  getRepairTaskList,
  getRepairTaskStatusCount,
  type RepairTask,
  type RepairTaskFilter,
} from './endpoints';

export const infiniteQueryRepairTaskList = (filter: RepairTaskFilter) => pagesOf(getRepairTaskList, filter);

/** The open orders by status, of one station or of all. */
export const queryRepairTaskStatusCount = (factoryId?: string) => queryOf(getRepairTaskStatusCount, factoryId);

export const queryRepairTask = (uuid: string) => queryOf(getRepairTask, uuid);

export const queryCurrentUserHasPVProcessPermission = (uuid: string) => freshQueryOf(checkCurrentUserHasPVProcessPermission, uuid);

/** An order given by its id is read anew; one given whole is kept as it is. */
export function invalidQueryOnRepairTaskMutate(queryClient: QueryClient, task?: string | RepairTask) {
  const lists = [keyOf(getRepairTaskList), keyOf(getRepairTaskStatusCount)];
  if (typeof task === 'string') return invalidate(queryClient, [...lists, keyOf(getRepairTask, task)]);
  if (task?.uuid) {
    const { queryKey } = queryRepairTask(task.uuid);
    // A read that began before the write would bring the former record back.
    void queryClient.cancelQueries({ queryKey });
    queryClient.setQueryData(queryKey, task);
  }
  return invalidate(queryClient, lists);
}
