import { createContext, use, useMemo } from 'react';
import {
  useController,
  type ControllerFieldState,
  type ControllerProps,
  type FieldError,
  type FieldPath,
  type FieldValues,
} from 'react-hook-form';

import { useFormControlContext } from './FormControlProvider';

export interface FormFieldState {
  name: string;
  fieldState: Partial<ControllerFieldState>;
  required: boolean;
}

export const FormFieldContext = createContext<FormFieldState | undefined>(undefined);

/** The field around a row; with `must` its absence is an error. */
export function useFormField(must: true): FormFieldState;
export function useFormField(must?: boolean): FormFieldState | undefined;
export function useFormField(must?: boolean) {
  const field = use(FormFieldContext);
  if (must && !field) throw new Error('useFormField should be used within <FormField>');
  return field;
}

/** Each rule is always named, because the form keeps an earlier one that is left out. */
const noRules = {
  required: undefined,
  min: undefined,
  max: undefined,
  minLength: undefined,
  maxLength: undefined,
  pattern: undefined,
  validate: undefined,
};

/** One value of a form, by its path, with the rules it must pass. */
export function FormField<Values extends FieldValues, Name extends FieldPath<Values>>({
  render,
  rules,
  ...props
}: ControllerProps<Values, Name>) {
  const { disableRules } = useFormControlContext();
  const drawn = useController({ ...props, rules: disableRules ? noRules : { ...noRules, ...rules } });
  const { fieldState } = drawn;
  const { error } = fieldState;
  const required = Boolean(rules?.required);
  const state = useMemo(
    () => ({ name: props.name, required, fieldState: { ...fieldState, error: error && withLimits(error, rules) } }),
    // A row's rules are written in place and new each time; they change together with the error they give.
    // oxlint-disable-next-line react/exhaustive-deps
    [props.name, required, fieldState, error],
  );
  return <FormFieldContext value={state}>{render(drawn)}</FormFieldContext>;
}

/** The form says which rule failed; the default texts also name its limit. */
function withLimits(error: FieldError, rules: object = {}): FieldError {
  const rule: unknown = (rules as Record<string, unknown>)[error.type];
  const limit = rule && typeof rule === 'object' && 'value' in rule ? rule.value : rule;
  return typeof limit === 'number' || typeof limit === 'string'
    ? { ...error, types: { ...error.types, [error.type]: String(limit) } }
    : error;
}
