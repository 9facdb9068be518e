import { View, type ViewProps } from 'react-native';

import { cn } from './cn';
import { Text, type TextProps } from './Text';

/** A view or text with a look of its own, to which the caller's classes are added. */
export const styledView = (own: string) =>
  function StyledView({ className, ...props }: ViewProps) {
    return <View className={cn(own, className)} {...props} />;
  };

export const styledText = (own: string, fixed?: TextProps) =>
  function StyledText({ className, ...props }: TextProps) {
    return <Text className={cn(own, className)} {...fixed} {...props} />;
  };
