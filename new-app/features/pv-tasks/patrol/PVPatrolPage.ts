import { useQuery } from '@tanstack/react-query';

import { call } from '~/core/api/call';
import { queryClient } from '~/core/query/queryClient';

import { createOrderList } from '../list/createOrderList';
import { badges, chipsOfCounts, OTHER_STATUS_COLOR } from '../list/ListKind';
import { deletePVPatrolTask } from './endpoints';
import { infiniteQueryPVPatrolTaskList, invalidQueryOnPVPatrolTaskMutate, queryPVPatrolTaskCountGroupByStatus } from './queries';
import { PVPatrolTaskStatus, type PVPatrolTask } from './record';

const { plan, handle, verify, archive, finish } = PVPatrolTaskStatus;

const badgesByStatus: Record<number, { status: string }> = {
  [plan]: { status: '编制' },
  [handle]: badges.handle,
  [verify]: badges.verify,
  [archive]: { status: '归档' },
  [finish]: { status: '完结' },
};

export const PVPatrolPage = createOrderList<PVPatrolTask>({
  path: '/tasks/pv-patrol',
  pages: (factoryId, zt) => infiniteQueryPVPatrolTaskList({ factoryId, zt }),
  useChips(factoryId) {
    const counts = useQuery(queryPVPatrolTaskCountGroupByStatus({ factoryId }));
    return { chips: chipsOfCounts(counts.data), queries: [counts] };
  },
  countGap: ' ',
  unknownStation: 'filters',
  offersAllStations: true,
  card: ({ factoryName, zt, taskNo, tourTime }) => ({
    title: factoryName,
    statusColor: OTHER_STATUS_COLOR,
    ...badgesByStatus[zt ?? -1],
    content: [
      ['工单编号', taskNo],
      ['巡视日期', tourTime],
    ],
  }),
  numberOf: ({ taskNo }) => taskNo,
  mayDelete: ({ zt }) => zt === handle,
  remove: uuid => call(deletePVPatrolTask, uuid),
  invalidate: () => void invalidQueryOnPVPatrolTaskMutate(queryClient),
});
