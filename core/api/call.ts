import { queryOptions } from '@tanstack/react-query';

import { MICRO_API_BASE_URL, MICRO_SERVICE_ACCESS_KEY, MICRO_SERVICE_BASE_URL } from '~/core/config/config';

import { anyAddress, olderMicroGateway, olderServiceGateway, soapService } from './backEnds';
import { legacyApi, microApi, microService, serviceTokenManager } from './clients';
import type { Endpoint, Via } from './endpoint';
import { send, type BackEnd } from './pipeline';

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
type Given<Args, More extends unknown[] = []> = undefined extends Args ? [args?: Args, ...More] : [args: Args, ...More];

/** Runs an endpoint and gives its checked payload. */
export function call<Args, Payload>(row: Endpoint<Args, Payload>, ...given: Given<Args, [options?: Options]>): Promise<Payload>;
export function call<Args, Payload>(row: Endpoint<Args, Payload>, args: NoInfer<Args>, options?: Options): Promise<Payload>;
export function call<Payload>(row: Endpoint<unknown, Payload>, args?: unknown, { signal }: Options = {}) {
  const { via, method, path, writes, acts, background, timeout, take, recover } = row;
  const sent = row.send ? row.send(args) : method === 'get' ? { query: args as object } : { json: args };
  const at = typeof path === 'function' ? path(args) : path;
  const payload = send(clients[via], { ...sent, method, path: at, writes, acts, background, timeout, signal }, reply =>
    take(reply.data, reply),
  );
  return recover ? payload.catch(recover) : payload;
}

/** Under one key stands one call: the endpoint's name, then its arguments. */
export function queryOf<Args, Payload>(row: Endpoint<Args, Payload>, ...[args]: Given<Args>) {
  return queryOptions({
    queryKey: [...[row.name].flat(), ...(args === undefined ? [] : [args])],
    queryFn: ({ signal }) => call(row, args as Args, { signal }),
  });
}
