import type { ZodType } from 'zod';

/** The four back ends. A table beside the clients says how they differ. */
export type BackEnd = 'micro' | 'service' | 'legacy' | 'soap';

/** What a request carries besides its address; each back end takes the parts it knows. */
export interface Sent {
  query?: Record<string, string | number | boolean | undefined>;
  json?: unknown;
  form?: Record<string, string | number | undefined>;
  body?: FormData | string;
  headers?: Record<string, string>;
}

/** Tells a good reply from a refusal and gives its payload, or throws the named error. */
export type Take<Reply> = (reply: unknown) => Reply;

/** One call to a back end, as data. `call` runs it, `queryOf` caches it. */
export interface Endpoint<Args, Reply> {
  /** Also the first part of the query key. */
  name: string;
  via: BackEnd;
  /** Below the back end's base address, without a leading slash. */
  path: string | ((args: Args) => string);
  method?: 'get' | 'post';
  /** How the arguments travel. Unless given they are the JSON body. */
  send?: (args: Args) => Sent;
  /** Chosen from `takes.ts`: the success test and the schema. */
  take: Take<Reply>;
  /** In milliseconds; 20 s unless given, 5 minutes with a file. */
  timeout?: number;
}

export type ArgsOf<E> = E extends Endpoint<infer A, unknown> ? A : never;
export type ReplyOf<E> = E extends Endpoint<never, infer R> ? R : never;
export type Schema<T> = ZodType<T>;

export const endpoint = <Args, Reply>(row: Endpoint<Args, Reply>) => row;
