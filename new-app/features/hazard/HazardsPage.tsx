import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { View } from 'react-native';

import { FilteredList } from '~/core/paging/FilteredList';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

import type { HiddenDangerOverviewItem } from './endpoints';
import { queryHiddenDangerOverview } from './queries';
import { FACTORY_FILTER_KEY, useHazardFilter } from './useHazardFilter';

function TypeCard({ item, factoryId }: { item: HiddenDangerOverviewItem; factoryId?: string }) {
  const { type, typeName, description, num, lastTime } = item;
  const open = () =>
    type && router.navigate({ pathname: '/hazards/[type]', params: { type, ...(factoryId && { [FACTORY_FILTER_KEY]: factoryId }) } });
  return (
    <Pressable role="link" disabled={!type} className="rounded-xl bg-card p-3 active:opacity-80" onPress={open}>
      <View className="mb-2.5 flex-row items-center gap-4 border-b border-border pb-2.5">
        <View className="min-w-0 flex-1 gap-1">
          <Text className="text-lg font-bold">{typeName}</Text>
          <Text className="text-sm text-muted-foreground">{description}</Text>
        </View>
        <Text className="text-xl font-bold text-destructive">{`${num ?? '-'}条`}</Text>
      </View>
      <Text className="text-xs text-muted-foreground">{lastTime}</Text>
    </Pressable>
  );
}

/** The types of hidden danger. Here the server narrows to an enterprise, since it does the counting. */
export function HazardsPage() {
  const { factoryId, filter } = useHazardFilter();
  const query = useQuery(queryHiddenDangerOverview({ factoryId }));
  return (
    <FilteredList
      filter={filter}
      query={query}
      keyOf={({ type }, at) => type ?? `hazard-${at}`}
      renderCard={item => <TypeCard item={item} factoryId={factoryId} />}
    />
  );
}
