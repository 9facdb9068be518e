/*
 * Draws a header action as a pressable label, over which a spinner can lie. The props are first
 * split into those for the label's text and those for the button, and the label then takes its
 * type style from the TextGroup around it.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { cn } from './cn';
import { Pressable, type PressableProps } from './Pressable';
import { Spinner } from './Spinner';
import { Text, TextGroup } from './Text';
import { splitTextWrapping, wrapChildrenInText, type TextWrapping } from './wrapChildrenInText';

export interface HeaderButtonProps extends Omit<PressableProps, 'children'>, TextWrapping {
  /** Lays a spinner over the label; presses still count. */
  pending?: boolean;
  children?: ReactNode;
}

/** An action at the right of a new screen's header. */
export function HeaderButton(all: HeaderButtonProps) {
  // `pending` is taken out here and only draws the spinner, whose layer lets touches through. A
  // handler that must not run twice needs its own guard or `disabled`.
  const [label, { pending, disabled, className, ...props }] = splitTextWrapping(all);
  return (
    <TextGroup className="text-base font-medium text-primary-foreground">
      <Pressable
        disabled={disabled}
        hitSlop={8}
        className={cn('flex-row items-center justify-center gap-1 p-2 active:opacity-50', className)}
        {...props}
      >
        {wrapChildrenInText(Text, label, { className: disabled ? 'opacity-50' : undefined })}
        {pending && (
          <View className="absolute inset-0 items-center justify-center" pointerEvents="none">
            <Spinner variant="activity" />
          </View>
        )}
      </Pressable>
    </TextGroup>
  );
}

export default HeaderButton;
