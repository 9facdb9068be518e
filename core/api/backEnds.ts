import { MEASURE_BASE_URL } from '~/core/config/config';
import { getDeviceId } from '~/core/config/device';
import { longFetch } from '~/core/device/longFetch';
import { HttpError, LegacyApiError, MicroApiError, MicroServiceError } from '~/core/errors/errors';

import { isMicroApiStandardData, refusalIn } from './envelope';
import { REPLY_CODE } from './legacy/codes';
import { LegacyMicroApiError, LegacyMicroServiceError } from './olderErrors';
import type { BackEnd, Refusal, ServiceTokens } from './pipeline';
import type { Reply } from './reply';

const TIMEOUT = 20_000;

const failedStatus = (reply: Reply): Refusal | undefined => (reply.ok ? undefined : { error: new HttpError(reply) });

/** Knows the user by the session cookies, and says in an envelope what is wrong. */
export const microGateway = (base: string): BackEnd => ({
  base,
  timeout: TIMEOUT,
  credentials: 'include',
  refusal(reply) {
    const refused = refusalIn(reply.data);
    if (!refused) return failedStatus(reply);
    const words = refused.message || (reply.ok ? '' : new HttpError(reply).prettyMessage);
    return { error: new MicroApiError(refused.code, words, reply) };
  },
});

/** The same gateway for the legacy screens, which read the code of a delivered envelope themselves. */
export const olderMicroGateway = (base: string, report: BackEnd['report']): BackEnd => ({
  ...microGateway(base),
  refusal(reply) {
    const { ok, data } = reply;
    if (ok || !isMicroApiStandardData(data)) return failedStatus(reply);
    return { error: new MicroApiError(data.code, data.data.message) };
  },
  restate: error => (error instanceof MicroApiError ? new LegacyMicroApiError(error.code, error.message) : error),
  report,
});

/** The service gateway names what is wrong in a body of its own. */
function gatewayRefusal(reply: Reply): Refusal | undefined {
  if (reply.ok) return undefined;
  const { ErrorCode: code, ErrorMessage: message } = (reply.data ?? {}) as Record<string, unknown>;
  if (typeof code !== 'string' || typeof message !== 'string') return failedStatus(reply);
  return { error: new MicroServiceError(code, message, reply), tokenRejected: code === 'DSTokenInvalid' };
}

/** The legacy screens word a fault by its status where the body has no code or no message for it. */
function olderGatewayRefusal(reply: Reply): Refusal | undefined {
  const refused = gatewayRefusal(reply);
  if (!(refused?.error instanceof MicroServiceError)) return refused;
  return refused.error.code && refused.error.message ? refused : failedStatus(reply);
}

const saysJson = ({ headers }: Reply) =>
  headers.get('h-ds-contenttype') === 'json' || headers.get('content-type')?.includes('application/json');

/** Admits a request by the app's access key and the service token. */
export const serviceGateway = (base: string, accessKey: string, tokens?: ServiceTokens): BackEnd => ({
  base,
  timeout: TIMEOUT,
  headers: () => ({ 'h-ds-accesskey': accessKey }),
  token: tokens && { header: 'h-ds-token', from: tokens },
  refusal: reply => (saysJson(reply) ? gatewayRefusal(reply) : failedStatus(reply)),
});

/** The same gateway for the legacy screens, whose notices tell the status apart; any body may name the fault. */
export const olderServiceGateway = (base: string, accessKey: string, tokens?: ServiceTokens): BackEnd => ({
  ...serviceGateway(base, accessKey, tokens),
  // It gives whole device trees.
  fetch: longFetch,
  refusal: olderGatewayRefusal,
  restate: error =>
    error instanceof MicroServiceError ? new LegacyMicroServiceError(error.code, error.message, error.response?.status) : error,
});

const tokenRejected = new Set<string | null>([REPLY_CODE.TOKEN_INVALID, REPLY_CODE.TOKEN_EXPIRED, REPLY_CODE.FRAME_TOKEN_INVALID]);

/** Takes forms, and answers in the header `ReplyCode` whatever the HTTP status. */
export const legacyEndpoint = (base: string, tokens?: ServiceTokens, timeout = TIMEOUT): BackEnd => ({
  base,
  timeout,
  headers: async () => ({ SerialNumber: await getDeviceId() }),
  token: tokens && { header: 'Token', from: tokens },
  refusal(reply) {
    const code = reply.headers.get('ReplyCode');
    return code === REPLY_CODE.OK ? undefined : { error: new LegacyApiError(code, reply.text()), tokenRejected: tokenRejected.has(code) };
  },
});

/** The measurement and alarm service; its callers read refusals out of the XML. */
export const soapService: BackEnd = {
  base: MEASURE_BASE_URL,
  fetch: longFetch,
  timeout: 15_000,
  headers: () => ({ 'Content-Type': 'text/xml;charset=utf-8', SOAPAction: '' }),
  refusal: () => undefined,
};

/** Any other service, called by its full address. */
export const anyAddress: BackEnd = { base: '', timeout: TIMEOUT, refusal: failedStatus };
