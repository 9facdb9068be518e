import { useEffect, useRef, useState } from 'react';

import { useCatchUps } from '~/core/device/returns';
import { usePagingListProps } from '~/core/paging/usePagingListProps';
import { useAppDispatch, useAppSelector, useAppShallowEqualSelector } from '~/core/store/hooks';
import { useFunc } from '~/core/tools/reactHooks';

import { patrolShelves, PatrolSelector, type PatrolStateKey } from '../slice';
import { loadPatrolList, refreshTaskList } from './loadPatrolList';

const PAGE_SIZE = 20;

interface Load {
  filter: string;
  start: number;
  isPending?: boolean;
  error?: unknown;
  /** The rows that were held when it set out: its failure is over once others have come. */
  held: unknown;
}

/** A list that the slice holds between visits. It is loaded while none is held for this filter, and anew after a pause. */
export function useHeldPages(stateKey: PatrolStateKey, filter: string) {
  const dispatch = useAppDispatch();
  const held = useAppSelector(state => PatrolSelector.list(state, stateKey));
  const isHeld = held.listFilter === filter;
  const data = useAppShallowEqualSelector(state => (isHeld ? patrolShelves[stateKey].recordsOf(state, held.list) : []));

  const [latest, setLatest] = useState<Load>();
  const loads = useRef(0);
  const load = useFunc(async (start: number) => {
    const turn = ++loads.current;
    const asked = { filter, start, held: held.list };
    setLatest({ ...asked, isPending: true });
    const outcome = await dispatch(loadPatrolList({ stateKey, filter, start, limit: PAGE_SIZE }));
    if (turn === loads.current) setLatest({ ...asked, error: 'error' in outcome ? outcome.error : undefined });
  });

  const isEmpty = data.length === 0;
  const catchUps = useCatchUps();
  const update = useFunc(() => {
    if (isEmpty) void load(0);
    // New tasks on top must not push the last ones out of a list that was whole.
    else if (held.catchUps !== catchUps) dispatch(refreshTaskList(stateKey, held.noMore ? PAGE_SIZE : 0));
  });
  useEffect(update, [filter, isEmpty, catchUps, update]);

  const own = latest?.filter === filter ? latest : undefined;
  const failed = own?.error && own.held === held.list ? own : undefined;
  const loading = own ? Boolean(own.isPending) : isEmpty;
  const count = isHeld ? held.next : 0;
  return usePagingListProps({
    data,
    pages: Math.ceil(count / PAGE_SIZE),
    count,
    loading,
    error: failed?.error,
    noMore: isHeld && Boolean(held.noMore),
    request(isRefresh) {
      if (isRefresh) void load(0);
      else if (!loading) void load(failed?.start ?? count);
    },
  });
}
