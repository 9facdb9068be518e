import type { ReactNode } from 'react';
import type { ViewProps } from 'react-native';

import { cn } from './cn';
import * as NativeTabs from './NativeTabs';
import { Text, TextGroup } from './Text';
import { splitTextWrapping, wrapChildrenInText, type TextWrapping } from './wrapChildrenInText';

export const Tabs = NativeTabs.Tabs;

export const TabsList = ({ className, ...props }: ViewProps) => (
  <NativeTabs.TabsList className={cn('min-h-10 flex-row items-center justify-center rounded-md bg-muted p-1', className)} {...props} />
);

export type TabsTriggerProps = Omit<NativeTabs.TabsTriggerProps, 'children'> & TextWrapping & { children?: ReactNode };

export function TabsTrigger(all: TabsTriggerProps) {
  const [text, { value, disabled, className, ...props }] = splitTextWrapping(all);
  const { active } = NativeTabs.useTabs(value);
  return (
    <TextGroup className={cn('font-medium text-muted-foreground', active && 'text-foreground')}>
      <NativeTabs.TabsTrigger
        value={value}
        disabled={disabled}
        className={cn(
          'min-h-8 flex-row items-center justify-center rounded-sm px-3 py-1',
          active && 'is-active bg-background shadow-sm',
          disabled && 'pointer-events-none opacity-50',
          className,
        )}
        {...props}
      >
        {wrapChildrenInText(Text, text, { numberOfLines: 1 })}
      </NativeTabs.TabsTrigger>
    </TextGroup>
  );
}

export const TabsContent = ({ className, ...props }: NativeTabs.TabsContentProps) => (
  <NativeTabs.TabsContent className={cn('mt-2', className)} {...props} />
);

export { Tabs as Root, TabsList as List, TabsTrigger as Trigger, TabsContent as Content };
