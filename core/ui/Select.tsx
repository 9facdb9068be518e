import type { ReactNode } from 'react';
import { ActivityIndicator, ScrollView, View, type PressableStateCallbackType, type TextProps } from 'react-native';

import { cn } from './cn';
import { executeFunctional } from './executeFunctional';
import { Check, ChevronDown } from './icons';
import * as NativeSelect from './NativeSelect';
import type { PressableProps } from './Pressable';
import { SvgIcon } from './SvgIcon';
import { TextGroup } from './Text';

export const Select = NativeSelect.Select;
export const SelectGroup = NativeSelect.SelectGroup;

export function SelectTrigger({ isPending, className, children, disabled, ...props }: PressableProps & { isPending?: boolean }) {
  const off = NativeSelect.useSelect('SelectTrigger').disabled || disabled;
  return (
    <NativeSelect.SelectTrigger
      disabled={disabled}
      className={cn(
        'h-11 flex-row items-center justify-between gap-2 rounded-md border border-input bg-background px-3',
        off && 'opacity-50',
        className,
      )}
      {...props}
    >
      {(state: PressableStateCallbackType) => (
        <>
          {executeFunctional(children, state)}
          {isPending ? <ActivityIndicator size={16} /> : <SvgIcon as={ChevronDown} aria-hidden className="size-4 text-foreground/50" />}
        </>
      )}
    </NativeSelect.SelectTrigger>
  );
}

export const SelectValue = ({ className, ...props }: TextProps & { placeholder?: string }) => (
  <NativeSelect.SelectValue numberOfLines={1} className={cn('shrink text-base text-foreground', className)} {...props} />
);

/** 24 rem: a longer list scrolls. */
const maxHeight = 384;

export interface SelectContentProps {
  /** "popper" keeps a little distance to the trigger and is at least as wide. */
  position?: 'popper' | 'item-aligned';
  className?: string;
  children?: ReactNode;
}

export function SelectContent({ position = 'popper', className, children }: SelectContentProps) {
  const popper = position === 'popper';
  return (
    <NativeSelect.SelectPortal>
      <NativeSelect.SelectContent offset={popper ? 4 : 0} maxHeight={maxHeight}>
        {({ anchorWidth, height }) => (
          <View
            className={cn('min-w-32 overflow-hidden rounded-md border border-border bg-popover shadow-md', className)}
            style={{ maxHeight: height, ...(popper && { minWidth: anchorWidth }) }}
          >
            <TextGroup className="text-popover-foreground">
              <ScrollView keyboardShouldPersistTaps="handled" contentContainerClassName="p-1">
                {children}
              </ScrollView>
            </TextGroup>
          </View>
        )}
      </NativeSelect.SelectContent>
    </NativeSelect.SelectPortal>
  );
}

export const SelectLabel = ({ className, ...props }: TextProps) => (
  <NativeSelect.SelectLabel
    className={cn('py-1.5 pl-8 pr-2 text-base font-semibold text-popover-foreground web:text-sm', className)}
    {...props}
  />
);

export interface SelectItemProps extends Omit<NativeSelect.SelectItemProps, 'children'> {
  textValue?: string;
  /** The label, when it is not the value itself. */
  children?: ReactNode;
}

export const SelectItem = ({ value, textValue, className, children, disabled, ...props }: SelectItemProps) => (
  <NativeSelect.SelectItem
    value={value}
    disabled={disabled}
    className={cn('min-h-11 w-full flex-row items-center rounded-sm py-2 pl-8 pr-2 active:bg-accent', disabled && 'opacity-50', className)}
    {...props}
  >
    {({ pressed }: PressableStateCallbackType) => (
      <>
        <View className="absolute left-2 size-4 items-center justify-center">
          <NativeSelect.SelectItemIndicator>
            <SvgIcon as={Check} className="size-4" />
          </NativeSelect.SelectItemIndicator>
        </View>
        <NativeSelect.SelectItemText className={cn('shrink text-base text-popover-foreground', pressed && 'text-accent-foreground')}>
          {children ?? textValue ?? value}
        </NativeSelect.SelectItemText>
      </>
    )}
  </NativeSelect.SelectItem>
);

export {
  Select as Root,
  SelectTrigger as Trigger,
  SelectValue as Value,
  SelectContent as Content,
  SelectGroup as Group,
  SelectLabel as Label,
  SelectItem as Item,
};
