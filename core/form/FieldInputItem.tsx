import { useRef, type ReactNode } from 'react';
import type { StyleProp, TextStyle, View, ViewStyle } from 'react-native';

import { InputItem, type InputItemProps } from './InputItem';
import { useFieldInput, type FieldInput, type FieldOptions } from './useFieldInput';

/** What every row that is bound to a field takes; whatever else it is given goes to its control. */
export interface FormFieldProps {
  name: string;
  label?: string;
  field?: FieldOptions;
  style?: StyleProp<ViewStyle>;
  labelStyle?: StyleProp<TextStyle>;
  contentStyle?: StyleProp<TextStyle>;
  divider?: boolean;
}

/** Takes what is for the row apart from what is for its control, whose `style` is the `contentStyle`. */
export const splitRowProps = <Props extends FormFieldProps>({
  name,
  label,
  field,
  style,
  labelStyle,
  contentStyle,
  divider,
  ...control
}: Props) =>
  [
    { name, label, field, style, labelStyle, divider },
    { ...control, style: contentStyle },
  ] as const;

export interface FieldInputItemProps extends Omit<InputItemProps, 'ref' | 'error' | 'children'> {
  name: string;
  field?: FieldOptions;
  children: (field: FieldInput) => ReactNode;
}

/** A row bound to one field of the form around; its children draw the control. */
export function FieldInputItem({ name, field, children, ...row }: FieldInputItemProps) {
  const view = useRef<View>(null);
  const bound = useFieldInput(name, { fieldName: row.label, ...field }, view);
  return (
    <InputItem {...row} ref={view} error={bound.hintError ? bound.meta.error : undefined}>
      {children(bound)}
    </InputItem>
  );
}
