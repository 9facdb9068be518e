import { use } from 'react';

import { FormReadOnlyContext } from './ControlProvider';
import { getFormatter, readDate } from './dateText';
import { FieldInputItem, splitRowProps, type FormFieldProps } from './FieldInputItem';
import { MomentPicker, type MomentPickerProps } from './MomentPicker';

export interface FieldMomentPickerProps extends FormFieldProps, Omit<MomentPickerProps, 'value' | 'onValueChange' | 'style'> {
  /** The format of the text that the form holds, where the box shows another. */
  storedAs?: string;
}

/** A row to pick a date or time in, which the form holds as text. */
export function FieldMomentPicker({
  type,
  withSeconds,
  formatter = getFormatter(type, withSeconds),
  storedAs = formatter,
  disabled = use(FormReadOnlyContext),
  onBlur,
  ...props
}: FieldMomentPickerProps) {
  const [row, control] = splitRowProps(props);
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
            onValueChange={picked => (picked === value ? input.onConfirm() : input.onChange(picked.format(storedAs)))}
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
