/*
 * Draws a sideways scrolling row of tabs, one for all devices followed by one for each scene, with
 * placeholders while the scenes load. It keeps no state: the page passes the chosen id in and
 * receives the pressed one.
 */
import { ScrollView, View } from 'react-native';

import { cn } from '~/core/ui/cn';
import { Pressable } from '~/core/ui/Pressable';
import { Skeleton } from '~/core/ui/Skeleton';
import { Text } from '~/core/ui/Text';

import type { CameraScene } from './endpoints';

/**
 * This id goes out through onChoose like that of a scene. The page finds no scene for it and so
 * shows all cameras.
 */
const ALL = { uuid: 'all', name: '全部设备' };

interface CategoryBarProps {
  /**
   * While undefined, as after a failed request, the bar shows just the tab for all devices.
   */
  scenes?: readonly CameraScene[];
  isLoading: boolean;
  /** Of the scene; without one, all cameras are chosen. */
  chosenId?: string;
  onChoose: (id: string) => void;
}

export function CategoryBar({ scenes = [], isLoading, chosenId = ALL.uuid, onChoose }: CategoryBarProps) {
  return (
    <View className="mb-2 h-14">
      <ScrollView horizontal role="tablist" showsHorizontalScrollIndicator={false} contentContainerClassName="items-center gap-5 px-4">
        {isLoading
          ? [1, 2, 3].map(key => <Skeleton key={key} className="h-7 w-20" />)
          : [ALL, ...scenes].map(({ uuid, name }) => {
              // The default for chosenId makes this true for the first tab when the page has no
              // scene.
              const isChosen = uuid === chosenId;
              return (
                <Pressable
                  key={uuid}
                  role="tab"
                  aria-selected={isChosen}
                  className="items-center gap-1 pt-2"
                  onPress={() => onChoose(uuid)}
                >
                  <Text className={isChosen ? 'text-lg font-semibold text-primary' : 'text-muted-foreground'}>{name}</Text>
                  <View className={cn('h-1 w-5 rounded-full', isChosen && 'bg-primary')} />
                </Pressable>
              );
            })}
      </ScrollView>
    </View>
  );
}
