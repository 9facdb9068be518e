/*
 * Lists the transformers as cards that can be filtered by status, and opens a transformer's own
 * screen from its card. `useStatusFilter` supplies the `select` that the list query applies to its
 * reply; the rest of what it returns goes straight to `FilteredList`. A pressed card hands its row
 * to the next screen through the query cache, not through the route, which carries only the id.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { router } from 'expo-router';
import { memo } from 'react';

import { useNavigationParam } from '~/core/navigation/navigation';
import { FilteredList } from '~/core/paging/FilteredList';
import { EquipmentCard } from '~/new-app/features/pdom/EquipmentCard';
import { useStatusFilter } from '~/new-app/features/pdom/useStatusFilter';
import { SvgIcTransformer } from '~/new-app/main/entrypointPictures';

import { NORMAL_STATUS, type Transformer } from './endpoints';
import { queryTransformerById, queryTransformerList } from './queries';

const statuses = [
  { id: 'healthy', name: NORMAL_STATUS },
  { id: 'unhealthy', name: '异常' },
];

const statusOf = ({ alarmstatus }: Transformer) => alarmstatus;

const TransformerCard = memo(function TransformerCard({ transformer }: { transformer: Transformer }) {
  const queryClient = useQueryClient();
  const { sbid, sbmc, dwmc, alarmstatus, fzl, pft, ta, tb, tc } = transformer;
  // Missing phases drop out before the unit is added, so 40, null and 42 give `40℃/42℃`. With none
  // left the joined text is empty, and the line gets null instead.
  const temperatures = [ta, tb, tc].filter(Boolean).map(degrees => `${degrees}℃`);
  const open = () => {
    // Must come before the navigation: the query under this key has no fetcher, so the next screen
    // finds only what is put here.
    queryClient.setQueryData(queryTransformerById(sbid).queryKey, transformer);
    router.navigate(`/transformer-monitor/${encodeURIComponent(sbid)}`);
  };
  return (
    <EquipmentCard
      status={alarmstatus}
      isAbnormal={alarmstatus !== NORMAL_STATUS}
      title={sbmc}
      Picture={SvgIcTransformer}
      lines={[
        ['负载率', fzl],
        ['功率因数', pft],
        ['三相温度', temperatures.join('/') || null],
        ['所属企业', dwmc, 2],
      ]}
      onPress={open}
    />
  );
});

export function TransformerMonitorPage() {
  const { select, ...list } = useStatusFilter(statuses, statusOf, useNavigationParam('status'));
  // The query key stays the same whatever the filter, so a change of status is worked out from the
  // cached reply without a new request.
  const query = useQuery({ ...queryTransformerList({}), select });
  return (
    <FilteredList
      {...list}
      query={query}
      keyOf={({ sbid }) => sbid}
      renderCard={row => <TransformerCard transformer={row} />}
      drawDistance={164}
    />
  );
}
