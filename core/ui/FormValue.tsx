/*
 * Draws what stands at the value's place in a row: an input, a value as text, or a value with the
 * indicator of a picker. FormControl passes ids and control state to these parts as props, and
 * each takes out what the element below should not receive. The required mark comes from the field
 * context instead.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { cn } from './cn';
import { useFormControlContext, type FormControlState } from './FormControlProvider';
import { useFormField } from './FormField';
import { FormControl } from './FormItem';
import { ChevronRight } from './icons';
import { Input, type InputProps } from './Input';
import { SvgIcon, type IconComponent } from './SvgIcon';
import { Text } from './Text';

/** The placeholder with the mark of a required field. */
function useMarkedPlaceholder(placeholder: string | null | undefined) {
  // For a required field "请输入" becomes "请输入（必填）", and a missing placeholder becomes "必填", so the
  // mark shows either way.
  if (!useFormField()?.required) return placeholder ?? undefined;
  return placeholder ? `${placeholder}（必填）` : '必填';
}

export type FormInputProps = InputProps & Pick<FormControlState, 'disableRules'>;

/**
 * The remaining props are spread last, so a caller's `clearButtonMode` overrides the choice made
 * here.
 */
export function FormInput({ placeholder, disableRules: _, className, children: __, ...props }: FormInputProps) {
  const marked = useMarkedPlaceholder(placeholder);
  return (
    <Input
      styleless
      clearButtonMode={props.readOnly ? 'never' : 'always'}
      placeholder={props.readOnly ? undefined : marked}
      className={cn('p-0 text-base text-foreground', props.disabled && 'opacity-50', className)}
      {...props}
    />
  );
}

export interface FormValueProps extends FormControlState {
  value?: string | number | null;
  placeholder?: string | null;
  className?: string;
  children?: ReactNode;
}

/** A chosen value as text, or the placeholder while nothing is chosen. */
export function FormValue({ value, placeholder, readOnly, disabled: _, disableRules: __, className, children, ...props }: FormValueProps) {
  const marked = useMarkedPlaceholder(placeholder);
  // Children win over the value unless they are null or undefined. 0 and the empty text count as
  // shown and bring no placeholder.
  const shown = children ?? value;
  if (shown == null) {
    if (readOnly || !marked) return null;
    return (
      <Text className={cn('text-placeholder', className)} {...props}>
        {marked}
      </Text>
    );
  }
  // An element is returned as it stands; the class and the ids go only to text.
  if (typeof shown !== 'string' && typeof shown !== 'number') return shown;
  return (
    <Text className={className} {...props}>
      {shown}
    </Text>
  );
}

/** Value and indicator of a row that opens a picker. */
export const FormPicker = ({
  value,
  placeholder = '请选择',
  indicatorAs = ChevronRight,
  className,
  children,
}: FormValueProps & { indicatorAs?: IconComponent }) => (
  <View className={cn('flex-row items-start gap-2', className)}>
    <FormControl>
      <FormValue value={value} placeholder={placeholder} className="min-w-0 flex-1">
        {children}
      </FormValue>
    </FormControl>
    <FormIndicator as={indicatorAs} />
  </View>
);

export function FormIndicator({ as, className, children }: { as?: IconComponent; className?: string; children?: ReactNode }) {
  if (useFormControlContext().readOnly) return null;
  return (
    <View className={cn('ml-auto min-h-6 items-center justify-center', className)}>
      {as ? <SvgIcon as={as} className="size-4 text-label" /> : children}
    </View>
  );
}

/**
 * The thinnest line of a device is known only at run time, hence a style and not a class.
 */
export const FormDivider = () => <View className="mx-4 bg-border" style={{ height: StyleSheet.hairlineWidth }} />;
