import { Stack } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';

import { UserAccessibleError } from '~/core/errors/userAccessible';
import type { FilterSection, FilterValue } from '~/core/ui/filter/filter';
import { FilterPanelSheet } from '~/core/ui/filter/FilterPanelSheet';
import { FilterSelectedItems } from '~/core/ui/filter/FilterSelectedItems';
import { HeaderButton } from '~/core/ui/HeaderButton';
import { Text } from '~/core/ui/Text';

const named = (...names: string[]) => names.map((name, at) => ({ id: String(at + 1), name }));

const sections: FilterSection[] = [
  {
    key: 'org',
    title: '用电企业',
    searchable: true,
    data: Array.from({ length: 200 }, (_, at) => ({
      id: `e${at}`,
      name: `${['华东精密机械', '新能源科技', '第二人民医院', '国际会展中心有限责任'][at % 4]}${at + 1}`,
    })),
  },
  {
    key: 'module',
    title: '业务模块',
    searchable: true,
    mode: 'multi',
    data: named('配电运维', '光伏运维', '用能监测', '电气火灾', '安全生产'),
  },
  { key: 'level', title: '告警等级', mode: 'multi', data: named('严重', '普通', '轻微') },
  { key: 'state', title: '确认状态', data: named('已确认', '未确认') },
];
const few = sections.slice(2);
const failed = { isPending: false, error: new UserAccessibleError('服务器开小差了'), refetch: () => {} };
const missing = [{ key: 'org', title: '用电企业', searchable: true, data: [], query: failed }, ...few];

export default function Filter() {
  const [open, setOpen] = useState<FilterSection[]>();
  const [value, setValue] = useState<FilterValue>({ level: ['1', '2'], state: '2' });
  return (
    <View className="flex-1 gap-3 bg-muted p-3">
      <Stack.Screen
        options={{
          headerRight: () => (
            <View className="flex-row rounded-md bg-primary">
              <HeaderButton onPress={() => setOpen(few)}>少量</HeaderButton>
              <HeaderButton onPress={() => setOpen(sections)}>筛选</HeaderButton>
              <HeaderButton onPress={() => setOpen([])}>无</HeaderButton>
              <HeaderButton onPress={() => setOpen(missing)}>失败</HeaderButton>
            </View>
          ),
        }}
      />
      <FilterSelectedItems value={value} sections={sections} onClear={(_section, _id, rest) => setValue(rest)} />
      <Text className="text-sm text-muted-foreground">{JSON.stringify(value)}</Text>
      <FilterPanelSheet
        open={open !== undefined}
        onOpenChange={shown => !shown && setOpen(undefined)}
        sections={open ?? []}
        value={value}
        onConfirm={setValue}
        onReset={() => setValue({})}
      />
    </View>
  );
}
