import {
  useInfiniteQuery,
  useQuery,
  type DefaultError,
  type InfiniteData,
  type QueryKey,
  type UseInfiniteQueryOptions,
  type UseInfiniteQueryResult,
  type UseQueryOptions,
  type UseQueryResult,
} from '@tanstack/react-query';
import type { ReactNode } from 'react';

/** Reads a query where it is drawn, so that a list of tiles can each have one. */
export const QueryController = <Fetched, Data = Fetched, Key extends QueryKey = QueryKey>({
  options,
  render,
}: {
  options: UseQueryOptions<Fetched, DefaultError, Data, Key>;
  render: (query: UseQueryResult<Data>) => ReactNode;
}) => render(useQuery(options));

export const InfiniteQueryController = <Fetched, Data = InfiniteData<Fetched>, Key extends QueryKey = QueryKey, Page = unknown>({
  options,
  render,
}: {
  options: UseInfiniteQueryOptions<Fetched, DefaultError, Data, Key, Page>;
  render: (query: UseInfiniteQueryResult<Data>) => ReactNode;
}) => render(useInfiniteQuery(options));
