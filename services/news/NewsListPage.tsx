import { useSuspenseInfiniteQuery } from '@tanstack/react-query';
import { useState, useTransition } from 'react';
import { View } from 'react-native';

import { VirtualList } from '~/core/list/VirtualList';
import { getPagingListProps } from '~/core/paging/getPagingListProps';
import { BoundaryWithQueryErrorReset } from '~/core/ui/Boundary';
import { cn } from '~/core/ui/cn';
import { Tabs, TabsList, TabsTrigger } from '~/core/ui/Tabs';

import type { NewsItem } from './endpoints';
import { NewsListItem } from './NewsListItem';
import { infiniteQueryNewsList, NewsChannel, NewsChannelConfigs } from './queries';

/** What the provider publishes, by channel. */
export function NewsListPage() {
  const [channel, setChannel] = useState<string>(NewsChannel.news);
  // The list that shows stays until the next one is there.
  const [isChanging, startTransition] = useTransition();
  return (
    <View className="flex-1 bg-background">
      <Tabs value={channel} onValueChange={next => startTransition(() => setChannel(next))}>
        <TabsList className="m-3 self-start">
          {NewsChannelConfigs.map(({ name, channel: value }) => (
            <TabsTrigger key={value} value={value} className="px-4">
              {name}
            </TabsTrigger>
          ))}
        </TabsList>
      </Tabs>
      <View className={cn('flex-1 border-t border-border', isChanging && 'opacity-50')}>
        <BoundaryWithQueryErrorReset resetOn={[channel]}>
          <NewsList key={channel} channel={channel} />
        </BoundaryWithQueryErrorReset>
      </View>
    </View>
  );
}

const keyOf = ({ contentId }: NewsItem) => contentId;
const renderItem = ({ item }: { item: NewsItem }) => <NewsListItem {...item} />;

export function NewsList({ channel }: { channel: string }) {
  const query = useSuspenseInfiniteQuery(infiniteQueryNewsList(channel));
  return <VirtualList {...getPagingListProps(query)} data={query.data} keyExtractor={keyOf} renderItem={renderItem} />;
}
