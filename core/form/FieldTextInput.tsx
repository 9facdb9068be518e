import { use, useState, type ReactNode } from 'react';
import { Text, TextInput, type TextInputProps } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';

import { FormReadOnlyContext } from './ControlProvider';
import { FieldInputItem, splitRowProps, type FormFieldProps } from './FieldInputItem';

export interface FieldTextInputProps extends FormFieldProps, Omit<TextInputProps, keyof FormFieldProps | 'children'> {
  disabled?: boolean;
  /** A unit after the text. */
  extra?: string;
  /** Shown while the text is the empty one. */
  extraImage?: ReactNode;
  /** While the user types, changes made elsewhere leave the text alone. */
  freeInput?: boolean;
  children?: ReactNode;
}

/** A row to type a text into. */
export function FieldTextInput({
  disabled = use(FormReadOnlyContext),
  editable: ownEditable,
  // Whoever can't scroll through a text must see all of it.
  multiline = !(ownEditable ?? !disabled),
  extra,
  extraImage,
  freeInput = true,
  placeholder,
  value,
  onChangeText,
  onFocus,
  onBlur,
  children,
  ...props
}: FieldTextInputProps) {
  const [row, control] = splitRowProps(props);
  const theme = useTheme();
  const styles = useThemedStyles(inputStyles, []);
  // A locked form invites nobody to type; a field that is never typed into may say where its text comes from.
  const isLocked = disabled && ownEditable === undefined;
  const isEditable = ownEditable ?? !disabled;
  const [typed, setTyped] = useState<string>();
  return (
    <FieldInputItem {...row} contentInline>
      {({ input, hintError }) => {
        const held = value ?? (input.value == null ? undefined : String(input.value));
        const shown = freeInput && isEditable && typed !== undefined ? typed : (held ?? '');
        return (
          <>
            <TextInput
              hitSlop={margin}
              editable={isEditable}
              aria-label={row.label}
              placeholder={isLocked ? undefined : placeholder}
              placeholderTextColor={theme.color_text_placeholder}
              {...control}
              multiline={multiline}
              value={shown}
              onChangeText={text => {
                setTyped(text);
                input.onChange(text);
                onChangeText?.(text);
              }}
              onFocus={event => {
                setTyped(shown);
                input.onFocus();
                onFocus?.(event);
              }}
              onBlur={event => {
                setTyped(undefined);
                input.onBlur();
                onBlur?.(event);
              }}
              style={StyleSheet.compose(styles.input, multiline && styles.multiline, hintError && styles.failed, control.style)}
            />
            {extra ? <Text style={styles.extra}> {extra}</Text> : null}
            {held === '' && extraImage}
            {children}
          </>
        );
      }}
    </FieldInputItem>
  );
}

const margin = { top: 10, bottom: 10 };

const inputStyles = styleFactory(theme => ({
  input: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    padding: 0,
    fontSize: theme.font_size_base,
    color: theme.color_text_base,
    // The cursor shows where a browser would draw a frame.
    ...({ outlineStyle: 'none' } as object),
  },
  // A browser's field grows with its text only when told to.
  multiline: {
    alignSelf: 'center',
    paddingVertical: theme.v_spacing_sm,
    textAlignVertical: 'center',
    ...({ fieldSizing: 'content', resize: 'none' } as object),
  },
  failed: { color: theme.brand_error },
  extra: { fontSize: theme.font_size_base, color: theme.color_text_secondary },
}));
