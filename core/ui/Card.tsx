import { View, type ViewProps } from 'react-native';
import { cn } from './cn';
import { Text, type TextProps } from './Text';

const block = (own: string) =>
  function Block({ className, ...props }: ViewProps) {
    return <View className={cn(own, className)} {...props} />;
  };

const text = (own: string) =>
  function BlockText({ className, ...props }: TextProps) {
    return <Text className={cn(own, className)} {...props} />;
  };

export const Card = block('rounded-lg border border-border bg-card shadow-sm');
export const CardHeader = block('gap-1.5 p-6');
export const CardTitle = text('text-2xl font-semibold text-card-foreground');
export const CardDescription = text('text-sm text-muted-foreground');
export const CardContent = block('p-6 pt-0');
export const CardFooter = block('flex-row items-center p-6 pt-0');

export {
  Card as Root,
  CardHeader as Header,
  CardTitle as Title,
  CardDescription as Description,
  CardContent as Content,
  CardFooter as Footer,
};
