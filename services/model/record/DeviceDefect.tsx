import { skipToken } from '@tanstack/react-query';

import { useNavigation } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { usePagingListSWR } from '~/core/paging/usePagingSWR';
import { RecordList } from '~/core/workflow/RecordList';
import { distributionCalls } from '~/services/flaw/endpoints';
import { FlawCard, placeOfFlaw } from '~/services/flaw/FlawCard';

import type { Id } from '../vocabulary';

/** The flaws that were found in a device. */
export function DeviceDefect({ entityId: assetId }: { entityId?: Id }) {
  const { navigate } = useNavigation();
  const [list, { mutate }] = usePagingListSWR(distributionCalls.list, ({ start, limit }) =>
    assetId ? { assetId, start, limit } : skipToken,
  );
  useReloadOnReturn(() => void mutate());
  return <RecordList list={list} Card={FlawCard} placeOf={placeOfFlaw} locatesAlone onOpen={({ uuid }) => navigate('Flaw', { uuid })} />;
}
