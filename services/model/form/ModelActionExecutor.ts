import { shallowEqual } from 'react-redux';

import type { Cause, ModelActionState } from './ModelActionState';

export class CancelError extends Error {
  override name = 'CancelError';
}

/** One run of one action. */
export class ModelActionExecutor {
  status: 'running' | 'success' | 'error' | 'cancel' = 'running';
  error: unknown;
  /** Ends with the run, also with one whose request is still under way when it is cancelled. It never fails. */
  readonly ended: Promise<void>;
  private readonly snapshot: object;
  private tellEnd!: () => void;

  constructor(
    private readonly action: ModelActionState,
    readonly cause: Cause,
  ) {
    this.snapshot = action.kind.snapshot(action);
    this.ended = new Promise(resolve => (this.tellEnd = resolve));
  }

  /** Never rejects: how the run has ended stands in `status`. */
  async exec() {
    const { action } = this;
    try {
      // Of several runs in one turn only the last asks the service.
      await Promise.resolve();
      if (this.isCancelled()) return;
      const result = await action.kind.fetch(action, this.snapshot);
      if (this.isCancelled()) return;
      action.kind.commit(action, result, this.cause);
      this.end('success');
    } catch (error) {
      this.end('error', error);
    }
  }

  /** Another run would bring nothing new. */
  isValid() {
    return (this.status === 'running' || this.status === 'success') && !this.isStale();
  }

  cancel() {
    this.end('cancel', new CancelError('Action Executor cancelled'));
  }

  private isStale() {
    return !shallowEqual(this.snapshot, this.action.kind.snapshot(this.action));
  }

  private isCancelled() {
    return this.status === 'cancel';
  }

  private end(status: ModelActionExecutor['status'], error?: unknown) {
    if (this.status === 'running') Object.assign(this, { status, error });
    this.tellEnd();
  }
}
