import { router } from 'expo-router';
import { View } from 'react-native';

import { appThemeOverrides } from '~/core/kit/theme';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

type Shown = string | null | undefined;

export interface TaskListItemProps {
  href: string;
  title: Shown;
  status?: Shown;
  /** With six hexadecimal digits. */
  statusColor?: string;
  content: [label: string, value: Shown][];
}

/** The card of an order. */
export const TaskListItem = ({ href, title, status, statusColor: color = appThemeOverrides.brand_primary, content }: TaskListItemProps) => (
  <Pressable className="gap-1.5 rounded-lg bg-background p-3 active:bg-accent" onPress={() => router.navigate(href)}>
    <View className="mb-0.5 flex-row items-start gap-2">
      <Text className="flex-1 font-medium">{title}</Text>
      {!!status && (
        <View className="rounded border px-1.5 py-0.5" style={{ borderColor: color, backgroundColor: `${color}1A` }}>
          <Text className="text-xs" style={{ color }}>
            {status}
          </Text>
        </View>
      )}
    </View>
    {content.map(([label, value]) => (
      <View key={label} className="flex-row gap-2">
        <Text className="text-sm text-muted-foreground">{label}:</Text>
        <Text numberOfLines={2} className="flex-1 text-sm">
          {value}
        </Text>
      </View>
    ))}
  </Pressable>
);
