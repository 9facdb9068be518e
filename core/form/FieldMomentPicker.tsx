import { use } from 'react';
import { get } from 'react-hook-form';

import { FormReadOnlyContext } from './ControlProvider';
import { getFormatter, readDate } from './dateText';
import { FieldInputItem, splitRowProps, type FormFieldProps } from './FieldInputItem';
import { useFormInstance } from './Form';
import { MomentPicker, type MomentPickerProps } from './MomentPicker';
import { useFormValue } from './useFormValue';

export interface FieldMomentPickerProps extends FormFieldProps, Omit<MomentPickerProps, 'value' | 'onValueChange' | 'style'> {
  /** The format of the text that the form holds, where the box shows another. */
  storedAs?: string;
  /** Another time that counts as set, too, once this one is: the other end of a period must not move on with a pause. */
  settles?: string;
}

/** A row to pick a date or time in, which the form holds as text. */
export function FieldMomentPicker({
  type,
  withSeconds,
  formatter = getFormatter(type, withSeconds),
  storedAs = formatter,
  settles,
  disabled = use(FormReadOnlyContext),
  onBlur,
  ...props
}: FieldMomentPickerProps) {
  const [row, control] = splitRowProps(props);
  const form = useFormInstance();
  // Read here, so that the picker keeps it as it was when it was opened, like the time in it.
  const settled = useFormValue<unknown>(values => settles && get(values, settles));
  return (
    <FieldInputItem {...row}>
      {({ input }) => {
        const value = readDate(input.value, storedAs);
        return (
          <MomentPicker
            {...control}
            // A text that is no date is shown as it is.
            {...(input.value && !value ? { placeHolder: String(input.value) } : undefined)}
            type={type}
            withSeconds={withSeconds}
            formatter={formatter}
            disabled={disabled}
            value={value}
            onValueChange={picked => {
              if (picked === value) input.onConfirm();
              else input.onChange(picked.format(storedAs));
              if (settles) form.confirm(settles, settled);
            }}
            onBlur={event => {
              input.onBlur();
              onBlur?.(event);
            }}
          />
        );
      }}
    </FieldInputItem>
  );
}
