import { createContext, use, useMemo, type ReactNode } from 'react';

import { carryContext } from '~/core/state/Overlay';

/** What holds for all rows of a form or of a part of it. */
export interface FormControlState {
  disabled?: boolean;
  readOnly?: boolean;
  /** Fields never fail, as when a finished record is only shown. */
  disableRules?: boolean;
}

export const FormControlContext = carryContext(createContext<FormControlState>({}));
export const useFormControlContext = () => use(FormControlContext);

export interface FormControlProviderProps extends FormControlState {
  /** Takes nothing from the providers around it. */
  root?: boolean;
  children?: ReactNode;
}

export function FormControlProvider({ root, children, ...own }: FormControlProviderProps) {
  const around = useFormControlContext();
  const outer = root ? {} : around;
  const disabled = own.disabled ?? outer.disabled;
  const readOnly = own.readOnly ?? outer.readOnly;
  const disableRules = own.disableRules ?? outer.disableRules;
  const state = useMemo(() => ({ disabled, readOnly, disableRules }), [disabled, readOnly, disableRules]);
  return <FormControlContext value={state}>{children}</FormControlContext>;
}
