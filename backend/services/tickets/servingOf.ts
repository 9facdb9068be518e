/*
 * Translates between handlers that return bare payloads and the reply shapes that the ticket
 * services use. `servingOf` looks up a kind's manner and gives a `Serving`, whose three functions
 * each register a path and wrap the handler's result. Seven manners share three such objects.
 * Paths arrive with a leading slash, which is cut off before they reach `micro` or `rest`.
 */
import type { Carrier, Manner, TicketKind } from '~/core/ticket/model/TicketKind';

import { refusingBy, type Call, type Handler } from '../../answer';
import { entity, list, micro, page, simple } from '../../micro';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';

/**
 * Turns a refusal into an ordinary reply with `result: false` and the message.
 */
const orFalse = (handler: Handler): Handler => refusingBy(message => ({ result: false, message }), handler);

type Lister = (call: Call) => readonly unknown[];

const USUAL_LIMIT = 20;

/** These services count their pages from 0. */
function envelopeOf(items: readonly unknown[], call: Call) {
  // A request without `pageNo` gets the plain list envelope, cut by `paged` with the usual limit.
  if (call.args.pageNo === undefined) return list(call.paged(items, USUAL_LIMIT));
  const pageNo = call.number('pageNo');
  // `page` is given a number one higher, and the reply gets the caller's number back: a request
  // for page 0 is cut as page 1 and answered with `pageNo` 0.
  const reply = page(items, pageNo + 1, call.number('pageSize'));
  return { ...reply, data: { ...reply.data, pageNo } };
}

interface Serving {
  record: (path: string, handler: Handler) => void;
  /** The handler gives all that there is, of which a page is sent. */
  list: (path: string, handler: Lister, carrier?: Carrier) => void;
  write: (path: string, handler: (call: Call) => object | void) => void;
}

const enveloped: Serving = {
  record: (path, handler) => micro.post(path.slice(1), call => entity(handler(call))),
  // Only this manner heeds the carrier; the other two register their lists by POST whatever it is.
  list: (path, handler, carrier) => micro[carrier === 'get' ? 'get' : 'post'](path.slice(1), call => envelopeOf(handler(call), call)),
  write: (path, handler) =>
    micro.post(path.slice(1), call => {
      // The handler's return value is dropped, but it must run first: if it refuses by throwing,
      // the success message is never built.
      handler(call);
      return simple('操作成功');
    }),
};

const atGateway = (path: string, handler: Handler) => rest.post(path.slice(1), withStatus(handler));
const gateway: Serving = {
  record: atGateway,
  list: (path, handler) => atGateway(path, call => call.paged(handler(call), USUAL_LIMIT)),
  write: atGateway,
};

const bare = (path: string, handler: Handler) => micro.post(path.slice(1), orFalse(handler));
const plain: Serving = {
  record: bare,
  list: (path, handler) => bare(path, call => ({ results: call.paged(handler(call), USUAL_LIMIT) })),
  // The handler's fields come last and could override `result`. One that returns nothing adds
  // nothing, which leaves `result: true` alone.
  write: (path, handler) => bare(path, call => ({ result: true, ...handler(call) })),
};

/** Several manners differ only in how the app reads a refusal. */
const servings: Record<Manner, Serving> = {
  plain,
  lenient: plain,
  gateway,
  envelope: enveloped,
  terse: enveloped,
  verbatim: enveloped,
  tolerant: enveloped,
};

/** Names a kind's handlers, which give the bare payload, in the manner of its service. */
export const servingOf = ({ manner = 'plain' }: TicketKind) => servings[manner];
