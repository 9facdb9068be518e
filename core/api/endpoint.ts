import type { Request } from './pipeline';
import type { Reply } from './reply';

/** What a request carries besides its address. */
export type Sent = Pick<Request, 'query' | 'json' | 'body' | 'headers'>;

/** Tells a good reply from a refusal by its body and gives the payload, or throws the named error. */
export type Take<Payload> = (body: unknown, reply?: Reply) => Payload;

/**
 * The clients, as the table in `call.ts` tells them apart: the gateways `micro` and `service`, the `legacy`
 * endpoint, the `soap` service, and `web` for any full address. The `older…` ones speak to the same gateways
 * for legacy screens and word failures as these show them.
 */
export type Via = 'micro' | 'service' | 'legacy' | 'soap' | 'web' | 'olderMicro' | 'olderService';

/** One call to a back end, as data. `call` runs it, `queryOf` caches it. */
export interface Endpoint<Args, Payload> {
  /** The query key starts with it; a list gives a key of several words. */
  name: string | readonly string[];
  via: Via;
  /** Below the back end's base address. The legacy endpoint and the SOAP service have but one address. */
  path?: string | ((args: Args) => string);
  /** POST unless given. */
  method?: 'get' | 'post';
  /** How the arguments travel. Unless given they are the query of a GET and the JSON body of a POST. */
  send?: (args: Args) => Sent;
  /** Chosen from `takes.ts`: the success test and the schema. */
  take: Take<Payload>;
  /** Gives a payload for a failure that is none to this call, and throws all others: `ifNothingFound([])`. */
  recover?: (error: unknown) => NoInfer<Payload>;
  /** It changes something at the back end, so that without a reply nobody knows its outcome. */
  writes?: boolean;
  /**
   * It switches, pays, signs in or deletes on the word of its screen's parameters. Any address can give those, so it
   * goes out only where they were handed over, or where there are none: see `withHandedParams`.
   */
  acts?: boolean;
  /** It runs by itself, as counts, polling and usage records do: its refusal alone ends no login while the user is typing. */
  background?: boolean;
  /** Its reply counts though its user has signed out meanwhile. Any other call ends with the login under which it was made. */
  outlivesLogin?: boolean;
  /** In milliseconds; 20 s unless given, 5 minutes with a file. */
  timeout?: number;
}

export const endpoint = <Args, Payload>(row: Endpoint<Args, Payload>) => row;
