import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { TouchableView, type TouchableViewProps } from '~/core/kit/TouchableView';
import { cn } from '~/core/ui/cn';
import { Text } from '~/core/ui/Text';

import type { Entrypoint } from './entrypoints';

interface EntrypointViewProps extends Omit<TouchableViewProps, 'children'> {
  item: Entrypoint;
  /** Over the picture's upper right corner. */
  badge?: ReactNode;
}

/** The tile of an entrypoint, which opens it above the tabs. */
export function EntrypointView({ item, badge, disabled, className, ...props }: EntrypointViewProps) {
  const { icon: Icon, name, route } = item;
  return (
    <TouchableView
      // A disabled button would disable the badge in it as well. And `push` would open two screens at a double tap.
      {...(!disabled && { role: 'button', onPress: () => router.navigate(route) })}
      className={cn('items-center gap-1 px-1 py-2', className)}
      {...props}
    >
      <View className="size-8 items-center justify-center">
        {Icon ? <Icon size={32} /> : <View className="size-[30px] rounded-md bg-muted" />}
      </View>
      <View className="absolute left-1/2 top-0 ms-2">{badge}</View>
      <Text numberOfLines={2} className="text-center text-xs text-muted-foreground">
        {name}
      </Text>
    </TouchableView>
  );
}
