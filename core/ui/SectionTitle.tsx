import type { ReactNode } from 'react';
import { View } from 'react-native';

import { cn } from './cn';
import { Text } from './Text';

const sizes = {
  default: ['h-4', 'text-lg'],
  sm: ['h-3.5', 'text-base'],
  xs: ['h-3', 'text-sm'],
} as const;

/** Heads a block of a new screen. */
export function SectionTitle({ size = 'default', children }: { size?: keyof typeof sizes; children?: ReactNode }) {
  const [bar, text] = sizes[size];
  return (
    <View className="flex-row items-center gap-2">
      <View className={cn('w-1 rounded-full bg-primary', bar)} />
      <Text className={cn('shrink font-medium', text)}>{children}</Text>
    </View>
  );
}
