import { z, type ZodType } from 'zod';

import { ApiDataSchemeError, CustomApiError, MicroApiError, WORDLESS } from '~/core/errors/errors';

import type { Take } from './endpoint';
import { refusalIn } from './envelope';
import { AsNumber, listOf, wholeListOf } from './replyParts';

// Each function here makes the check of one reply body: it gives the payload or throws the error that users see.

/** No success test: the whole reply, checked. */
export const parseResData =
  <T>(schema: ZodType<T>): Take<T> =>
  reply => {
    const { success, data, error } = schema.safeParse(reply);
    if (!success) throw new ApiDataSchemeError(error);
    return data;
  };

/** A reply that is a text, as some of the legacy and SOAP services give. */
export const text = (): Take<string> => (body, reply) => reply?.text() ?? String(body);

const parseStd = <Payload, T>(payload: ZodType<Payload>, pick: (payload: Payload) => T): Take<T> => {
  const parse = parseResData(z.object({ code: z.literal(200), data: payload }));
  return reply => {
    const refused = refusalIn(reply);
    if (refused) throw new MicroApiError(refused.code, refused.message);
    return pick(parse(reply).data);
  };
};

/** The entity of a micro-API envelope. */
export const parseStdEntity = <T>(schema: ZodType<T>) => parseStd(z.object({ entity: schema }), ({ entity }) => entity as T);

const parseList = <T>(list: ZodType<T[]>) => parseStd(z.object({ list }), payload => payload.list as T[]);

/** The list of a micro-API envelope. One row that does not fit fails it, as where rights or the files of a record hang on the list. */
export const parseStdList = <T>(schema: ZodType<T>) => parseList(wholeListOf(schema));

/** The same for a list that users look through: a row that can't be used costs them none of the others. */
export const usableList = <T>(schema: ZodType<T>) => parseList(listOf(schema));

export interface Page<T> {
  list: T[];
  pageNo: number;
  pageSize: number;
  recordCount: number;
  totalCount: number;
  totalPage: number;
}

export const EMPTY_PAGE: Page<never> = { list: [], pageNo: 0, pageSize: 0, recordCount: 0, totalCount: 0, totalPage: 0 };

const parsePage = <T>(list: ZodType<T[]>): Take<Page<T>> =>
  parseStd(
    z.object({
      list,
      pageNo: AsNumber,
      pageSize: AsNumber,
      recordCount: AsNumber,
      totalCount: AsNumber,
      totalPage: AsNumber,
    }),
    page => page as Page<T>,
  );

/** The paging record of a micro-API envelope. One row that does not fit fails it. */
export const parseStdPagingList = <T>(schema: ZodType<T>) => parsePage(wholeListOf(schema));

/** The same where such a row is left out, as by `usableList`. */
export const usablePage = <T>(schema: ZodType<T>) => parsePage(listOf(schema));

/** The message of a micro-API envelope, which carries nothing else. */
export const parseStdSimple = () => parseStd(z.object({ message: z.string() }), ({ message }) => message);

/** A micro-API envelope that says yes, whatever it carries. */
export const acknowledged = () => parseStd(z.unknown().optional(), () => undefined);

/** Any reply but a micro-API envelope that says no. One without words is known by its type: another reply may have a `code`, too. */
export const unlessRefused = (): Take<undefined> => reply => {
  const refused = refusalIn(reply);
  if (refused?.message || (refused && fieldOf(reply, 'type'))) throw new MicroApiError(refused.code, refused.message);
  return undefined;
};

const Status = z.object({ status: z.union([z.string(), z.number()]), message: z.string().nullish() });

/** Passes the reply on when its `status`, written as text, is the expected one. */
export const assertDataStatus =
  (expected: string | number) =>
  <T>(reply: T): T => {
    const { success, data } = Status.safeParse(reply);
    if (!success) throw new CustomApiError(WORDLESS.noStatus);
    if (String(data.status) === String(expected)) return reply;
    throw new CustomApiError(data.message || WORDLESS.noMessage);
  };

const Refused = z.object({ message: z.string().nullish(), msg: z.string().nullish() });

/** The refusal in the server's words; without any, the screen's own text stands for it. */
function refuse(reply: unknown): never {
  const { data } = Refused.safeParse(reply);
  throw new CustomApiError(data?.message || data?.msg || '');
}

const fieldOf = (reply: unknown, name: string) => (reply as Record<string, unknown> | null | undefined)?.[name];

/** The whole reply when its `status` is exactly the expected one: the number 0 is not the text "0". */
export const status = <T>(expected: string | number, schema: ZodType<T>): Take<T> => {
  const parse = parseResData(schema);
  return reply => (fieldOf(reply, 'status') === expected ? parse(reply) : refuse(reply));
};

/** The `result` of a reply whose `status` is exactly the expected one. */
export const result = <T>(expected: string | number, schema: ZodType<T>): Take<T> => {
  const parse = status(expected, z.object({ result: schema }));
  return reply => parse(reply).result as T;
};

/** The `result` of a reply whose `status` reads as 0, a number or a text; with any other the server's message is the failure. */
export const resultAtZero = <T>(schema: ZodType<T>): Take<T> => {
  const parse = parseResData(z.object({ result: schema }));
  const parseRefusal = parseResData(z.object({ message: z.string() }));
  return reply => {
    if (Number(fieldOf(reply, 'status')) === 0) return parse(reply).result as T;
    throw new CustomApiError(parseRefusal(reply).message);
  };
};

/** The `result` of a reply whose `status` is the number 0. The failure is a bare text, which notices show as it stands. */
export const checkedResult = <T>(schema: ZodType<T>): Take<T> => {
  const parse = parseResData(schema);
  return reply => {
    if (fieldOf(reply, 'status') !== 0) throw fieldOf(reply, 'message') || WORDLESS.noResult;
    return parse(fieldOf(reply, 'result'));
  };
};

/** The `result` list, or none. A `status` that is there and not 0 is a refusal; with `listWins`, only in a reply without that list. */
export const listUnlessRefused = <T>(entry: ZodType<T>, { listWins = false } = {}): Take<T[]> => {
  const parse = parseResData(listOf(entry));
  return reply => {
    const [rows, code] = [fieldOf(reply, 'result'), fieldOf(reply, 'status')];
    if (code != null && String(code) !== '0' && !(listWins && Array.isArray(rows))) refuse(reply);
    return Array.isArray(rows) ? parse(rows) : [];
  };
};

/** The whole reply when its `result` says yes. */
export const accepted = <T>(schema: ZodType<T>): Take<T> => {
  const parse = parseResData(schema);
  return reply => (fieldOf(reply, 'result') ? parse(reply) : refuse(reply));
};

/** The whole reply when it has this field, be it an empty list; without it the server's message is the failure. */
export const carrying = <T>(field: string, schema: ZodType<T>): Take<T> => {
  const parse = parseResData(schema);
  return reply => (fieldOf(reply, field) == null ? refuse(reply) : parse(reply));
};

const Bare = z.object({ message: z.string().nullish(), result: z.null().optional(), data: z.null().optional() });

/** For a write: a reply without a record is a failure, whatever its status says. */
export const withRecord =
  <T>(take: Take<T>): Take<T> =>
  reply => {
    const bare = Bare.safeParse(reply).data;
    if (bare) throw new CustomApiError(bare.message ?? '');
    return take(reply);
  };

// The names by which endpoint rows read best.
export { parseResData as plain, parseStdEntity as entity, parseStdList as list, parseStdPagingList as page, parseStdSimple as simple };
