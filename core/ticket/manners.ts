import { z, type ZodType } from 'zod';

import type { Sent, Take, Via } from '~/core/api/endpoint';
import { formBody } from '~/core/api/formBody';
import { rowsOf } from '~/core/api/replyParts';
import { acknowledged, entity, plain, status, unlessRefused } from '~/core/api/takes';
import { asNoticeError, getErrorReason } from '~/core/errors/errorWording';

import type { Carrier, Manner, TicketKind } from './model/TicketKind';

/** Throws unless a write has succeeded. `failure` is said where the server's words don't count, or where it has none. */
type Check = (reply: unknown, failure: string) => void;

interface Speech {
  via: Via;
  send: (fields: object) => Sent;
  record: <T>(schema: ZodType<T>) => Take<T>;
  /** Nothing where the reply has no list. */
  list: <T>(schema: ZodType<T>) => Take<T[] | null | undefined>;
  check: Check;
}

const Outcome = z.looseObject({ result: z.unknown().optional(), code: z.unknown().optional() }).catch({});

const Reason = z.object({ data: z.object({ message: z.string() }) });

const inWordsOf = (take: Take<unknown>) => (reply: unknown, failure: string) => {
  try {
    take(reply);
  } catch (error) {
    throw getErrorReason(error) ? error : asNoticeError(failure);
  }
};

export const byCode: Check = (reply, failure) => {
  if (Outcome.parse(reply).code !== 200) throw asNoticeError(failure);
};

const byResult: Check = (reply, failure) => {
  if (!Outcome.parse(reply).result) throw asNoticeError(failure);
};

const unlessFalse: Check = (reply, failure) => {
  if (!reply || Outcome.parse(reply).result === false) throw asNoticeError(failure);
};

const bare: Omit<Speech, 'check'> = {
  via: 'olderMicro',
  send: fields => ({ body: formBody(fields) }),
  record: plain,
  list: schema => reply => plain(z.object({ results: rowsOf(schema).nullish() }))(reply).results,
};

const enveloped: Omit<Speech, 'check'> = {
  via: 'olderMicro',
  send: json => ({ json }),
  record: entity,
  list: schema => reply => {
    acknowledged()(reply);
    return plain(z.object({ data: z.object({ list: rowsOf(schema).nullish() }) }))(reply).data.list;
  },
};

/** The ways in which the services of tickets speak. */
const manners: Record<Manner, Speech> = {
  // Forms and bare replies: a write needs a true `result`, or just a reply whose `result` isn't false.
  plain: { ...bare, check: byResult },
  lenient: { ...bare, check: unlessFalse },
  // JSON through the rest service: a write needs the `status` 0.
  gateway: {
    via: 'olderService',
    send: json => ({ json }),
    record: schema => reply => plain(schema)(Outcome.parse(reply).result),
    list: schema => reply => {
      const { result, status: code } = Outcome.parse(reply);
      // A refusal may name a result as well, and has none.
      return plain(rowsOf(schema).nullish())(result === null && String(code) !== '0' ? undefined : result);
    },
    check: reply => inWordsOf(status(0, z.unknown()))(reply, '操作失败'),
  },
  // JSON and envelopes: a write needs the `code` 200. Its failure is told as the client words it, without a reason,
  // or by the server's message alone; `tolerant` also takes a reply that is no envelope.
  envelope: { ...enveloped, check: inWordsOf(acknowledged()) },
  terse: { ...enveloped, check: byCode },
  verbatim: { ...enveloped, check: (reply, failure) => byCode(reply, Reason.safeParse(reply).data?.data.message || failure) },
  tolerant: { ...enveloped, check: inWordsOf(unlessRefused()) },
};

const asQuery = (fields: object): Sent => ({ query: { ...fields } });

const carriers: Record<Carrier, Pick<Speech, 'send'> & { method?: 'get' }> = {
  get: { method: 'get', send: asQuery },
  query: { send: asQuery },
  form: { send: bare.send },
};

/** What to lay over a call's row. */
export const carriedBy = (carrier?: Carrier) => carrier && carriers[carrier];

export const mannerOf = ({ manner = 'plain' }: Pick<TicketKind, 'manner'>) => manners[manner];
