import { LinearGradient } from 'expo-linear-gradient';
import { View } from 'react-native';

import { cn } from '~/core/ui/cn';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

import { SvgShadow2, SvgTabCornerRight } from './pictures';

interface BinaryTabBarProps {
  tabs: readonly { title: string }[];
  index: number;
  onIndexChange: (index: number) => void;
  className?: string;
}

/** The raised panel of the first tab and its tail; for the second tab, the same in a mirror. */
const Shape = ({ mirrored }: { mirrored: boolean }) => (
  <View pointerEvents="none" className="absolute inset-x-0 top-0" style={mirrored && { transform: [{ scaleX: -1 }] }}>
    <View className="absolute inset-x-0 top-0 h-[70px] bg-[#F1F9FD]" />
    <View className="h-[54px] flex-row overflow-hidden rounded-t-2xl">
      <View className="absolute inset-x-0 top-0 h-px bg-white" />
      <View className="-mr-px flex-1 bg-background" />
      <SvgTabCornerRight />
      <View className="flex-1" />
    </View>
    <View className="h-4 rounded-tr-2xl bg-white" />
    <LinearGradient colors={['white', 'rgba(255, 255, 255, 0)']} style={{ height: 100 }} />
  </View>
);

/** Two tabs. The active one's white flows on for 116 points behind what follows, which should have no ground of its own. */
export const BinaryTabBar = ({ tabs, index, onIndexChange, className }: BinaryTabBarProps) => (
  <View role="tablist" className={cn('h-[54px] flex-row', className)}>
    <Shape mirrored={index === 1} />
    {tabs.slice(0, 2).map(({ title }, at) => {
      const isActive = at === index;
      return (
        <Pressable
          key={at}
          role="tab"
          aria-selected={isActive}
          disabled={isActive}
          className="flex-1 items-center justify-center active:opacity-50"
          onPress={() => onIndexChange(at)}
        >
          {isActive && (
            <>
              <View className="absolute">
                <SvgShadow2 />
              </View>
              <View className="absolute bottom-1.5 h-1 w-6 rounded-full bg-primary" />
            </>
          )}
          <Text className={cn('text-lg', isActive ? 'font-bold text-primary' : 'text-muted-foreground')}>{title}</Text>
        </Pressable>
      );
    })}
  </View>
);
