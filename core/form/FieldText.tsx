import type { ReactNode } from 'react';
import { Text, type TextProps } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import type { FormFieldProps } from './FieldInputItem';
import { InputItem } from './InputItem';
import { useFieldInput } from './useFieldInput';

export interface FieldTextProps extends Omit<FormFieldProps, 'divider'>, Omit<TextProps, keyof FormFieldProps> {
  placeholder?: string;
  /** After the text, at the far end of the row. */
  children?: ReactNode;
}

/** A row that shows a field's value. */
export function FieldText({ name, label, field, style, labelStyle, contentStyle, placeholder, children, ...props }: FieldTextProps) {
  const styles = useThemedStyles(textStyles, []);
  const { input, meta, hintError } = useFieldInput(name, { fieldName: label, ...field });
  const isEmpty = input.value == null || input.value === '';
  return (
    <InputItem
      label={label}
      labelStyle={labelStyle}
      style={style}
      error={hintError ? meta.error : undefined}
      contentInline
      contentContainerStyle={styles.spread}
    >
      <Text {...props} style={StyleSheet.compose(styles.text, isEmpty && styles.placeholder, hintError && styles.failed, contentStyle)}>
        {isEmpty ? placeholder : String(input.value)}
      </Text>
      {children}
    </InputItem>
  );
}

const textStyles = styleFactory(theme => ({
  spread: { justifyContent: 'space-between' },
  text: { flexShrink: 1, fontSize: theme.font_size_base, color: theme.color_text_base },
  placeholder: { color: theme.color_text_placeholder },
  failed: { color: theme.brand_error },
}));
