import type { ReactNode } from 'react';
import { View } from 'react-native';

import { cn } from '~/core/ui/cn';
import { FormItem, FormLabel } from '~/core/ui/FormItem';
import { FormMessage } from '~/core/ui/FormMessage';

interface LoginItemProps {
  label: string;
  /** At the far end of the label's line. */
  aside?: ReactNode;
  className?: string;
  children: ReactNode;
}

/** A field of the sign-in card: the label stands above the input. */
export const LoginItem = ({ label, aside, className, children }: LoginItemProps) => (
  <FormItem className={cn('bg-transparent p-0', className)}>
    <View className="h-8 flex-row items-center justify-between">
      <FormLabel className="w-auto text-sm">{label}</FormLabel>
      {aside}
    </View>
    {children}
    <FormMessage className="mt-1" />
  </FormItem>
);
