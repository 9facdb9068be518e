import { use } from 'react';
import type { ViewStyle } from 'react-native';

import { Radio, type RadioGroupProps } from '~/core/kit/Radio';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useTheme } from '~/core/kit/ThemeProvider';

import { FormReadOnlyContext } from './ControlProvider';
import { FieldInputItem, splitRowProps, type FormFieldProps } from './FieldInputItem';
import { toOption, type Option } from './options';

export interface FieldRadioGroupProps extends FormFieldProps, Omit<RadioGroupProps<unknown>, 'value' | 'onValueChange' | 'style'> {
  /** The radios, where the children don't draw them. */
  options?: readonly Option[];
}

/** A row to choose one of a few values in. */
export function FieldRadioGroup({ disabled = use(FormReadOnlyContext), options = [], children, ...props }: FieldRadioGroupProps) {
  const [row, control] = splitRowProps(props);
  // A radio keeps a margin for its touch; its mark stands in line with the other rows' texts.
  const start = { marginStart: -useTheme().h_spacing_sm };
  return (
    <FieldInputItem {...row} field={{ textOf: value => options.map(toOption).find(option => option.value === value)?.label, ...row.field }}>
      {({ input }) => (
        <Radio.Group
          {...control}
          disabled={disabled}
          style={StyleSheet.compose<ViewStyle>(start, control.style)}
          value={input.value}
          onValueChange={input.onChange}
        >
          {children ?? options.map(toOption).map(option => <Radio key={option.label} {...option} />)}
        </Radio.Group>
      )}
    </FieldInputItem>
  );
}
