import { useMemo } from 'react';

import { useHandedParam } from '~/core/navigation/navigation';
import { toArray } from '~/core/tools/basics';

export interface FilterOrg {
  id: string;
  name: string;
}

/** What a screen may hand to the list of alarms, as the parameter `filter: { state }`. */
export interface AlarmFilterState {
  processed?: boolean;
  eventLevel?: number | number[];
  org?: FilterOrg | FilterOrg[];
}

export interface NormalizedFilter extends AlarmFilterState {
  eventLevel?: number[];
  org?: FilterOrg[];
}

function listOrNothing<T>(value?: T | T[]) {
  const list = toArray(value);
  return list.length ? list : undefined;
}

/** Two filters that mean the same are deeply equal afterwards. */
export const normalizeFilter = ({ processed, eventLevel, org }: AlarmFilterState = {}): NormalizedFilter => ({
  processed,
  eventLevel: listOrNothing(eventLevel),
  org: listOrNothing(org),
});

export function useRouteFilter() {
  const state = useHandedParam<{ state?: AlarmFilterState }>('filter')?.state;
  return useMemo(() => normalizeFilter(state), [state]);
}
