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

/** Runs an endpoint and gives its checked payload. */
export function call<Args, Reply>(row: Endpoint<Args, Reply>, args: Args, { signal }: { signal?: AbortSignal } = {}) {
  const { via, method, path, timeout, take } = row;
  const sent = row.send ? row.send(args) : method === 'get' ? { query: args as object } : { json: args };
  const at = typeof path === 'function' ? path(args) : path;
  return send(clients[via], { ...sent, method, path: at, timeout, signal }, reply => take(reply.data));
}

/** Under one key stands one call: the endpoint's name, then its arguments. */
export const queryOf = <Args, Reply>(row: Endpoint<Args, Reply>, args: Args) =>
  queryOptions({
    queryKey: [...[row.name].flat(), ...(args === undefined ? [] : [args])],
    queryFn: ({ signal }) => call(row, args, { signal }),
  });
