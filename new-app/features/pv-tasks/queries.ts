import { queryOptions, type QueryClient, type QueryKey } from '@tanstack/react-query';

import { type pagesOf, queryOf } from '~/core/api/call';
import { freshQueryOf } from '~/core/query/freshQuery';

import { getAvailablePVReviewers, getDictCodes, getPVImageVerifyConfig, getPVStationList, type OrderType } from './endpoints';

/** For what is looked up, and seldom changes. */
export const LOOKUP_STALE_TIME = 5 * 60_000;

export const queryPVStationList = () => queryOptions({ ...queryOf(getPVStationList), staleTime: LOOKUP_STALE_TIME });

export const queryAvailablePVReviewers = (orderType: OrderType) =>
  queryOptions({ ...freshQueryOf(getAvailablePVReviewers, orderType), staleTime: LOOKUP_STALE_TIME });

export const queryPVImageVerifyConfig = () => freshQueryOf(getPVImageVerifyConfig);

export const queryDictCodes = (codeType: string) => queryOf(getDictCodes, codeType);

/** The pages of a family's list, under the key of its call and the filter. */
export type OrderPages<Row> = ReturnType<typeof pagesOf<object, Row>>;

/** Reads anew all that begins with one of the keys. It ends when all have settled, and never fails. */
export async function invalidate(queryClient: QueryClient, keys: readonly QueryKey[]) {
  await Promise.allSettled(keys.map(queryKey => queryClient.invalidateQueries({ queryKey })));
}
