import { useQuery } from '@tanstack/react-query';
import { mapValues } from 'es-toolkit';
import { router } from 'expo-router';
import { memo, useCallback } from 'react';
import { View } from 'react-native';

import { handOver, normalizeParams, useNavigationParam } from '~/core/navigation/navigation';
import { FilteredList } from '~/core/paging/FilteredList';
import { Button } from '~/core/ui/Button';
import { Text } from '~/core/ui/Text';

import type { HiddenDangerRuleGroup } from './endpoints';
import { queryHiddenDangerList } from './queries';
import { FACTORY_FILTER_KEY, useHazardFilter } from './useHazardFilter';

const flattenHazardData = (groups: HiddenDangerRuleGroup[]) =>
  groups.flatMap(({ yhList, ...factory }) => yhList?.map(item => ({ ...item, ...factory })) ?? []);

type HazardRow = ReturnType<typeof flattenHazardData>[number];

const NO_PARAMS = { factoryId: '', type: '', ruleName: '', devId: '', devName: '', description: '', suggestion: '' };

const openDetail = (row: HazardRow) =>
  router.navigate({
    pathname: '/hazards/detail',
    params: normalizeParams(handOver(mapValues(NO_PARAMS, (none, name) => row[name] ?? none))),
  });

const HazardCard = memo(function HazardCard({ row }: { row: HazardRow }) {
  return (
    <View className="rounded-xl bg-card p-3">
      <View className="mb-2.5 gap-1 border-b border-border pb-2.5">
        <Text className="text-lg font-semibold">{row.devName}</Text>
        <Text className="text-sm text-muted-foreground">隐患规则：{row.ruleName}</Text>
        <Text className="text-sm text-muted-foreground">所属企业：{row.factoryName}</Text>
      </View>
      <View className="flex-row items-center justify-between">
        <Text className="text-sm">
          近一个月触发<Text className="font-semibold text-destructive">{row.num ?? '-'}</Text>次
        </Text>
        <Button
          variant="outline"
          size="sm"
          className="h-8 rounded-full border-primary px-5"
          textClassName="text-primary"
          hitSlop={8}
          onPress={() => openDetail(row)}
        >
          处理
        </Button>
      </View>
    </View>
  );
});

/** The hidden dangers of one type. */
export function HazardTypePage() {
  const type = useNavigationParam('type') ?? '';
  const { factoryId, filter } = useHazardFilter(useNavigationParam(FACTORY_FILTER_KEY));
  const select = useCallback(
    (groups: HiddenDangerRuleGroup[]) => flattenHazardData(groups.filter(group => !factoryId || group.factoryId === factoryId)),
    [factoryId],
  );
  const query = useQuery({ ...queryHiddenDangerList({ type }), select });
  return <FilteredList filter={filter} query={query} keyOf={(_, at) => `hazard-${at}`} renderCard={row => <HazardCard row={row} />} />;
}
