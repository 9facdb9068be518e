import { Hono, type Context } from 'hono';

import { answer, Handlers, Refusal, refuse, type Access, type Handler, type Manner } from './answer';
import { lapse } from './lapses';
import { check } from './world/signIns';

/** The same setting and default as in the app. */
const ACCESS_KEY = process.env.EXPO_PUBLIC_MICRO_SERVICE_ACCESS_KEY ?? 'FAKEACCESSKEY000';

/** The microservice gateway: wants the app's access key and a service token, and answers in plain JSON. */
export const restGateway = new Hono();

const manner: Manner = {
  user: c => {
    const found = check('service', c.req.header('h-ds-token'));
    return 'user' in found ? found.user : refuse('服务令牌无效或已过期', 'DSTokenInvalid', 401);
  },
  reply: (c, result) => c.json(result),
  refuse: (c, { code, message, status }) => {
    c.header('H-Ds-Contenttype', 'json');
    return c.json({ ErrorCode: String(code ?? 'ServiceError'), ErrorMessage: message }, status ?? 400);
  },
};

const knowsApp = (c: Context) => c.req.header('h-ds-accesskey') === ACCESS_KEY;
const strangerApp = new Refusal('应用标识无效', 'DSAccessKeyInvalid', 403);

const handlers = new Handlers();
/** The paths behind which several operations stand. */
const shared = new Set<string>();

function post(path: string, handler: Handler, access?: Access): void {
  handlers.add(path, handler);
  restGateway.post(`/${path}`, c => (knowsApp(c) ? answer(c, manner, handler, access) : manner.refuse(c, strangerApp)));
}

/** Operations that share a path, by the body's `invokemethod`, or its `type` where it has none. Several files may add to one path. */
function on(path: string, operations: Record<string, Handler>, { open }: Access = {}): void {
  for (const [name, handler] of Object.entries(operations)) {
    handlers.add(`${path} ${name}`, open ? handler : call => call.user && handler(call));
  }
  if (shared.has(path)) return;
  shared.add(path);
  const choose: Handler = call => {
    const name = `${path} ${call.args.invokemethod ?? call.args.type}`;
    return (handlers.get(name) ?? refuse(lapse(`没有服务 ${name}`), 'ServiceNotFound', 404))(call);
  };
  post(path, choose, { open: true });
}

/** Paths begin with the context, as in `rest-service/QVZ/flaw/saveFlaw`. */
export const rest = { post, on };

export const noRestService = (c: Context) => manner.refuse(c, new Refusal(lapse(`没有服务 ${c.req.path}`), 'ServiceNotFound', 404));
