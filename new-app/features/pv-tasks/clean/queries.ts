import { queryOptions, type QueryClient } from '@tanstack/react-query';

import { call, keyOf, pagesOf, queryOf } from '~/core/api/call';

import { invalidate } from '../queries';
import {
  getCleanTaskBaseInfo,
  getCleanTaskEffectData,
  getCleanTaskItems,
  getCleanTasks,
  getCleanTaskStatusSummary,
  type CleanTaskFilter,
} from './endpoints';
import { parseValues, type CleanTaskDetail } from './record';

/** The open orders by status, of one station or of all. */
export const queryCleanTaskStatusSummary = (psrId?: string) => queryOf(getCleanTaskStatusSummary, psrId);

export const infiniteQueryCleanTasks = (filter: CleanTaskFilter) => pagesOf(getCleanTasks, filter);

export async function loadCleanTask(uuid: string, signal?: AbortSignal): Promise<CleanTaskDetail> {
  const [items, { status }] = await Promise.all([call(getCleanTaskItems, uuid, { signal }), call(getCleanTaskBaseInfo, uuid, { signal })]);
  return { values: parseValues(items), status };
}

export const queryCleanTaskDetail = (uuid: string) =>
  queryOptions({ queryKey: keyOf(getCleanTaskItems, uuid), queryFn: ({ signal }) => loadCleanTask(uuid, signal) });

export const queryCleanTaskEffect = (uuid: string) => queryOf(getCleanTaskEffectData, uuid);

export async function invalidQueryOnCleanTaskMutate(queryClient: QueryClient, uuid?: string) {
  const lists = [keyOf(getCleanTasks), keyOf(getCleanTaskStatusSummary)];
  if (!uuid) return invalidate(queryClient, lists);
  const effect = keyOf(getCleanTaskEffectData, uuid);
  // Else the refusal of an order without an end date would show until the new answer is there.
  void queryClient.resetQueries({ queryKey: effect, predicate: ({ state }) => state.status === 'error' });
  return invalidate(queryClient, [...lists, keyOf(getCleanTaskItems, uuid), effect]);
}
