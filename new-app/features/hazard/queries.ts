import { mutationOptions, type QueryClient } from '@tanstack/react-query';

import { call, queryOf } from '~/core/api/call';

import {
  getFactoryListWithHiddenDanger,
  getHiddenDangerCount,
  getHiddenDangerEvents,
  getHiddenDangerList,
  getHiddenDangerOverview,
  handleHiddenDanger,
  KEY_ROOT,
  type Handling,
  type HiddenDangerKey,
} from './endpoints';

export const queryHiddenDangerCount = () => queryOf(getHiddenDangerCount);

export const queryHiddenDangerOverview = (params: { factoryId?: string } = {}) => queryOf(getHiddenDangerOverview, params);

export const queryHiddenDangerList = ({ type }: { type: string }) => queryOf(getHiddenDangerList, type);

export const queryHiddenDangerEvents = (params: HiddenDangerKey) => queryOf(getHiddenDangerEvents, params);

export const queryFactoryListWithHiddenDanger = () => queryOf(getFactoryListWithHiddenDanger);

export const mutationHandleHiddenDanger = () =>
  mutationOptions({ mutationKey: [KEY_ROOT, 'handle'], mutationFn: (handling: Handling) => call(handleHiddenDanger, handling) });

/** One that has been handled leaves the list. */
export async function isStillListed({ factoryId, type, ruleName, devId }: HiddenDangerKey) {
  const groups = await call(getHiddenDangerList, type);
  return groups.some(group => group.factoryId === factoryId && group.yhList?.some(row => row.devId === devId && row.ruleName === ruleName));
}

/** The overview of every enterprise, the list of that type, and the dashboard's count. */
export const invalidOnHiddenDangerHandle = (queryClient: QueryClient, { type }: { type: string }) =>
  Promise.allSettled([
    queryClient.invalidateQueries({ queryKey: [KEY_ROOT, 'overview'] }),
    queryClient.invalidateQueries({ queryKey: queryHiddenDangerList({ type }).queryKey }),
    queryClient.invalidateQueries({ queryKey: queryHiddenDangerCount().queryKey }),
  ]);
