import type { ReactNode } from 'react';

import { FieldInputItem, splitRowProps, type FormFieldProps } from '~/core/form/FieldInputItem';
import { Picker, type PickerProps } from '~/core/form/Picker';
import type { FieldInput } from '~/core/form/useFieldInput';

/** What every row with a picker box takes; whatever else it is given goes to the box. */
export interface PickerFieldProps extends Omit<FormFieldProps, 'divider'>, Omit<PickerProps, keyof FormFieldProps | 'value' | 'onPress'> {}

interface Props<Value> extends PickerFieldProps {
  textOf: (value: Value | undefined) => PickerProps['value'];
  onOpen: (value: Value | undefined, onChange: (value: Value) => void, input: FieldInput['input']) => void;
  /** Draws the row's content, with or without the box. */
  children?: (renderPicker: () => ReactNode) => ReactNode;
}

/** A form row whose box shows the field's value, and opens a picker for another. */
export function PickerField<Value>({ textOf, onOpen, onFocus, onBlur, children = renderPicker => renderPicker(), ...props }: Props<Value>) {
  const [row, box] = splitRowProps(props);
  const nameOf = (held: unknown) => String(textOf((held ?? undefined) as Value | undefined) ?? '');
  return (
    <FieldInputItem {...row} field={{ textOf: nameOf, ...row.field }}>
      {({ input }) => {
        const value = (input.value ?? undefined) as Value | undefined;
        return children(() => (
          <Picker
            {...box}
            value={textOf(value)}
            onPress={() => onOpen(value, input.onChange, input)}
            onFocus={event => {
              input.onFocus();
              onFocus?.(event);
            }}
            onBlur={event => {
              input.onBlur();
              onBlur?.(event);
            }}
          />
        ));
      }}
    </FieldInputItem>
  );
}
