import type { DynaAction } from '../faceRoot';
import type { ActionKind } from './actionKinds';
import { ModelActionExecutor } from './ModelActionExecutor';
import type { ModelEntityState } from './ModelEntityState';
import type { ModelFieldState } from './ModelFieldState';

/** How a change came about. */
export interface Cause {
  /** The actions that led to it. None of them is started again by it, or they would never end. */
  actions: readonly ModelActionState[];
  /** The form has taken its values and nobody has edited anything. */
  isInit?: boolean;
}

export const BY_USER: Cause = { actions: [] };
export const AT_INIT: Cause = { actions: [], isInit: true };

/** One action of one field. Only its newest run counts. */
export class ModelActionState {
  private exector?: ModelActionExecutor;
  private preStatus: ModelActionState['status'] = 'idle';

  constructor(
    readonly action: DynaAction,
    readonly kind: ActionKind,
    readonly entityState: ModelEntityState,
    readonly source: ModelFieldState,
    readonly target: ModelFieldState,
  ) {}

  get id() {
    return this.action.id;
  }

  get status(): ModelActionExecutor['status'] | 'idle' {
    return this.exector?.status ?? 'idle';
  }

  get error() {
    return this.exector?.error;
  }

  exec(cause: Cause) {
    if (cause.actions.includes(this) || this.exector?.isValid()) return;
    this.exector?.cancel();
    this.exector = new ModelActionExecutor(this, { ...cause, actions: [...cause.actions, this] });
    void this.exector.exec().then(() => this.updateStatus());
    this.updateStatus();
    // What follows from a user's change is saved with it.
    if (!cause.isInit) this.entityState.form.hold(this.exector.ended);
  }

  /** Runs once more what has failed. */
  retry() {
    if (this.status === 'error') this.exec({ actions: [], isInit: this.exector?.cause.isInit });
  }

  release() {
    this.exector?.cancel();
    this.exector = undefined;
  }

  private updateStatus() {
    if (!this.exector || this.status === this.preStatus) return;
    this.preStatus = this.status;
    this.target.notifyActionStateChange(this, this.exector.cause);
  }
}
