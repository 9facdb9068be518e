import { useCallback, useEffect, useMemo } from 'react';

import { DefaultTreeviewName } from '~/core/equipment/deviceNode';
import { DeviceActions } from '~/core/equipment/legacy/DeviceActions';
import { selectTreeRootKeys, selectTreeTable } from '~/core/equipment/legacy/selectors';
import type { RootState } from '~/core/store/AppStore';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

function selectFirstStation(state: RootState) {
  const nodes = selectTreeTable(state, DefaultTreeviewName);
  return selectTreeRootKeys(state, DefaultTreeviewName)
    ?.map(key => nodes?.[key])
    .find(node => node?.className === 'FactoryStation');
}

/** The first station of the user's organisation, and a function that asks for the stations again. */
export function useDistributeFactoryInit() {
  const dispatch = useAppDispatch();
  // Without it the user picks the station by hand.
  const loadFactory = useCallback(
    () => void dispatch(DeviceActions.loadTree({ treeViewName: DefaultTreeviewName }))?.catch(() => {}),
    [dispatch],
  );
  useEffect(loadFactory, [loadFactory]);

  const station = useAppSelector(selectFirstStation);
  const unit = useMemo(() => station && { factoryId: String(station.deviceId), factoryName: station.name ?? '' }, [station]);
  return [unit, loadFactory] as const;
}
