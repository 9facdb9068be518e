import { useQuery } from '@tanstack/react-query';
import type { ReactElement } from 'react';
import { SectionList, View } from 'react-native';

import type { BottomSheetSectionList } from '~/core/ui/BottomSheet';
import { cn } from '~/core/ui/cn';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { Text } from '~/core/ui/Text';

import { Unloaded } from '../order/pieces';
import { queryPVPatrolTaskEntries } from './queries';
import { PVPatrolItemStatus, type CatalogueItem, type PVPatrolTaskEntryGroup } from './record';

/** The label of a status, its text's colour and its button's. */
export const itemLooks = {
  [PVPatrolItemStatus.normal]: { label: '正常', text: 'text-green-600', fill: 'bg-green-600 active:bg-green-700' },
  [PVPatrolItemStatus.error]: { label: '异常', text: 'text-destructive', fill: 'bg-destructive active:bg-destructive/85' },
};

export function ItemStatus({ status }: { status?: string | null }) {
  const look = Object.entries(itemLooks).find(([code]) => code === status)?.[1];
  return <Text className={cn('w-12 text-sm', look?.text ?? 'text-muted-foreground')}>{look?.label ?? '未巡视'}</Text>;
}

const toSections = (groups: PVPatrolTaskEntryGroup[]) => groups.map(({ code, name, children }) => ({ key: code, name, data: children }));

interface CatalogueProps {
  /** In a sheet, the sheet's own list. */
  as?: typeof BottomSheetSectionList;
  header?: ReactElement;
  renderItem: (item: CatalogueItem) => ReactElement;
}

/** All that a patrol goes through, group by group. */
export function Catalogue({ as, header, renderItem }: CatalogueProps) {
  const { data: sections, error, refetch } = useQuery({ ...queryPVPatrolTaskEntries(), select: toSections });
  if (!sections) return <Unloaded error={error} refetch={refetch} />;
  const List = as ?? SectionList;
  return (
    <List<CatalogueItem, (typeof sections)[number]>
      sections={sections}
      keyExtractor={({ code }) => code}
      stickySectionHeadersEnabled={false}
      initialNumToRender={30}
      ListHeaderComponent={header}
      renderSectionHeader={({ section }) => (
        <View className="px-4 pb-1 pt-4">
          <SectionTitle size="sm">{section.name}</SectionTitle>
        </View>
      )}
      renderItem={({ item }) => <View className="mx-4 border-b border-border py-2">{renderItem(item)}</View>}
    />
  );
}
