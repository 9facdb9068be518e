import { createContext, use, type ReactNode } from 'react';
import { FormProvider, useFormState, type FieldValues, type UseFormReturn } from 'react-hook-form';

import { Empty } from '~/core/kit/Empty';
import { carryContext } from '~/core/state/Overlay';

import type { FormInstance } from './FormInstance';

/** A form as react-hook-form's `useForm` or `createFormControl` gives it. */
export type FormRecord<Values extends FieldValues = FieldValues> = Omit<UseFormReturn<Values>, 'formState'> &
  Partial<Pick<UseFormReturn<Values>, 'formState'>>;

const FormContext = createContext<FormInstance | FormRecord | undefined>(undefined);
carryContext(FormContext, ({ value, children }) => (value ? <Provided form={value}>{children}</Provided> : children));

interface FormProps<Values extends object> {
  /** Absent on a second screen whose page was loaded anew: the form went with the first one. */
  form: FormInstance<Values> | undefined;
}

/** Makes a form available to the rows below, and to the sheets and dialogs they open. */
export function Form<Values extends object>({ children, ...given }: (FormProps<Values> | FormRecord<Values>) & { children?: ReactNode }) {
  if (!('form' in given)) return <Provided form={given as unknown as FormRecord}>{children}</Provided>;
  const form = given.form as FormInstance | undefined;
  return form ? <Provided form={form}>{children}</Provided> : <Empty title="数据未加载" text="请返回后重新打开" />;
}

function Provided({ form, children }: { form: FormInstance | FormRecord; children?: ReactNode }) {
  const record = 'store' in form ? form.store : form;
  const state = useFormState({ control: record.control });
  return (
    <FormContext value={form}>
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
