import { useEffect, useMemo } from 'react';

import { useFieldValue } from '~/core/form/useFormValue';

import { DynaComponentType, type DynaComponent } from '../faceRoot';
import { getDisplayFiledName, getFieldStateName } from '../vocabulary';
import { useModelEntityContext } from './ModelEntityProvider';
import { freshState, type FieldStateRecord } from './ModelFieldState';

export function useModelFieldState(name: string) {
  const { entityState } = useModelEntityContext();
  const field = useMemo(() => entityState.getFieldState(name), [entityState, name]);
  useEffect(() => field.init(), [field]);
  return field;
}

/** The key of the value that a field shows: a code is shown by its caption. */
export function getDisplayFieldName({ name, type, readonly, actions }: DynaComponent) {
  const isConverted = readonly && actions?.some(action => action.type === 'ConvertCodeAction' || action.type === 'ConvertSqlAction');
  return type === DynaComponentType.combo || isConverted ? getDisplayFiledName(name) : name;
}

export function useDisplayFieldValue(component: DynaComponent) {
  const value = useFieldValue(getDisplayFieldName(component));
  return value == null ? undefined : String(value);
}

const useFlag = (name: string, key: keyof FieldStateRecord) =>
  useFieldValue<boolean | undefined>(getFieldStateName(name, key)) ?? freshState[key];

export const useFieldVisible = (name: string) => useFlag(name, 'visible');

export const useFieldPending = (name: string) => useFlag(name, 'pending');

export function useFieldEditable({ name }: DynaComponent) {
  const { editable } = useModelEntityContext();
  const isOpen = useFlag(name, 'editable');
  const isDisabled = useFlag(name, 'disabled');
  return editable && isOpen && !isDisabled;
}

/** What every field needs. Its rules are not among it: they outlast its drawing, so its state holds them. */
export const useModelField = (component: DynaComponent) => ({
  field: useModelFieldState(component.name),
  visible: useFieldVisible(component.name),
  editable: useFieldEditable(component),
  row: { name: component.name, label: component.label ?? undefined },
});
