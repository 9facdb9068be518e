import { cn } from './cn';
import { Text, type TextProps } from './Text';

/** Names a form control, which refers to it by `id`. */
export const Label = ({ className, ...props }: TextProps) => (
  <Text className={cn('font-medium', className)} {...props} />
);
