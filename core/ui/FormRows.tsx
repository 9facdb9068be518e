import { useMemo, type ReactNode } from 'react';
import type { FieldValues } from 'react-hook-form';
import { View } from 'react-native';

import { usePickDate, type PickDateRequest } from '~/core/date/PickDateTimeProvider';
import { createFormRows, type RowOf } from '~/core/form/createFormRows';
import { getFormatter, readDate } from '~/core/form/dateText';
import { toOption, type Option } from '~/core/form/options';
import { useFieldInput, useRequired, type FieldInput, type FieldOptions } from '~/core/form/useFieldInput';

import {
  BottomSheet,
  BottomSheetClose,
  BottomSheetContent,
  BottomSheetHeader,
  BottomSheetScrollView,
  BottomSheetTitle,
  BottomSheetTrigger,
} from './BottomSheet';
import { FormControlProvider, useFormControlContext } from './FormControlProvider';
import { FormFieldContext } from './FormField';
import { FormControl, FormItem } from './FormItem';
import { FormMessage } from './FormMessage';
import { FormDivider, FormInput, FormPicker, FormValue, type FormInputProps } from './FormValue';
import { CalendarIcon, ClockIcon } from './icons';
import { Picker, PickerItem, PickerView } from './Picker';
import { SectionTitle } from './SectionTitle';

interface FieldProps {
  name: string;
  label?: string;
  field?: FieldOptions;
}

/** Tells the parts of a row about its field in the form around. */
function Field({ name, label, field, children }: FieldProps & { children: (bound: FieldInput) => ReactNode }) {
  const bound = useFieldInput(name, { fieldName: label, ...field });
  const required = useRequired(field);
  // Under its own row a message need not name the field.
  const message = bound.hintError ? bound.meta.error?.replace(`${label} `, '此项') : undefined;
  const state = useMemo(
    () => ({ name, required, fieldState: { error: message === undefined ? undefined : { type: 'rule', message } } }),
    [name, required, message],
  );
  return (
    <FormFieldContext value={state}>
      {children(bound)}
      <FormDivider />
    </FormFieldContext>
  );
}

/** A row whose children draw the control. */
const ItemField = ({ children, ...props }: FieldProps & { children: (bound: FieldInput) => ReactNode }) => (
  <Field {...props}>
    {bound => (
      <FormItem label={props.label}>
        {children(bound)}
        <FormMessage />
      </FormItem>
    )}
  </Field>
);

type TextFieldProps = FieldProps & Omit<FormInputProps, keyof FieldProps | 'value' | 'onChange'>;

const TextField = ({ name, label, field, ...props }: TextFieldProps) => (
  <ItemField name={name} label={label} field={field}>
    {({ input }) => (
      <FormControl focusable>
        <FormInput
          placeholder="请输入"
          {...props}
          value={input.value as string | null}
          onChangeText={input.onChange}
          onBlur={input.onBlur}
        />
      </FormControl>
    )}
  </ItemField>
);

const ValueField = (props: FieldProps) => (
  <ItemField {...props}>{({ input }) => <FormValue readOnly value={input.value as string | null} />}</ItemField>
);

function ChoiceField({ options, ...props }: FieldProps & { options: readonly Option[] }) {
  const choices = options.map(toOption);
  return (
    <Field {...props}>
      {({ input }) => {
        const chosen = choices.find(({ value }) => value === input.value)?.label;
        const choose = (label: string) => input.onChange(choices.find(choice => choice.label === label)?.value);
        return (
          <BottomSheet>
            <BottomSheetTrigger asChild>
              <FormItem label={props.label} pressable>
                <FormPicker value={chosen} />
                <FormMessage />
              </FormItem>
            </BottomSheetTrigger>
            <BottomSheetContent>
              <BottomSheetScrollView>
                <BottomSheetHeader>
                  <BottomSheetTitle>选择{props.label}</BottomSheetTitle>
                </BottomSheetHeader>
                <Picker value={chosen ?? ''} onValueChange={choose}>
                  <PickerView>
                    {choices.map(({ label }) => (
                      <BottomSheetClose key={label} asChild>
                        <PickerItem value={label}>{label}</PickerItem>
                      </BottomSheetClose>
                    ))}
                  </PickerView>
                </Picker>
              </BottomSheetScrollView>
            </BottomSheetContent>
          </BottomSheet>
        );
      }}
    </Field>
  );
}

type DateFieldProps = FieldProps & Omit<PickDateRequest, 'value' | 'onPicked'> & { formatter?: string };

function DateField({ name, label, field, formatter: given, ...request }: DateFieldProps) {
  const pickDate = usePickDate();
  const formatter = given ?? getFormatter(request.type, request.withSeconds);
  return (
    <Field name={name} label={label} field={field}>
      {({ input }) => (
        <FormItem
          label={label}
          pressable
          onPress={() =>
            pickDate({ ...request, value: readDate(input.value, formatter), onPicked: date => input.onChange(date.format(formatter)) })
          }
        >
          <FormPicker value={(input.value as string) || null} indicatorAs={request.type === 'time' ? ClockIcon : CalendarIcon} />
          <FormMessage />
        </FormItem>
      )}
    </Field>
  );
}

const fields = { text: TextField, value: ValueField, choice: ChoiceField, date: DateField, item: ItemField };

export type Row<Values = FieldValues> = RowOf<typeof fields, Values>;

/** The rows of a new form. */
export const FormRows = createFormRows({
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
  ReadOnly: ({ readOnly, children }) => <FormControlProvider readOnly={readOnly || undefined}>{children}</FormControlProvider>,
  useReadOnly: () => {
    const { readOnly, disableRules } = useFormControlContext();
    return readOnly || disableRules || false;
  },
});
