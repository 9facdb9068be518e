/*
 * Draws a pressable box holding a label and, while pending, a spinner before it. Variant and size
 * each pick a pair of class strings, the first for the box and the second for what is written in
 * it. The two go different ways: box classes sit on the Pressable, text classes on the TextGroup
 * around it.
 */
import type { ReactNode } from 'react';

import { cn } from './cn';
import { Pressable, type PressableProps } from './Pressable';
import { Spinner } from './Spinner';
import { Text, TextGroup } from './Text';
import { splitTextWrapping, wrapChildrenInText, type TextWrapping } from './wrapChildrenInText';

/** Box, then texts and icons. */
const variants = {
  default: ['bg-primary active:bg-primary/85', 'text-primary-foreground'],
  secondary: ['bg-secondary active:bg-secondary/70', 'text-secondary-foreground'],
  destructive: ['bg-destructive active:bg-destructive/85', 'text-destructive-foreground'],
  outline: ['border border-input bg-background active:bg-accent', 'text-foreground'],
  ghost: ['active:bg-accent', 'text-foreground'],
  link: ['', 'text-primary active:underline'],
} as const;

/**
 * With `sm` the box gets `h-9 px-3` and the label `text-sm`.
 */
const sizes = {
  default: ['h-11 px-5', 'text-base'],
  sm: ['h-9 px-3', 'text-sm'],
  lg: ['h-12 px-8', 'text-lg'],
  icon: ['size-11', 'text-base'],
} as const;

export interface ButtonProps extends Omit<PressableProps, 'children'>, TextWrapping {
  variant?: keyof typeof variants;
  size?: keyof typeof sizes;
  /** Shows a busy spinner; the button can still be pressed unless it is disabled too. */
  pending?: boolean;
  children?: ReactNode;
}

export function Button(all: ButtonProps) {
  // `pending` is taken out here so that it does not reach the Pressable with the remaining props;
  // it sets `aria-busy` and the spinner, and leaves `disabled` alone.
  const [label, { variant = 'default', size = 'default', pending, disabled, className, ...props }] = splitTextWrapping(all);
  const [box, text] = variants[variant];
  const [boxSize, textSize] = sizes[size];
  return (
    <TextGroup className={cn('font-medium', text, textSize)}>
      <Pressable
        disabled={disabled}
        aria-busy={pending}
        className={cn('flex-row items-center justify-center gap-2 rounded-md', box, boxSize, disabled && 'opacity-50', className)}
        {...props}
      >
        {pending && <Spinner variant="activity" />}
        {wrapChildrenInText(Text, label, { numberOfLines: 1 })}
      </Pressable>
    </TextGroup>
  );
}
