/*
 * Defines five kinds of form row and hands them, with the section and read-only wrappers, to
 * createFormRows. Field binds a name through useFieldInput and publishes the required mark and the
 * error by FormFieldContext, where label, message and placeholder find them. Text and value rows
 * draw their control inside ItemField; choice and date rows make a PickerRow the child of what
 * opens the choice. A new value goes back through the bound input's `onChange`.
 */
import type { Dayjs } from 'dayjs';
import { useMemo, useRef, type ReactNode } from 'react';
import type { FieldValues } from 'react-hook-form';
import { View } from 'react-native';

import type { PickDateRequest } from '~/core/date/PickDateTimeProvider';
import { createFormRows, type RowOf, type Skin } from '~/core/form/createFormRows';
import { getFormatter, readDate } from '~/core/form/dateText';
import { toOption } from '~/core/form/options';
import { useFieldInput, useRequired, type FieldInput, type FieldOptions } from '~/core/form/useFieldInput';

import { ChoiceSheet, type ChoiceSheetProps } from './ChoiceSheet';
import { DateSelect } from './DateSelect';
import { FormControlProvider, useFormControlContext } from './FormControlProvider';
import { FormFieldContext } from './FormField';
import { FormControl, FormItem, type FormItemProps } from './FormItem';
import { FormMessage } from './FormMessage';
import { FormDivider, FormInput, FormPicker, FormValue, type FormInputProps } from './FormValue';
import { CalendarIcon, ClockIcon } from './icons';
import { SectionTitle } from './SectionTitle';
import type { IconComponent } from './SvgIcon';

export interface FieldProps {
  name: string;
  label?: string;
  field?: FieldOptions;
  /** Shows as required without a rule of its own, as where a schema checks the form. */
  marked?: boolean;
}

/** Tells the parts of a row about its field in the form around. */
export function Field({ name, label, field, marked = false, children }: FieldProps & { children: (bound: FieldInput) => ReactNode }) {
  const view = useRef<View>(null);
  const bound = useFieldInput(name, { fieldName: label, ...field }, view);
  // `marked` affects only the mark shown; it adds no rule and so cannot make the field fail.
  const required = useRequired(field) || marked;
  // Under its own row a message need not name the field.
  const message = bound.hintError ? bound.meta.error?.replace(`${label} `, '此项') : undefined;
  // With the label "姓名", the error "姓名 不能为空" arrives here as "此项不能为空". An undefined message means
  // no error, but an empty one still counts as failed, and FormMessage then shows its general text
  // because the type 'rule' has no default of its own. Depending on the text keeps the context
  // value the same until the wording changes.
  const state = useMemo(
    () => ({ name, required, fieldState: { error: message === undefined ? undefined : { type: 'rule', message } } }),
    [name, required, message],
  );
  return (
    <FormFieldContext value={state}>
      <View ref={view}>
        {children(bound)}
        <FormDivider />
      </View>
    </FormFieldContext>
  );
}

/** A row whose children draw the control. */
export const ItemField = ({ children, ...props }: FieldProps & { children: (bound: FieldInput) => ReactNode }) => (
  <Field {...props}>
    {bound => (
      <FormItem label={props.label}>
        {children(bound)}
        <FormMessage />
      </FormItem>
    )}
  </Field>
);

/**
 * Only null, undefined and the empty text count as no value and let a placeholder show; 0 becomes
 * "0" and false becomes "false".
 */
const textOf = (value: unknown) => (value == null || value === '' ? null : String(value));

/**
 * Accepts all props of a FormItem, because a trigger can hand its press handler to the row as its
 * child.
 */
interface PickerRowProps extends FormItemProps {
  shown?: unknown;
  placeholder?: string;
  indicatorAs?: IconComponent;
}

/** A row that shows a choice and opens what makes it. It can be the child of a sheet's trigger. */
export const PickerRow = ({ shown, placeholder, indicatorAs, children, ...props }: PickerRowProps) => (
  <FormItem pressable {...props}>
    <FormPicker value={textOf(shown)} placeholder={placeholder} indicatorAs={indicatorAs}>
      {children}
    </FormPicker>
    <FormMessage />
  </FormItem>
);

/**
 * `value` and `onChange` are left out because the form supplies them.
 */
type TextFieldProps = FieldProps & Omit<FormInputProps, keyof FieldProps | 'value' | 'onChange'>;

/**
 * A read-only row draws plain text in place of the input and gives up the touch focus with it.
 * While editable, the form's value, `onChangeText` and `onBlur` come after the caller's props, so
 * the caller cannot break the binding by passing its own.
 */
