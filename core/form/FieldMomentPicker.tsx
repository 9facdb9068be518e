import { use } from 'react';

import { FormReadOnlyContext } from './ControlProvider';
import { getFormatter, readDate } from './dateText';
import { FieldInputItem, splitRowProps, type FormFieldProps } from './FieldInputItem';
import { useFormInstance } from './Form';
import { MomentPicker, type MomentPickerProps } from './MomentPicker';

export interface FieldMomentPickerProps extends FormFieldProps, Omit<MomentPickerProps, 'value' | 'onValueChange' | 'style'> {
  /** The format of the text that the form holds, where the box shows another. */
  storedAs?: string;
  /** The other end of a period. Whoever sets one has seen the other, so that a pause moves neither any more. */
  beside?: string;
}
import { valueAt } from './valueAt';

/** A row to pick a date or time in, which the form holds as text. */
export function FieldMomentPicker({
  type,
  withSeconds,
  formatter = getFormatter(type, withSeconds),
  storedAs = formatter,
  beside,
  disabled = use(FormReadOnlyContext),
  onBlur,
  ...props
}: FieldMomentPickerProps) {
  const [row, control] = splitRowProps(props);
  const form = useFormInstance();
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
              if (beside) form.confirm(beside, valueAt(form, beside));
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
