import { call } from 'typed-redux-saga';

import { queryOf } from '~/core/api/call';
import { useRemoteSearch } from '~/core/pick/useRemoteSearch';
import { queryClient } from '~/core/query/queryClient';
import type { RootState } from '~/core/store/AppStore';
import { asyncTask2Saga } from '~/core/store/asyncTracking';
import { useAppShallowEqualSelector, useAppStore } from '~/core/store/hooks';

import { getOrganizationTypeIndex, kindList, type OrganizationLetter } from './kinds';
import type { OrganizationSearchResult } from './legacyEndpoints';
import { loadOrganizationSeniors } from './loadOrganizations';
import { OrganizationSelector, putOrganization } from './organizationSlice';

/** The same word submitted after a pause, or typed again, is not asked for anew. */
const STALE_TIME = 60_000;

const isOutOfReach =
  (state: RootState) =>
  ({ seniorKeys }: OrganizationSearchResult) =>
    seniorKeys.some(key => OrganizationSelector.isNodeLacking(state, key));

function findByName(text: string, availableType: OrganizationLetter) {
  const deepest = getOrganizationTypeIndex(availableType) ?? -1;
  const searches = kindList.slice(0, deepest + 1).map(({ search }) => ({ ...queryOf(search, text), staleTime: STALE_TIME }));
  return Promise.all(searches.map(search => queryClient.fetchQuery(search)));
}

/**
 * Looks for names on the server, down to a kind, and loads the way to whatever is found, so that it appears
 * in the tree. Gives what `useRemoteSearch` gives; of the hits, those that are still out of the tree's reach.
 */
export function useOrganizationRemoteSearch(availableType: OrganizationLetter = 'U') {
  const { dispatch, getState } = useAppStore();
  const [search, hits, isSearching, failed] = useRemoteSearch<OrganizationSearchResult>(function* (text, show) {
    const found = (yield* call(findByName, text, availableType)).flat();
    const pending = found.filter(isOutOfReach(getState()));
    dispatch(putOrganization(found.map(({ seniorKeys: _, ...record }) => record as typeof record & OrganizationSearchResult)));
    show(pending);
    for (const { seniorKeys } of pending) {
      const load = loadOrganizationSeniors(seniorKeys);
      void dispatch(load);
      yield* asyncTask2Saga(load.getAsyncKey());
    }
  });
  const pending = useAppShallowEqualSelector(state => hits.filter(isOutOfReach(state)));
  return [search, pending, isSearching, failed] as const;
}
