import { queryOptions, skipToken } from '@tanstack/react-query';

import { queryOf } from '~/core/api/call';

import { getTransformerHistory, getTransformerList, getTransformerNormalRate, type Transformer } from './endpoints';

export const queryTransformerNormalRate = () => queryOf(getTransformerNormalRate);

export const queryTransformerList = (params: object) => queryOf(getTransformerList, params);

/** No service gives a single transformer: this reads what its card has put into the cache. */
export const queryTransformerById = (id: string) =>
  queryOptions<Transformer>({ queryKey: ['pdom', 'transformer', 'byId', id], queryFn: skipToken });

export const queryTransformerHistory = (params: object) => queryOf(getTransformerHistory, params);
