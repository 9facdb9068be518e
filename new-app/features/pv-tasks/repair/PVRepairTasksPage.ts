import { useQuery } from '@tanstack/react-query';
import { sumBy } from 'es-toolkit';

import { call } from '~/core/api/call';
import { queryClient } from '~/core/query/queryClient';

import { createOrderList } from '../list/createOrderList';
import { ALL, badges } from '../list/ListKind';
import { AvailableRepairTaskStatus, deleteRepairTask, RepairTaskStatus, type RepairTaskRow } from './endpoints';
import { infiniteQueryRepairTaskList, invalidQueryOnRepairTaskMutate, queryRepairTaskStatusCount } from './queries';

const allStatuses = AvailableRepairTaskStatus.join(',');

const badgesByStatus: Record<string, { status: string }> = {
  [RepairTaskStatus.handle]: badges.handle,
  [RepairTaskStatus.archive]: badges.verify,
};

export const PVRepairTasksPage = createOrderList<RepairTaskRow>({
  path: '/tasks/pv-repair',
  pages: (factoryId, status) => infiniteQueryRepairTaskList({ status, factoryId }),
  allStatuses,
  useChips(stationId) {
    const counts = useQuery(queryRepairTaskStatusCount(stationId));
    const { data } = counts;
    const chips = Object.entries(badgesByStatus).map(([status, badge]) => ({
      label: badge.status,
      status,
      count: data?.find(count => count.status === status)?.total,
    }));
    return {
      chips: [{ label: ALL, status: allStatuses, count: data && sumBy(data, ({ total }) => total ?? 0) }, ...chips],
      queries: [counts],
    };
  },
  countGap: '  ',
  unknownStation: 'showsAll',
  offersAllStations: false,
  card: ({ factoryName, status, statusName, taskNo, fzrName, slTime }) => ({
    title: factoryName,
    status: statusName,
    ...badgesByStatus[status ?? ''],
    content: [
      ['工单编号', taskNo],
      ['负责人', fzrName],
      ['受理时间', slTime],
    ],
  }),
  numberOf: ({ taskNo }) => taskNo,
  mayDelete: ({ status }) => status === RepairTaskStatus.handle,
  remove: uuid => call(deleteRepairTask, uuid),
  invalidate: () => invalidQueryOnRepairTaskMutate(queryClient),
});
