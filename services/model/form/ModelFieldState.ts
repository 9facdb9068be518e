import { get } from 'react-hook-form';

import { validateRules } from '~/core/form/rules';
import { notifyError } from '~/core/kit/errorNotice';

import type { SelectItem } from '../endpoints';
import type { DynaAction, DynaComponent } from '../faceRoot';
import { getDisplayFiledName, getFieldStateName, type Id } from '../vocabulary';
import { actionKinds } from './actionKinds';
import { getFieldRules } from './getFieldRules';
import { CancelError } from './ModelActionExecutor';
import { AT_INIT, BY_USER, ModelActionState, type Cause } from './ModelActionState';
import type { ModelEntityState } from './ModelEntityState';

/** What actions have made of a field. */
export interface FieldStateRecord {
  /** An action that has it as its target is running. */
  pending: boolean;
  editable: boolean;
  visible: boolean;
  disabled: boolean;
}

export const freshState: FieldStateRecord = { pending: false, editable: true, visible: true, disabled: false };

interface Deferred {
  promise: Promise<void>;
  resolve: () => void;
  reject: (error: unknown) => void;
}

function defer(): Deferred {
  let settle!: Omit<Deferred, 'promise'>;
  const promise = new Promise<void>((resolve, reject) => (settle = { resolve, reject }));
  return { promise, ...settle };
}

/** One component of one form: its value, its state, its select list and its actions. */
export class ModelFieldState {
  private readonly actions = new Map<Id, ModelActionState>();
  /** Its own actions that name a component which the view lacks. */
  private readonly broken = new Set<Id>();
  /** The actions of any field that have this one as their target, and have not succeeded yet. */
  private readonly pendingActions = new Set<ModelActionState>();
  private defferedSync?: Deferred;
  private selectItems?: SelectItem[];
  private dropRules?: () => void;
  /** The value from which the user has been typing, or whose actions have run since. */
  private typedFrom?: { value: unknown };

  constructor(
    readonly component: DynaComponent,
    private readonly entityState: ModelEntityState,
  ) {}

  get state(): FieldStateRecord {
    return { ...freshState, ...get(this.entityState.getValues(), getFieldStateName(this.component.name)) };
  }

  private get initialized() {
    return this.dropRules !== undefined;
  }

  /** When the field is first drawn. From then on its rules hold, also while its section is collapsed. */
  init() {
    if (this.initialized) return;
    const { name, label } = this.component;
    const rules = getFieldRules(this.component);
    this.dropRules = this.entityState.form.addRow(name, value =>
      rules.length > 0 && this.state.visible ? validateRules(rules, value, label ?? '') : undefined,
    );
    this.runInitActions();
  }

  runInitActions() {
    if (!this.initialized || !this.entityState.hasValues) return;
    this.run(({ event, type }) => event === 'init' && actionKinds.get(type)?.runsAtInit, AT_INIT);
  }

  getValue(): unknown {
    return get(this.entityState.getValues(), this.component.name);
  }

  changeValue(value: unknown, cause = BY_USER) {
    this.write({ [this.component.name]: value }, cause);
    this.runChangeActions(cause);
  }

  beginTyping() {
    this.typedFrom = { value: this.getValue() };
  }

  /** A text is one change, however many keys it took, and none if it is what it was. */
  takeTyped() {
    const value = this.getValue();
    if (!this.typedFrom || this.typedFrom.value === value) return;
    this.typedFrom = { value };
    this.changeValue(value);
  }

  endTyping() {
    this.takeTyped();
    this.typedFrom = undefined;
  }

  selectValue(item: SelectItem | undefined, cause = BY_USER) {
    const { name } = this.component;
    this.write({ [name]: item?.value ?? null, [getDisplayFiledName(name)]: item?.name ?? null }, cause);
    this.runChangeActions(cause);
  }

  changeSelectItems(items: SelectItem[], cause = BY_USER) {
    this.entityState.form.batch(() => {
      if (!items.some(({ value }) => value === this.getValue())) this.selectValue(undefined, cause);
      this.selectItems = items;
    });
  }

  changeState(partial: Partial<FieldStateRecord>, { isInit }: Cause = BY_USER) {
    const { state } = this;
    if (Object.entries(partial).every(([key, value]) => get(state, key) === value)) return false;
    this.entityState.form[isInit ? 'preset' : 'change'](getFieldStateName(this.component.name), { ...state, ...partial });
    return true;
  }

  /** What a picker offers, once the actions on this field have ended. */
  async getSelectItems() {
    await this.sync();
    return this.selectItems ?? this.entityState.getFieldInitialSelectItems(this.component.name);
  }

  notifyActionStateChange(action: ModelActionState, cause: Cause) {
    if (action.status === 'success') this.pendingActions.delete(action);
    else this.pendingActions.add(action);
    if (action.status === 'error') this.takeSync()?.reject(action.error);
    if (this.pendingActions.size === 0) this.takeSync()?.resolve();
    this.changeState({ pending: [...this.pendingActions].some(({ status }) => status === 'running') }, cause);
  }

  /** Ends what is running and forgets what has run. */
  forget() {
    for (const action of this.actions.values()) action.release();
    this.actions.clear();
    this.pendingActions.clear();
    this.selectItems = undefined;
    this.takeSync()?.reject(new CancelError('Sync Interrupt as action cancelled'));
  }

  release() {
    this.forget();
    this.dropRules?.();
    this.dropRules = undefined;
  }

  private async sync() {
    if (this.pendingActions.size === 0) return;
    const { promise } = (this.defferedSync ??= defer());
    for (const action of this.pendingActions) action.retry();
    await promise;
  }

  private takeSync() {
    const { defferedSync } = this;
    this.defferedSync = undefined;
    return defferedSync;
  }

  private write(values: Readonly<Record<string, unknown>>, { isInit }: Cause) {
    const { form } = this.entityState;
    if (isInit) form.fill(values);
    else form.batch(() => Object.entries(values).forEach(([name, value]) => form.change(name, value)));
  }

  /** A change and a pick are alike to the actions. */
  private runChangeActions(cause: Cause) {
    if (this.initialized) this.run(({ event }) => event === 'onchange' || event === 'onselect', cause);
  }

  private run(isDue: (action: DynaAction) => boolean | undefined, cause: Cause) {
    for (const action of this.component.actions ?? []) {
      if (!isDue(action) || this.broken.has(action.id)) continue;
      try {
        this.getActionState(action)?.exec(cause);
      } catch (error) {
        this.broken.add(action.id);
        notifyError(error);
      }
    }
  }

  private getActionState(action: DynaAction) {
    const kind = actionKinds.get(action.type);
    if (kind && !this.actions.has(action.id)) {
      const named = (name?: string | null) => (name ? this.entityState.getFieldState(name) : this);
      const { source, targetComponent } = action.attributes ?? {};
      this.actions.set(action.id, new ModelActionState(action, kind, this.entityState, named(source), named(targetComponent)));
    }
    return this.actions.get(action.id);
  }
}
