/*
 * Lays out a pressable row of icon, name, update time and count from its props, with no state or
 * query of its own. A count that is null or undefined leaves its place blank while 0 is drawn, so
 * a figure that failed to load does not look like none.
 */
import { Image, View, type ImageSourcePropType } from 'react-native';

import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

interface WorkspaceCardProps {
  icon: ImageSourcePropType;
  name: string;
  count?: number | null;
  time?: string | null;
  onPress: () => void;
}

export const WorkspaceCard = ({ icon, name, count, time, onPress }: WorkspaceCardProps) => (
  <Pressable role="button" onPress={onPress} className="flex-row items-center gap-3 rounded-xl bg-white p-4 active:opacity-70">
    <Image source={icon} style={{ width: 36, height: 36 }} />
    <View className="flex-1 gap-1">
      <Text className="text-base font-medium text-black/85">{name}</Text>
      <Text className="text-xs text-black/45">数据更新时间: {time}</Text>
    </View>
    <Text testID={`${name}-count`} className="text-3xl font-bold text-black/85">
      {count}
    </Text>
  </Pressable>
);
