import { Stack } from 'expo-router';
import { useState } from 'react';
import { Image, Text, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { StateView } from '~/core/kit/StateView';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { Tag } from '~/core/kit/Tag';
import { useNavigation } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { useRequest } from '~/core/query/useRequest';

import { TagBar } from '../parts/TagBar';
import { RemovableRecords } from './ComRecordListItem';
import { getMyRecords } from './endpoints';
import searchIcon from './img/ic_com_record.png';
import messageIcon from './img/ic_message.png';

const categories = [
  { label: '新增', color: '#52CC7A', count: 'recordCountXz', list: 'companyRecordXzList' },
  { label: '备案中', color: '#EA6767', count: 'recordCountBaz', list: 'companyRecordBazList' },
  { label: '已签约', color: '#B3B3B3', count: 'recordCountGd', list: 'companyRecordGdList' },
  { label: '临期', color: '#EDB656', count: 'recordCountLq', list: 'companyRecordLqList' },
  { label: '逾期', color: '#EA6767', count: 'recordCountYq', list: 'companyRecordYqList' },
] as const;

const links = [
  { label: '备案查询', icon: searchIcon, route: 'ComRecordSearch' },
  { label: '消息', icon: messageIcon, route: 'ComRecordNoticeList' },
];

function HeaderLinks() {
  const { navigate } = useNavigation();
  return (
    <View style={styles.links}>
      {links.map(({ label, icon, route }) => (
        <Button key={route} type="clear" size="small" aria-label={label} onPress={() => navigate(route)}>
          <Image source={icon} />
        </Button>
      ))}
    </View>
  );
}

const header = { title: '我的备案', headerRight: () => <HeaderLinks /> };

/** The user's own records, by how they stand. */
export function ComRecordPreview() {
  const { data, error, isValidating, mutate } = useRequest(getMyRecords, {});
  const reload = () => void mutate();
  useReloadOnReturn(reload);
  const [chosen, setChosen] = useState<(typeof categories)[number]>();
  return (
    <StateView load={{ data, error, isFetching: isValidating, refetch: mutate }}>
      {mine => (
        <>
          <Stack.Screen options={header} />
          <TagBar>
            {categories.map(category => (
              <Tag.CheckableTag
                key={category.label}
                checked={category === chosen}
                onCheckedChange={on => setChosen(on ? category : undefined)}
              >
                {category.label}{' '}
                <Text style={[styles.count, category !== chosen && { color: category.color }]}>{mine[category.count] ?? 0}</Text> 家
              </Tag.CheckableTag>
            ))}
          </TagBar>
          <RemovableRecords
            key={chosen?.label}
            onItemRemoved={reload}
            list={{
              data: mine[chosen?.list ?? 'companyRecordList'],
              refreshControl: <CustomRefreshControl loading={isValidating} onRefresh={reload} />,
              ListEmptyComponent: <Empty text="没有备案记录" />,
            }}
          />
        </>
      )}
    </StateView>
  );
}

const styles = StyleSheet.create({ links: { flexDirection: 'row' }, count: { fontSize: 16, fontWeight: 'bold' } });
