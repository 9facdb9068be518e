import { useQuery } from '@tanstack/react-query';

import { call } from '~/core/api/call';
import { queryClient } from '~/core/query/queryClient';

import { createOrderList } from '../list/createOrderList';
import { badges, chipsOfCounts } from '../list/ListKind';
import { deleteCleanTask } from './endpoints';
import { infiniteQueryCleanTasks, invalidQueryOnCleanTaskMutate, queryCleanTaskStatusSummary } from './queries';
import { AvailableCleanTaskStatus, CleanTaskStatus, type CleanTaskSummary } from './record';

const allStatuses = AvailableCleanTaskStatus.join(',');

const colors: Record<string, string> = {
  [CleanTaskStatus.handle]: badges.handle.statusColor,
  [CleanTaskStatus.verify]: badges.verify.statusColor,
};

export const CleanTasksPage = createOrderList<CleanTaskSummary>({
  path: '/tasks/clean',
  pages: (stationId, status) => infiniteQueryCleanTasks({ status, stationId }),
  allStatuses,
  useChips(stationId) {
    const counts = useQuery(queryCleanTaskStatusSummary(stationId));
    return { chips: chipsOfCounts(counts.data, allStatuses), queries: [counts] };
  },
  countGap: '  ',
  unknownStation: 'showsAll',
  offersAllStations: true,
  card: ({ psrName, status, statusName, no, content, planTime }) => ({
    title: psrName,
    status: statusName,
    statusColor: colors[status ?? ''],
    content: [
      ['工单编号', no],
      ['任务内容', content],
      ['计划日期', planTime],
    ],
  }),
  numberOf: ({ no }) => no,
  mayDelete: ({ status }) => status === CleanTaskStatus.handle,
  remove: uuid => call(deleteCleanTask, uuid),
  invalidate: uuid => invalidQueryOnCleanTaskMutate(queryClient, uuid),
});
