import { mapValues } from 'es-toolkit';
import type { Context } from 'hono';
import { z } from 'zod';

import { lapse } from './lapses';
import type { User } from './world/organisations';

/** An answer that a service gives on purpose; each back end tells it in its own form. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code?: string | number,
    readonly status?: 400 | 401 | 403 | 404 | 500,
  ) {
    super(message);
  }
}

export function refuse(...why: ConstructorParameters<typeof Refusal>): never {
  throw new Refusal(...why);
}

/** The `limit` that asks for every row. */
export const ALL_ROWS = -1;

/** What a handler gets to work with. */
export interface Call {
  /** Who asks. In a call open to everybody, reading it refuses whoever is not signed in. */
  readonly user: User;
  /** Query, path and body in one. A key that a query or a form repeats holds a list. */
  args: Record<string, unknown>;
  /** An argument that must be there. */
  text: (name: string) => string;
  /** An argument that may come once, several times or not at all. */
  texts: (name: string) => string[];
  number: (name: string, otherwise?: number) => number;
  /** The rows that `start` and `limit` ask for. Both must be there, unless a usual limit is given. */
  paged: <Row>(rows: readonly Row[], usualLimit?: number) => Row[];
  /** Several arguments, checked by their schemas. */
  read: <Shape extends z.ZodRawShape>(shape: Shape) => z.infer<z.ZodObject<Shape>>;
  c: Context;
}

export type Handler = (call: Call) => unknown;

/** For a service that says no within an ordinary reply, in words of its own. */
export const refusingBy =
  (reply: (message: string) => object, handler: Handler): Handler =>
  async call => {
    try {
      return await handler(call);
    } catch (error) {
      if (error instanceof Refusal) return reply(error.message);
      throw error;
    }
  };

/** The handlers of one back end by their names. A second one under a name would hide the first, so it stops the start. */
export class Handlers<Entry = Handler> extends Map<string, Entry> {
  add(name: string, entry: Entry): void {
    if (this.has(name)) throw new Error(`Two handlers for ${name}`);
    this.set(name, entry);
  }
}

export interface Access {
  /** Also answers who is not signed in. */
  open?: boolean;
}

/** How one back end tells who asks, and how it words its replies. */
export interface Manner {
  user: (c: Context) => User;
  reply: (c: Context, result: unknown) => Response;
  refuse: (c: Context, refusal: Refusal) => Response;
}

/** The one road from a request to its reply, whatever the back end. */
export async function answer(
  c: Context,
  manner: Manner,
  handler: Handler,
  { open }: Access = {},
  read: (c: Context) => Promise<Record<string, unknown>> = readArgs,
): Promise<Response> {
  try {
    const user = open ? undefined : manner.user(c);
    const result = await handler(callOf(c, await read(c), () => user ?? manner.user(c)));
    return result instanceof Response ? result : manner.reply(c, result);
  } catch (error) {
    if (error instanceof Refusal) return manner.refuse(c, error);
    console.error(c.req.method, c.req.path, error);
    lapse(`${c.req.path}: ${String(error)}`);
    return manner.refuse(c, new Refusal('服务器内部错误', undefined, 500));
  }
}

function callOf(c: Context, args: Record<string, unknown>, user: () => User): Call {
  const number: Call['number'] = (name, otherwise) => {
    const value = Number(args[name] ?? otherwise);
    return Number.isFinite(value) ? value : refuse(`参数 ${name} 不是数字`);
  };
  return {
    c,
    args,
    text: name => String(args[name] ?? '') || refuse(`缺少参数 ${name}`),
    texts: name => [args[name] ?? []].flat().map(String),
    number,
    paged: (rows, usualLimit) => {
      const start = Math.max(number('start', usualLimit === undefined ? undefined : 0), 0);
      const limit = number('limit', usualLimit);
      return rows.slice(start, limit < 0 ? undefined : start + limit);
    },
    read: shape => {
      const { data, error } = z.object(shape).safeParse(args);
      return data ?? refuse(`参数错误：${error?.issues.map(issue => issue.path.join('.')).join('、')}`);
    },
    get user() {
      return user();
    },
  };
}

async function readArgs(c: Context): Promise<Record<string, unknown>> {
  const isJson = c.req.header('content-type')?.includes('json');
  const reading: Promise<unknown> = isJson ? c.req.json() : c.req.parseBody({ all: true });
  const body = await reading.catch(() => refuse('请求内容无法读取'));
  const query = mapValues(c.req.queries(), values => (values.length > 1 ? values : values[0]));
  return { ...query, ...c.req.param(), ...(body as object) };
}
