import type { ReactNode } from 'react';
import { useFormContext, useFormState, type Control, type FieldError, type FieldValues } from 'react-hook-form';

import { cn } from './cn';
import { Fade } from './Fade';
import { useFormField } from './FormField';
import { useFormItem } from './FormItem';
import { Text } from './Text';

const defaultMessages: Record<string, (limit: unknown) => string> = {
  required: () => '此项必填',
  maxLength: limit => `长度不能超过 ${limit} 个字符`,
  minLength: limit => `长度不能少于 ${limit} 个字符`,
  max: limit => `不能大于 ${limit}`,
  min: limit => `不能小于 ${limit}`,
  pattern: () => '格式不正确',
};

/** What a failed rule says when it brings no text; the limit stands in `types` under the rule's name. */
export const getFieldErrorDefaultMessage = ({ type, types }: Pick<FieldError, 'type' | 'types'>) =>
  defaultMessages[type]?.(types?.[type]) ?? '请检查此项';

interface MessageProps {
  className?: string;
  /** Shown while there is no error. */
  children?: ReactNode;
}

const Message = ({ id, className, children }: MessageProps & { id?: string }) => (
  <Fade drop={8}>
    {children && (
      <Text id={id} role="alert" className={cn('text-destructive', className)}>
        {children}
      </Text>
    )}
  </Fade>
);

/** The field's error, under its value. */
export function FormMessage({ className, children }: MessageProps) {
  const { formMessageId } = useFormItem();
  const error = useFormField()?.fieldState.error;
  return (
    <Message id={formMessageId} className={cn('text-xs', className)}>
      {error ? error.message || getFieldErrorDefaultMessage(error) : children}
    </Message>
  );
}

/** The error of the form as a whole, set under "root", such as a refused save. */
export function FormRootMessage<Values extends FieldValues>({
  control,
  className,
  children,
}: MessageProps & { control?: Control<Values> }) {
  const form = useFormContext<Values>();
  const { errors } = useFormState({ control: control ?? form.control, name: 'root' as never });
  return <Message className={cn('text-sm font-medium', className)}>{errors.root?.message || children}</Message>;
}