function TextField({ name, label, field, marked, ...props }: TextFieldProps) {
  const { readOnly } = useFormControlContext();
  return (
    <ItemField name={name} label={label} field={field} marked={marked}>
      {({ input }) => (
        <FormControl focusable={!readOnly}>
          {readOnly ? (
            <FormValue value={textOf(input.value)} />
          ) : (
            <FormInput
              placeholder="请输入"
              className="web:field-sizing-content"
              {...props}
              value={textOf(input.value)}
              onChangeText={input.onChange}
              onBlur={input.onBlur}
            />
          )}
        </FormControl>
      )}
    </ItemField>
  );
}

/**
 * Shows the form's value without a way to change it. An empty value gives the placeholder, with
 * the required mark where it applies.
 */
const ValueField = ({ placeholder, ...props }: FieldProps & { placeholder?: string }) => (
  <ItemField {...props}>
    {({ input }) => (
      <FormControl>
        <FormValue value={textOf(input.value)} placeholder={placeholder} />
      </FormControl>
    )}
  </ItemField>
);

type ChoiceFieldProps = FieldProps & Pick<ChoiceSheetProps, 'options' | 'query' | 'emptyText'> & { title?: string };

/** A value that is not among the options shows as it is stored. */
export const ChoiceField = ({ options, query, emptyText, title, field, ...props }: ChoiceFieldProps) => {
  // Hides the outer `textOf` within this component. It compares strictly, so a stored "1" does not
  // find an option whose value is 1, and it gives undefined without options or a match. A `textOf`
  // in the caller's `field` replaces it for the field's binding, but not for the text shown in the
  // row.
  const textOf = (value: unknown) => options?.map(toOption).find(option => option.value === value)?.label;
  return (
    <Field {...props} field={{ textOf, ...field }}>
      {({ input: { value, onChange } }) => (
        <ChoiceSheet asChild title={title ?? `选择${props.label ?? ''}`} {...{ options, query, emptyText, value, onChange }}>
          <PickerRow label={props.label} shown={textOf(value) ?? value} />
        </ChoiceSheet>
      )}
    </Field>
  );
};

type DateFieldProps = FieldProps & Omit<PickDateRequest, 'value' | 'onPicked'> & { formatter?: string };

function DateField({ name, label, field, marked, formatter: given, ...request }: DateFieldProps) {
  // One formatter both reads the stored text and writes the picked date, so the two agree: under
  // "YYYY-MM-DD", a pick of 5 March 2024 is stored as "2024-03-05".
  const formatter = given ?? getFormatter(request.type, request.withSeconds);
  return (
    <Field name={name} label={label} field={field} marked={marked}>
      {({ input }) => {
        const value = readDate(input.value, formatter);
        // Compares by identity, not by moment. The picker handing back the very object it was
        // given means a confirmation without change; any other object, even for the same time, is
        // written as a new value.
        const onPicked = (date: Dayjs) => (date === value ? input.onConfirm() : input.onChange(date.format(formatter)));
        return (
          <DateSelect asChild title={label && `选择${label}`} request={{ ...request, value, onPicked }}>
            <PickerRow label={label} shown={input.value} indicatorAs={request.type === 'time' ? ClockIcon : CalendarIcon} />
          </DateSelect>
        );
      }}
    </Field>
  );
}

/**
 * The type of a row is derived from this record, so a kind added here also becomes part of Row.
 */
const fields = { text: TextField, value: ValueField, choice: ChoiceField, date: DateField, item: ItemField };

export type Row<Values = FieldValues> = RowOf<typeof fields, Values>;

/** The looks of a new form. Controls that need a floor above this one are added to `fields` where they are used. */
export const skin: Skin<typeof fields> = {
  fields,
  Section: ({ title, children }) => (
    <View className="bg-background">
      {title && (
        <View className="px-4 pb-1 pt-4">
          <SectionTitle>{title}</SectionTitle>
        </View>
      )}
      {children}
    </View>
  ),
  // False becomes undefined, so FormControlProvider falls back to the state around it. A part with
  // `readOnly={false}` inside a read-only form therefore stays read-only.
  ReadOnly: ({ readOnly, children }) => <FormControlProvider readOnly={readOnly || undefined}>{children}</FormControlProvider>,
  // Switched-off rules count as read-only here too, since they stand for a record that is only
  // shown.
  useReadOnly: () => {
    const { readOnly, disableRules } = useFormControlContext();
    return readOnly || disableRules || false;
  },
};

/** The rows of a new form. */
export const FormRows = createFormRows(skin);
