import { call } from '~/core/api/call';
import { UserAccessibleError } from '~/core/errors/userAccessible';
import type { FormInstance } from '~/core/form/FormInstance';
import { AuthSelector } from '~/core/login/auth';
import type { AppStore } from '~/core/store/AppStore';

import { getInitialFieldSelectItemListMap, type SelectItemsMap } from '../endpoints';
import { panelsOf, type DynaComponent, type FaceRoot } from '../faceRoot';
import { PrivateFieldsStateKeyOfForm, type ValueMap } from '../vocabulary';
import { ModelFieldState } from './ModelFieldState';

/** Stands beside a form of a model view, and runs the view's actions on it. */
export class ModelEntityState {
  /** A condition that is tested on an empty form tells nothing about the entity. */
  hasValues = false;
  private readonly components: ReadonlyMap<string, DynaComponent>;
  private readonly fields = new Map<string, ModelFieldState>();
  private fieldSelectItemsMapPromise?: Promise<SelectItemsMap | null>;

  constructor(
    view: FaceRoot,
    readonly form: FormInstance<ValueMap>,
    private readonly store: Pick<AppStore, 'getState'>,
  ) {
    this.components = new Map(panelsOf(view).flatMap(({ components }) => (components ?? []).map(one => [one.name, one] as const)));
  }

  getValues() {
    return this.form.getState().values;
  }

  getFieldState(name: string) {
    const component = this.components.get(name);
    if (!component) throw new UserAccessibleError(`Invalid component name of ${name}`);
    const field = this.fields.get(name) ?? new ModelFieldState(component, this);
    this.fields.set(name, field);
    return field;
  }

  /** Drops all edits, and all that actions have done. */
  start(values: ValueMap | undefined) {
    for (const field of this.fields.values()) field.forget();
    this.form.reset(values ?? {});
    this.took(values);
  }

  /** Takes newer values. What has been edited stays, and so do the states of the fields until their actions have run again. */
  load(values: ValueMap) {
    const states = this.getValues()[PrivateFieldsStateKeyOfForm];
    this.form.load(states ? { ...values, [PrivateFieldsStateKeyOfForm]: states } : values);
    this.took(values);
  }

  /** For a button that is pressed while the user is still in a field. */
  takeTyped() {
    for (const field of this.fields.values()) field.takeTyped();
  }

  /** One request serves all fields. */
  async getFieldInitialSelectItems(name: string) {
    const held = (this.fieldSelectItemsMapPromise ??= this.initSelectItemsMap());
    try {
      return (await held)?.[name] ?? undefined;
    } catch (error) {
      if (this.fieldSelectItemsMapPromise === held) this.fieldSelectItemsMapPromise = undefined;
      throw error;
    }
  }

  release() {
    for (const field of this.fields.values()) field.release();
  }

  private took(values: ValueMap | undefined) {
    this.hasValues = values !== undefined;
    this.fieldSelectItemsMapPromise = undefined;
    for (const field of this.fields.values()) field.runInitActions();
  }

  private initSelectItemsMap() {
    const valueMap = this.form.getState().initialValues;
    const userName = AuthSelector.user(this.store.getState())?.userNo;
    return call(getInitialFieldSelectItemListMap, { className: valueMap.CLASSNAME, valueMap, userName });
  }
}
