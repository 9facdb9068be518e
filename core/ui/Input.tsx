/*
 * Wraps TextInput so that its text can come from the caller or be kept inside, and adds an
 * optional button that clears it. Typing and clearing run through one function, which stores the
 * text and then tells both change handlers. Disabled and read-only both lock the field and hide
 * the button.
 */
import { useComposedRefs } from '@rn-primitives/hooks';
import { useRef } from 'react';
import { TextInput, View, type TextInputProps } from 'react-native';

import { useValueProp } from '~/core/state/useValueProp';

import { cn } from './cn';
import { ClearIcon } from './icons';
import { Pressable } from './Pressable';
import { SvgIcon } from './SvgIcon';

/** What `onChange` hears: enough for a caller that reads the text, and for a form's field. */
export interface InputChange {
  nativeEvent: { text: string };
  target: { value: string };
}

export interface InputProps extends Omit<TextInputProps, 'value' | 'onChange' | 'clearButtonMode'> {
  ref?: React.Ref<TextInput>;
  value?: string | number | null;
  onChange?: (change: InputChange) => void;
  clearButtonMode?: 'always' | 'never';
  disabled?: boolean;
  /** Drops the box, so that the caller's classes alone give the look. */
  styleless?: boolean;
  /** A form's field hands its name along. */
  name?: string;
}

/**
 * The presence of `value` decides, not its content: null or a present undefined shows as the empty
 * text and 0 as "0". Without the prop the text starts from `defaultValue`.
 */
export function Input(props: InputProps) {
  const {
    ref,
    value,
    defaultValue = '',
    onChange,
    onChangeText,
    clearButtonMode,
    disabled,
    readOnly,
    styleless,
    name: _name,
    numberOfLines,
    multiline,
    className,
    ...rest
  } = props;
  // Kept beside the caller's ref, because clearing has to focus the field even when the caller
  // passes none.
  const input = useRef<TextInput>(null);
  // A form's field without a value yet passes undefined, and holds the value all the same.
  const [text, setText] = useValueProp('value' in props ? String(value ?? '') : undefined, defaultValue);
  const change = (next: string) => {
    setText(next);
    onChangeText?.(next);
    onChange?.({ nativeEvent: { text: next }, target: { value: next } });
  };
  const locked = disabled || readOnly;
  const field = (
    <TextInput
      ref={useComposedRefs(ref, input)}
      value={text}
      onChangeText={change}
      readOnly={locked}
      aria-disabled={disabled}
      multiline={multiline}
      numberOfLines={multiline ? numberOfLines : undefined}
      textAlignVertical={multiline ? 'top' : undefined}
      placeholderTextColorClassName="accent-placeholder"
      className={cn(
        !styleless && 'min-h-11 rounded-md border border-input bg-background px-3 py-2 text-base text-foreground',
        !styleless && disabled && 'opacity-50',
        'web:resize-none web:outline-none',
        className,
        clearButtonMode === 'always' && (styleless ? 'pr-6' : 'pr-9'),
      )}
      {...rest}
    />
  );
  // The bare field and the wrapped one have different root elements, so changing `clearButtonMode`
  // while mounted remounts the TextInput and loses its focus.
  if (clearButtonMode !== 'always') return field;
  return (
    <View className="justify-center">
      {field}
      {!locked && text !== '' && (
        <Pressable
          aria-label="清除"
          hitSlop={12}
          className={cn('absolute', styleless ? 'right-0' : 'right-3')}
          onPress={() => {
            change('');
            // The press may have taken the focus from the field; giving it back lets the user type
            // on at once.
            input.current?.focus();
          }}
        >
          <SvgIcon as={ClearIcon} className="size-4 text-label" />
        </Pressable>
      )}
    </View>
  );
}

export default Input;
