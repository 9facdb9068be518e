import type { fullFetch } from '~/core/device/fullFetch';
import { ApiDataSchemeError, NetworkError } from '~/core/errors/errors';
import { delay } from '~/core/tools/basics';

/** In characters: to read and to check a body of this length takes a turn each, or the app would not react for long. */
const LONG = 500_000;

/** A reply with its body read. Printed to a console it shows neither its address nor its body. */
export class Reply {
  readonly status: number;
  readonly statusText: string;
  readonly #headers: Headers;
  readonly #text: string;
  #parsed?: { value: unknown } | 'no JSON';

  constructor({ status, statusText, headers }: Pick<Response, 'status' | 'statusText' | 'headers'>, text: string) {
    this.status = status;
    this.statusText = statusText;
    this.#headers = headers;
    this.#text = text;
  }

  get ok() {
    return this.status >= 200 && this.status < 300;
  }

  get headers() {
    return this.#headers;
  }

  text() {
    return this.#text;
  }

  json<T = unknown>(): T {
    const parsed = this.#parse();
    // The parser's own message would quote the body.
    if (parsed === 'no JSON') throw new ApiDataSchemeError(new SyntaxError('Reply is not JSON'), this);
    return parsed.value as T;
  }

  /** The parsed body, or its text when it is no JSON. */
  get data(): unknown {
    const parsed = this.#parse();
    return parsed === 'no JSON' ? this.#text : parsed.value;
  }

  #parse() {
    if (this.#parsed === undefined) {
      try {
        this.#parsed = { value: JSON.parse(this.#text) };
      } catch {
        this.#parsed = 'no JSON';
      }
    }
    return this.#parsed;
  }
}

/** One HTTP exchange. Without a reply in time it fails in one way, whatever the platform's own error says. */
export async function exchange(url: string, init: RequestInit, timeout: number, via: typeof fullFetch): Promise<Reply> {
  const { signal } = init;
  const controller = new AbortController();
  const stop = () => controller.abort();
  const timer = setTimeout(stop, timeout);
  signal?.addEventListener('abort', stop);
  if (signal?.aborted) stop();
  try {
    const response = await via(url, { ...init, signal: controller.signal });
    const text = await response.text();
    if (text.length > LONG) await delay(0);
    return new Reply(response, text);
  } catch {
    if (signal?.aborted) throw signal.reason ?? new DOMException('The call was cancelled', 'AbortError');
    throw new NetworkError();
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', stop);
  }
}
