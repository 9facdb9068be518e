import type { QueryClient } from '@tanstack/react-query';

import { keyOf, pagesOf, queryOf } from '~/core/api/call';

import { invalidate } from '../queries';
import { getPVFlawTask, getPVFlawTaskList, type PVFlawTaskFilter } from './endpoints';

/** The family has no call for its counts: a count is the `totalCount` of a list's first page. */
export const infiniteQueryPVFlawTaskList = (filter: PVFlawTaskFilter) => pagesOf(getPVFlawTaskList, filter);

export const queryPVFlawTask = (uuid: string) => queryOf(getPVFlawTask, uuid);

export const invalidQueryOnPVFlawTaskMutate = (queryClient: QueryClient, uuid?: string) =>
  invalidate(queryClient, [keyOf(getPVFlawTaskList), ...(uuid ? [keyOf(getPVFlawTask, uuid)] : [])]);
