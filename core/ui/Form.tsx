import { createContext, type ReactElement, type ReactNode } from 'react';
import {
  Controller,
  FormProvider,
  useFieldArray,
  useFormContext,
  useFormState,
  type FieldArrayPath,
  type FieldValues,
  type UseFieldArrayProps,
  type UseFieldArrayReturn,
  type UseFormReturn,
} from 'react-hook-form';

import { carryContext } from '~/core/state/Overlay';

/** A form as react-hook-form's `useForm` or `createFormControl` gives it. */
export type FormRecord<Values extends FieldValues = FieldValues> = Omit<UseFormReturn<Values>, 'formState'> &
  Partial<Pick<UseFormReturn<Values>, 'formState'>>;

const RecordContext = createContext<FormRecord | undefined>(undefined);
carryContext(RecordContext, ({ value, children }) => (value ? <Form {...value}>{children}</Form> : children));

/** Makes such a form available to the fields below, and to the sheets and dialogs they open. */
export function Form<Values extends FieldValues>({ children, ...given }: FormRecord<Values> & { children?: ReactNode }) {
  const form = given as unknown as FormRecord;
  const state = useFormState({ control: form.control });
  return (
    <RecordContext value={form}>
      <FormProvider formState={state} {...form}>
        {children}
      </FormProvider>
    </RecordContext>
  );
}

/** A list in a form: `render` gets its items and the operations that append, remove and move them. */
export const ArrayController = <Values extends FieldValues, Name extends FieldArrayPath<Values>>({
  render,
  ...props
}: UseFieldArrayProps<Values, Name> & { render: (list: UseFieldArrayReturn<Values, Name>) => ReactElement }) =>
  render(useFieldArray(props));

export const FormConsumer = <Values extends FieldValues>({ children }: { children: (form: UseFormReturn<Values>) => ReactNode }) =>
  children(useFormContext<Values>());

export { Controller };
