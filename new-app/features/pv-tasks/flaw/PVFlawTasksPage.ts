import { useInfiniteQuery } from '@tanstack/react-query';

import { call } from '~/core/api/call';
import { queryClient } from '~/core/query/queryClient';

import { createOrderList } from '../list/createOrderList';
import { ALL, badges, OTHER_STATUS_COLOR } from '../list/ListKind';
import { deletePVFlawTask } from './endpoints';
import { infiniteQueryPVFlawTaskList, invalidQueryOnPVFlawTaskMutate } from './queries';
import { PVFlawTaskStatus, type PVFlawTask } from './record';

const { handle, verify } = PVFlawTaskStatus;

const badgeOf = ({ status, statusName }: PVFlawTask) =>
  ({ [handle]: badges.handle, [verify]: badges.verify })[status ?? ''] ?? { status: statusName, statusColor: OTHER_STATUS_COLOR };

function useChip(factoryId: string | undefined, label: string, status?: string) {
  const query = useInfiniteQuery(infiniteQueryPVFlawTaskList({ factoryId, status }));
  return { label, status, count: query.data?.pages[0]?.totalCount, query };
}

export const PVFlawTasksPage = createOrderList<PVFlawTask>({
  path: '/tasks/pv-flaw',
  pages: (factoryId, status) => infiniteQueryPVFlawTaskList({ factoryId, status }),
  useChips(stationId) {
    const chips = [
      useChip(stationId, ALL),
      useChip(stationId, badges.handle.status, handle),
      useChip(stationId, badges.verify.status, verify),
    ];
    return { chips, queries: chips.map(({ query }) => query) };
  },
  countGap: ' ',
  unknownStation: 'filters',
  offersAllStations: true,
  card: row => ({
    title: row.factoryName,
    ...badgeOf(row),
    content: [
      ['工单编号', row.flawNo],
      ['设备名称', row.assetName],
      ['处理期限', row.clqxDate],
    ],
  }),
  numberOf: ({ flawNo }) => flawNo,
  mayDelete: ({ status }) => status === handle,
  remove: uuid => call(deletePVFlawTask, uuid),
  invalidate: () => void invalidQueryOnPVFlawTaskMutate(queryClient),
});
