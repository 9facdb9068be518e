import { router } from 'expo-router';
import { Image, View } from 'react-native';

import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

import type { NewsItem } from './endpoints';

export function NewsListItem({ contentId, stitle, releaseDateStr, views, typeImgWhole }: NewsItem) {
  return (
    <Pressable
      role="link"
      className="flex-row gap-3 border-b border-border px-4 py-3 active:bg-muted"
      onPress={() => router.navigate({ pathname: '/news/[id]', params: { id: contentId } })}
    >
      <View className="min-h-16 flex-1 justify-between gap-2">
        <Text className="text-base font-medium" numberOfLines={2}>
          {stitle}
        </Text>
        <View className="flex-row gap-4">
          <Text className="text-xs text-muted-foreground">{releaseDateStr}</Text>
          {views ? <Text className="text-xs text-muted-foreground">{views}阅读</Text> : null}
        </View>
      </View>
      {typeImgWhole ? <Image source={{ uri: typeImgWhole }} className="h-16 w-32 rounded-md bg-muted" /> : null}
    </Pressable>
  );
}
