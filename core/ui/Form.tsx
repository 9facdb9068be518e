import type { ReactElement, ReactNode } from 'react';
import {
  Controller,
  useFieldArray,
  useFormContext,
  type FieldArrayPath,
  type FieldValues,
  type UseFieldArrayProps,
  type UseFieldArrayReturn,
  type UseFormReturn,
} from 'react-hook-form';

/** A list in a form: `render` gets its items and the operations that append, remove and move them. */
export const ArrayController = <Values extends FieldValues, Name extends FieldArrayPath<Values>>({
  render,
  ...props
}: UseFieldArrayProps<Values, Name> & { render: (list: UseFieldArrayReturn<Values, Name>) => ReactElement }) =>
  render(useFieldArray(props));

export const FormConsumer = <Values extends FieldValues>({ children }: { children: (form: UseFormReturn<Values>) => ReactNode }) =>
  children(useFormContext<Values>());

export { Form, type FormRecord } from '~/core/form/Form';
export { Controller };
