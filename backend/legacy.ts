import type { Context } from 'hono';

import { answer, Handlers, refuse, type Handler, type Manner } from './answer';
import { lapse } from './lapses';
import { check } from './world/signIns';

export const BUSINESS = 'MireloEnergy_BusinessService';
export const COMMON = 'MireloEnergy_CommonService';

const handlers = new Handlers();
const nameOf = (service: string, module: unknown, method: unknown) => `${service} ${module ?? ''} ${method ?? ''}`;

/**
 * The business endpoint: one address for everything. Names are those on the wire; a service that is
 * called by its own name has neither module nor method, the common service has no module and wants no token.
 */
export const legacy = {
  on: (service: string, module: string, method: string, handler: Handler) => {
    handlers.add(nameOf(service, module, method), handler);
  },
};

const tokenCodes = { invalid: '7001', expired: '7002', ended: '7003' };

const manner: Manner = {
  user: c => {
    const found = check('service', c.req.header('Token'));
    return 'user' in found ? found.user : refuse('用户凭证无效或已过期', tokenCodes[found.failed]);
  },
  reply: (c, result) => {
    c.header('ReplyCode', '0000');
    return typeof result === 'string' ? c.text(result) : c.json(result);
  },
  refuse: (c, { code, message }) => {
    c.header('ReplyCode', String(code ?? '9999'));
    return c.text(message);
  },
};

export async function legacyEndpoint(c: Context): Promise<Response> {
  const service = c.req.header('ServiceName') ?? '';
  const fields = await c.req.parseBody({ all: true }).catch(() => ({}) as Record<string, unknown>);
  const name = nameOf(service, fields.module, fields.method);
  const handler = handlers.get(name) ?? (() => refuse(lapse(`没有服务 ${name}`)));
  const readArgs = async () => ({ ...fields, ...paramsOf(fields.param) });
  return answer(c, manner, handler, { open: service === COMMON }, readArgs);
}

/** The parameter record, spread among the arguments; a parameter that is a list stays whole, as `param`. */
function paramsOf(text: unknown): object {
  try {
    const param: unknown = typeof text === 'string' ? JSON.parse(text) : {};
    return Array.isArray(param) ? { param } : (param as object);
  } catch {
    return refuse('参数不是有效的 JSON');
  }
}
