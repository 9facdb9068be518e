import { createContext, use, type ReactNode } from 'react';
import { FormProvider, useFormState, type FieldValues, type UseFormReturn } from 'react-hook-form';

import { carryContext } from '~/core/state/Overlay';

import type { FormInstance } from './FormInstance';

/** A form as react-hook-form's `useForm` or `createFormControl` gives it. */
export type FormRecord<Values extends FieldValues = FieldValues> = Omit<UseFormReturn<Values>, 'formState'> &
  Partial<Pick<UseFormReturn<Values>, 'formState'>>;

const FormContext = createContext<FormInstance | FormRecord | undefined>(undefined);
carryContext(FormContext, ({ value, children }) => {
  if (!value) return children;
  return 'store' in value ? <Form form={value}>{children}</Form> : <Form {...value}>{children}</Form>;
});

/** Makes a form available to the rows below, and to the sheets and dialogs they open. */
export function Form<Values extends object>({
  children,
  ...given
}: ({ form: FormInstance<Values> } | FormRecord<Values>) & { children?: ReactNode }) {
  const form = 'form' in given ? (given.form as unknown as FormInstance) : undefined;
  const record = form?.store ?? (given as unknown as FormRecord);
  const state = useFormState({ control: record.control });
  return (
    <FormContext value={form ?? record}>
      <FormProvider formState={state} {...record}>
        {children}
      </FormProvider>
    </FormContext>
  );
}

/** The form around the component. */
export function useFormInstance(): FormInstance {
  const form = use(FormContext);
  if (!form || !('store' in form)) throw new Error('Rows must stand in the <Form> of a form made by createForm');
  return form;
}
