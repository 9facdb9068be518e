import { QueryClient } from '@tanstack/react-query';

import { API_BASE_URL, MICRO_API_BASE_URL, MICRO_SERVICE_ACCESS_KEY, MICRO_SERVICE_BASE_URL } from '~/core/config/config';
import { MicroApiError } from '~/core/errors/errors';

import { legacyEndpoint, microGateway, serviceGateway } from './backEnds';
import { businessCall, commonCall, namedCall, type BusinessCall, type CommonCall } from './legacyCall';
import { send, type BackEnd, type Request, type ServiceTokens } from './pipeline';
import type { Reply } from './reply';
import { ClientServcieTokenManager } from './serviceTokens';

/** What a call takes besides its path. */
export interface CallOptions extends Omit<Request, 'path' | 'query'> {
  searchParams?: object;
}

/** The reply to come; its body can be asked for at once. */
export type PendingReply = Promise<Reply> & { json<T = unknown>(): Promise<T> };

function request(to: BackEnd, { searchParams, ...rest }: CallOptions, path?: string): PendingReply {
  const reply = send(to, { ...rest, path, query: searchParams }, received => received);
  return Object.assign(reply, { json: <T>() => reply.then(received => received.json<T>()) });
}

const methodsOf = (to: BackEnd) => ({
  get: (path: string, options?: CallOptions) => request(to, { ...options, method: 'get' }, path),
  post: (path: string, options?: CallOptions) => request(to, { ...options, method: 'post' }, path),
});

type ErrorListener = (error: MicroApiError, request: Pick<Request, 'background'>) => void;

export function createMicroApi({ prefixUrl }: { prefixUrl: string }) {
  const listeners = new Set<ErrorListener>();
  const notifyError: ErrorListener = (error, request) => listeners.forEach(listener => listener(error, request));
  const report: BackEnd['report'] = (error, request) => {
    if (error instanceof MicroApiError) notifyError(error, request);
  };
  const backEnd: BackEnd = { ...microGateway(prefixUrl), report };
  return {
    ...methodsOf(backEnd),
    backEnd,
    /** Hears of every refusal by the gateway, whichever client met it. */
    addErrorListener(listener: ErrorListener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    notifyError,
  };
}

export type MicroApiClient = ReturnType<typeof createMicroApi>;

interface ServiceOptions {
  prefixUrl: string;
  accessKey: string;
  serviceTokenManager?: ServiceTokens;
}

export function createMicroService({ prefixUrl, accessKey, serviceTokenManager }: ServiceOptions) {
  const backEnd = serviceGateway(prefixUrl, accessKey, serviceTokenManager);
  const call = (path: string, options: CallOptions = {}) => request(backEnd, options, path);
  return Object.assign(call, methodsOf(backEnd), { backEnd });
}

interface LegacyOptions {
  baseURL: string;
  serviceTokenManager?: ServiceTokens;
  timeout?: number;
}

type LegacyCall = Omit<CallOptions, 'body' | 'json' | 'method'> & { body?: FormData } & (
    | ({ serviceType: 'business' } & BusinessCall)
    | ({ serviceType: 'common' } & CommonCall)
    | { serviceType?: undefined; serviceName: string }
  );

export function createLegacyApi({ baseURL, serviceTokenManager, timeout }: LegacyOptions) {
  const backEnd = legacyEndpoint(baseURL, serviceTokenManager, timeout);
  const call = (what: LegacyCall) => {
    const form = what.body instanceof FormData ? what.body : new FormData();
    const { headers, body } =
      what.serviceType === 'business'
        ? businessCall(what, form)
        : what.serviceType === 'common'
          ? commonCall(what, form)
          : namedCall(what.serviceName, {}, form);
    // The `method` of `what` is the service's own.
    return request(backEnd, { ...what, method: 'post', headers: { ...what.headers, ...headers }, body });
  };
  return Object.assign(call, { backEnd });
}

export const microApi = createMicroApi({ prefixUrl: MICRO_API_BASE_URL });

/** Every client that carries a service token takes it from here, so one fetch serves them all. */
export const serviceTokenManager = new ClientServcieTokenManager(
  new QueryClient({ defaultOptions: { queries: { networkMode: 'always', gcTime: Infinity } } }),
  microApi,
);

export const microService = createMicroService({
  prefixUrl: MICRO_SERVICE_BASE_URL,
  accessKey: MICRO_SERVICE_ACCESS_KEY,
  serviceTokenManager,
});

export const legacyApi = createLegacyApi({ baseURL: API_BASE_URL, serviceTokenManager });

export const getServiceToken = async () => serviceTokenManager.getToken();

export const invalidServiceToken = (token?: string) => serviceTokenManager.invalid(token);
