import { infiniteQueryOptions, queryOptions, skipToken } from '@tanstack/react-query';

import { call } from '~/core/api/call';

import { getChargeList, getGardenBlocks } from '../endpoints';

export const ALL_AMOUNTS = '_all';

export const queryGardenBlocks = queryOptions({
  queryKey: ['cost-manage', 'profile-items'],
  queryFn: ({ signal }) => call(getGardenBlocks, undefined, { signal }),
});

export const infiniteQueryChargeList = (type: string, gardenId: string | undefined, amountState: string) =>
  infiniteQueryOptions({
    queryKey: ['cost-manage', 'charge-list', type, gardenId, amountState],
    queryFn:
      gardenId === undefined
        ? skipToken
        : ({ pageParam: page, signal }) =>
            call(getChargeList, { type, gardenId, amountStatus: amountState === ALL_AMOUNTS ? '' : amountState, page }, { signal }),
    initialPageParam: 1,
    getNextPageParam: ({ pageNo, totalPage }, _pages, page) => (pageNo < totalPage ? page + 1 : undefined),
    select: ({ pages }) => pages.flatMap(({ list }) => list),
  });
