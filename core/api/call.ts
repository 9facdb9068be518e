import { infiniteQueryOptions, queryOptions, type QueryKey } from '@tanstack/react-query';

import { MICRO_API_BASE_URL, MICRO_SERVICE_ACCESS_KEY, MICRO_SERVICE_BASE_URL } from '~/core/config/config';

import { anyAddress, olderMicroGateway, olderServiceGateway, soapService } from './backEnds';
import { legacyApi, microApi, microService, serviceTokenManager } from './clients';
import type { Endpoint, Via } from './endpoint';
import { send, type BackEnd } from './pipeline';
import type { Page } from './takes';

const clients: Record<Via, BackEnd> = {
  micro: microApi.backEnd,
  service: microService.backEnd,
  legacy: legacyApi.backEnd,
  soap: soapService,
  web: anyAddress,
  olderMicro: olderMicroGateway(MICRO_API_BASE_URL, microApi.backEnd.report),
  olderService: olderServiceGateway(MICRO_SERVICE_BASE_URL, MICRO_SERVICE_ACCESS_KEY, serviceTokenManager),
};

interface Options {
  signal?: AbortSignal;
}

/** An endpoint that takes no arguments is called without. */
export type Given<Args, More extends unknown[] = []> = undefined extends Args ? [args?: Args, ...More] : [args: Args, ...More];

/** Runs an endpoint and gives its checked payload. */
export function call<Args, Payload>(row: Endpoint<Args, Payload>, ...given: Given<Args, [options?: Options]>): Promise<Payload>;
export function call<Args, Payload>(row: Endpoint<Args, Payload>, args: NoInfer<Args>, options?: Options): Promise<Payload>;
export function call<Payload>(row: Endpoint<unknown, Payload>, args?: unknown, { signal }: Options = {}) {
  const { via, method, path, writes, acts, background, outlivesLogin, timeout, take, recover } = row;
  const sent = row.send ? row.send(args) : method === 'get' ? { query: args as object } : { json: args };
  const at = typeof path === 'function' ? path(args) : path;
  const request = { ...sent, method, path: at, writes, acts, background, outlivesLogin, timeout, signal };
  const payload = send(clients[via], request, reply => take(reply.data, reply));
  return recover ? payload.catch(recover) : payload;
}

/** The key of an endpoint's queries, or of those with these arguments. */
export const keyOf = ({ name }: { name: string | readonly string[] }, ...args: unknown[]): QueryKey => [...[name].flat(), ...args];

/** Under one key stands one call: the endpoint's name, then its arguments. */
export function queryOf<Args, Payload>(row: Endpoint<Args, Payload>, ...[args]: Given<Args>) {
  return queryOptions({
    queryKey: args === undefined ? keyOf(row) : keyOf(row, args),
    queryFn: ({ signal }) => call(row, args as Args, { signal }),
  });
}

/** For an infinite query over numbered pages, the first of which is 1. */
export const pageByPage = {
  initialPageParam: 1,
  getNextPageParam: ({ totalPage }: Page<unknown>, _pages: unknown, pageNo: number) => (pageNo < totalPage ? pageNo + 1 : undefined),
};

/** As `queryOf`, for a call that gives one page after another. */
export const pagesOf = <Args extends object, Row>(row: Endpoint<Args & { pageNo: number }, Page<Row>>, args: NoInfer<Args>) =>
  infiniteQueryOptions({
    ...pageByPage,
    queryKey: keyOf(row, args),
    queryFn: ({ pageParam: pageNo, signal }) => call(row, { ...args, pageNo } as Args & { pageNo: number }, { signal }),
  });
