import type { Middleware } from '@reduxjs/toolkit';

import { withinLogin } from '~/core/login/loginToken';
import { pathGet } from '~/core/tools/path';

import { RequestError } from './RequestError';

/** As much of a store as a request needs. */
export interface RequestStore {
  dispatch(action: unknown): unknown;
  getState(): unknown;
}

type Run<Args extends unknown[]> = (store: RequestStore, ...args: Args) => unknown;

/** A record is dispatched as it is, a text as the type of an action, a function is called. */
export type Handler<Args extends unknown[] = []> = Run<Args> | string | object;

type Fields = Record<string, unknown>;

/** Alone a handler passes on what it returns; beside others each runs, whatever the others do. */
class Handlers {
  private readonly all: Run<unknown[]>[] = [];

  add(handler: Handler<never[]> | undefined) {
    if (typeof handler === 'function') this.all.push(handler as Run<unknown[]>);
    else if (typeof handler === 'string') this.all.push(({ dispatch }) => dispatch({ type: handler }));
    else if (handler) this.all.push(({ dispatch }) => dispatch(handler));
  }

  run(store: RequestStore, ...args: unknown[]) {
    if (this.all.length < 2) return this.all[0]?.(store, ...args);
    const errors: unknown[] = [];
    for (const handler of this.all) {
      try {
        handler(store, ...args);
      } catch (error) {
        errors.push(error);
      }
    }
    if (errors.length) throw new Error('merge method run with error', { cause: errors[0] });
  }
}

type Formatter<Result> = (result: Result) => Fields;

const asRecords = (result: unknown): Fields => (Array.isArray(result) ? { records: result } : { record: result });

/** A call, or a group of calls, with the actions that tell the store of its start and end. */
export abstract class ApiRequest<Result = unknown> {
  /** Whether the notice centre shows the failure. */
  _noteError = true;

  private readonly skips: ((store: RequestStore) => unknown)[] = [];
  private readonly started = new Handlers();
  protected readonly succeeded = new Handlers();
  private readonly failed = new Handlers();

  protected abstract perform(store: RequestStore): Promise<Result>;

  /** Announces the success; what it returns is what `go` yields. */
  protected finish(store: RequestStore, result: Result): unknown {
    return this.succeeded.run(store, result);
  }

  /** What the failure handlers are told. */
  protected reason(error: unknown) {
    return error;
  }

  dontNote() {
    this._noteError = false;
    return this;
  }

  /** Skips the request while the test, or the value at a dotted path of the state, is true. */
  ignore(test: string | ((store: RequestStore) => unknown) | undefined) {
    if (typeof test === 'function') this.skips.push(test);
    else if (typeof test === 'string') this.skips.push(({ getState }) => pathGet(getState(), test));
    return this;
  }

  start(handler: Handler | undefined) {
    this.started.add(handler);
    return this;
  }

  success(handler: Handler<[result: Result]> | undefined) {
    this.succeeded.add(handler);
    return this;
  }

  fail(handler: Handler<[error: unknown]> | undefined) {
    this.failed.add(handler);
    return this;
  }

  result(toAction: (result: Result) => unknown) {
    return this.success(({ dispatch }, result) => dispatch(toAction(result)));
  }

  error(toAction: (error: unknown) => unknown) {
    return this.fail(({ dispatch }, error) => dispatch(toAction(error)));
  }

  /** Tells the store of start, records and failure under one action type. */
  general(base: Fields & { type: string }, { resultFormatter = asRecords }: { resultFormatter?: Formatter<Result> } = {}) {
    return this.start({ ...base, isRequesting: true })
      .result(result => ({ ...base, ...resultFormatter(result) }))
      .error(error => ({ ...base, error }));
  }

  /** Runs up to the start action in the caller's turn, so that the next request's skip test sees it. */
  async go(store: RequestStore): Promise<unknown> {
    if (this.skips.some(skip => skip(store))) return 'ignored';
    this.started.run(store);
    try {
      // What the former user asked for must not come into the next one's store, nor its failure.
      const result = await withinLogin(() => this.perform(store));
      return await this.finish(store, result);
    } catch (error) {
      this.failed.run(store, this.reason(error));
      throw error;
    }
  }
}

type Settled<Good, Bad> = (request: ApiRequest) => Promise<Good | Bad>;

/** Runs the requests that are dispatched; nothing behind it sees them. */
export const createApiMiddleware =
  <Good = void, Bad = void>(
    onSuccess: (result: unknown) => Good = () => undefined as Good,
    onFailure: (error: unknown) => Bad = () => undefined as Bad,
  ): Middleware<Settled<Good, Bad>> =>
  store =>
  next =>
  action => {
    if (!(action instanceof ApiRequest)) return next(action);
    return action.go(store).then(onSuccess, (error: unknown) => {
      if (!action._noteError && error instanceof RequestError) error.note = undefined;
      return onFailure(error);
    });
  };
