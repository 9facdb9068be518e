import { Slot } from '@rn-primitives/slot';
import type { ReactNode } from 'react';
import { Pressable as PlatformPressable, type PressableProps as PlatformPressableProps, type View } from 'react-native';

import { pressOf } from '~/core/device/secondTap';

export interface PressableProps extends PlatformPressableProps {
  ref?: React.Ref<View>;
  /** The only child becomes the pressable; its handlers run first. */
  asChild?: boolean;
}

export const Pressable = ({ asChild, ...props }: PressableProps) =>
  asChild ? (
    <Slot {...props}>{props.children as ReactNode}</Slot>
  ) : (
    <PlatformPressable role="button" {...props} onPress={pressOf(props.role, props.onPress)} />
  );
