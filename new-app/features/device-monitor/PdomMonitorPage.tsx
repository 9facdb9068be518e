import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { memo, useDeferredValue, useMemo, useState } from 'react';
import { View } from 'react-native';

import { VirtualList } from '~/core/list/VirtualList';
import { Fallback, FallbackDescription } from '~/core/ui/Fallback';
import { MonitorIcon, SearchIcon } from '~/core/ui/icons';
import { Input } from '~/core/ui/Input';
import { Pressable } from '~/core/ui/Pressable';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Text } from '~/core/ui/Text';

import { flattenTree, monitorParamsOf, namesOf, type DeviceSearchEntry } from './deviceEntries';
import { MonitorDeviceTree } from './MonitorDeviceTree';
import { queryDeviceTree } from './queries';

const NOTHING_SELECTED: string[] = [];

const open = (entry: DeviceSearchEntry) => router.navigate({ pathname: '/pdom/device-monitor', params: monitorParamsOf(entry) });

function SearchResultItem({ entry, search }: { entry: DeviceSearchEntry; search: string }) {
  const { name } = entry.node;
  const start = name.toLowerCase().indexOf(search);
  const end = start + search.length;
  return (
    <Pressable
      role="link"
      className="flex-row items-center gap-3 border-b border-border px-3 py-2.5 active:bg-accent"
      onPress={() => open(entry)}
    >
      <SvgIcon as={MonitorIcon} className="size-5 text-primary" />
      <View className="min-w-0 flex-1 gap-0.5">
        <Text numberOfLines={1}>
          {name.slice(0, start)}
          <Text className="text-std-red">{name.slice(start, end)}</Text>
          {name.slice(end)}
        </Text>
        <Text numberOfLines={1} className="text-xs text-muted-foreground">
          {namesOf(entry).join(' / ')}
        </Text>
      </View>
    </Pressable>
  );
}

const NoMatch = () => (
  <Fallback>
    <FallbackDescription>暂无匹配设备</FallbackDescription>
  </Fallback>
);

/** The tree, or what a search in lower case finds in it. A tree that has not loaded tells so itself. */
const Devices = memo(function Devices({ search }: { search: string }) {
  const { data: roots } = useQuery(queryDeviceTree('default'));
  const entries = useMemo(() => roots && flattenTree(roots), [roots]);
  const found = useMemo(
    () => (search ? entries?.filter(({ node }) => node.name.toLowerCase().includes(search)) : undefined),
    [entries, search],
  );
  return (
    <>
      {/* Hidden, not removed: it keeps what is open, and is not asked for again after each search. */}
      <View className={found ? 'hidden' : 'flex-1'}>
        <MonitorDeviceTree selectedIds={NOTHING_SELECTED} onNodeSelect={open} />
      </View>
      {found && (
        <VirtualList
          key={search}
          data={found}
          drawDistance={40}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode="on-drag"
          renderItem={({ item }) => <SearchResultItem entry={item} search={search} />}
          ListEmptyComponent={NoMatch}
        />
      )}
    </>
  );
});

/** Finds the device whose values are to be watched. */
export function PdomMonitorPage() {
  const [text, setText] = useState('');
  const search = useDeferredValue(text.trim().toLowerCase());
  return (
    <View className="flex-1 bg-background">
      <View className="m-3 flex-row items-center gap-2 rounded-full bg-muted px-3">
        <SvgIcon as={SearchIcon} className="size-4 text-label" />
        <View className="flex-1">
          <Input
            styleless
            className="h-10 text-base text-foreground"
            placeholder="搜索设备"
            returnKeyType="search"
            clearButtonMode="always"
            value={text}
            onChangeText={setText}
          />
        </View>
      </View>
      <Devices search={search} />
    </View>
  );
}
