import type { ReactNode } from 'react';

import { cn } from '~/core/ui/cn';
import { Pressable, type PressableProps } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

import { SvgPickerArrow } from './pictures';

type SelectButtonProps = Omit<PressableProps, 'children'> & { size?: 'lg'; children?: ReactNode };

/** The visible trigger of a picker; the caller puts the chosen value into it. */
export const SelectButton = ({ size, className, children, ...props }: SelectButtonProps) => (
  <Pressable hitSlop={8} className={cn('max-w-full flex-row items-center gap-1 self-start active:opacity-50', className)} {...props}>
    <Text numberOfLines={1} className={cn(size === 'lg' && 'shrink text-xl font-semibold')}>
      {children}
    </Text>
    <SvgPickerArrow />
  </Pressable>
);
