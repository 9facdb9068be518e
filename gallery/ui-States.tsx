import { infiniteQueryOptions, useInfiniteQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { FlatList, ScrollView, View } from 'react-native';

import { UserAccessibleError } from '~/core/errors/userAccessible';
import { getPagingListProps } from '~/core/paging/getPagingListProps';
import { Button } from '~/core/ui/Button';
import { Fallback, FallbackResponse, type FallbackResponseProps } from '~/core/ui/Fallback';
import { Text } from '~/core/ui/Text';

const retry = () => {};

const states: Record<string, FallbackResponseProps> = {
  等待: { isPending: true },
  空: { description: '没有数据', onRetry: retry },
  空且有标题: { title: '还没有工单', description: '派给你的工单会显示在这里' },
  失败: { error: new UserAccessibleError('服务器开小差了'), onRetry: retry },
  说不清的失败: { error: new Error('TypeError') },
};

const server = { fails: false };

const queryRows = infiniteQueryOptions({
  queryKey: ['gallery-rows'],
  initialPageParam: 0,
  queryFn: async ({ pageParam }) => {
    await new Promise(done => setTimeout(done, 700));
    if (server.fails) throw new UserAccessibleError('请检查网络环境');
    return Array.from({ length: 12 }, (_, at) => `第 ${pageParam + at + 1} 条告警`);
  },
  getNextPageParam: (_last, pages) => (pages.length < 3 ? pages.length * 12 : null),
  select: ({ pages }) => pages.flat(),
});

export default function States() {
  const [paging, setPaging] = useState(false);
  return paging ? (
    <Rows />
  ) : (
    <ScrollView className="bg-background">
      <Button className="m-4" variant="outline" onPress={() => setPaging(true)}>
        分页列表
      </Button>
      {Object.entries(states).map(([name, state]) => (
        <View key={name} className="min-h-40 border-b border-border">
          <Text className="px-4 pt-2 text-xs text-muted-foreground">{name}</Text>
          <Fallback>
            <FallbackResponse {...state} />
          </Fallback>
        </View>
      ))}
    </ScrollView>
  );
}

function Rows() {
  const query = useInfiniteQuery(queryRows);
  const [fails, setFails] = useState(server.fails);
  return (
    <View className="flex-1 bg-background">
      <Button variant={fails ? 'destructive' : 'outline'} className="m-4" onPress={() => setFails((server.fails = !fails))}>
        {fails ? '服务器失败中' : '让服务器失败'}
      </Button>
      <FlatList
        data={query.data}
        renderItem={({ item }) => <Text className="border-b border-border p-4">{item}</Text>}
        {...getPagingListProps(query)}
      />
    </View>
  );
}
