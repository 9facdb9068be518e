import { useQuery } from '@tanstack/react-query';
import { range } from 'es-toolkit';
import { useMemo, useState } from 'react';
import { View } from 'react-native';

import { AppECharts } from '~/core/chart/AppECharts';
import { MicroApiError } from '~/core/errors/errors';
import { cn } from '~/core/ui/cn';
import { Fallback, FallbackDescription, FallbackResponse } from '~/core/ui/Fallback';
import { Pressable } from '~/core/ui/Pressable';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { Text } from '~/core/ui/Text';

import { effectOption } from './effectOption';
import { queryCleanTaskEffect } from './queries';
import type { CleanTaskEffect } from './record';

/** The cleaning has no end date, or is too recent: trying again would not help. */
const NO_EFFECT_YET = 50082;

const measures = [
  { label: '发电量', field: 'ele', unit: 'kWh' },
  { label: '效率', field: 'efficiency', unit: '%' },
] as const;

const TableRow = ({ cells, isHead }: { cells: string[]; isHead?: boolean }) => (
  <View className={cn('flex-row border-b border-border py-1.5', isHead && 'bg-muted')}>
    {cells.map((cell, column) => (
      <Text key={column} className={cn('flex-1 text-center text-sm', isHead ? 'text-muted-foreground' : column === 2 && 'text-primary')}>
        {cell}
      </Text>
    ))}
  </View>
);

function EffectTable({ thePastSevenDays: before, theNextSevenDays: after }: CleanTaskEffect) {
  const [chosen, choose] = useState<(typeof measures)[number]>(measures[0]);
  const { field, unit } = chosen;
  return (
    <View>
      <View role="tablist" className="mb-2 flex-row">
        {measures.map(measure => (
          <Pressable
            key={measure.field}
            role="tab"
            aria-selected={measure === chosen}
            className="flex-1 items-center gap-1 py-1"
            onPress={() => choose(measure)}
          >
            <Text className={cn(measure === chosen && 'text-primary')}>{measure.label}</Text>
            <View className={cn('h-0.5 w-6 rounded-full', measure === chosen && 'bg-primary')} />
          </Pressable>
        ))}
      </View>
      <TableRow isHead cells={['时间', `清洗前(${unit})`, `清洗后(${unit})`]} />
      {range(7).map(day => (
        <TableRow key={day} cells={[`${day + 1}天`, before[day]?.[field] || '-', after[day]?.[field] || '-']} />
      ))}
    </View>
  );
}

/** A station's output in the week before a cleaning, and in the week after it. */
export function EffectView({ id }: { id: string }) {
  const { data, error, isPending, refetch } = useQuery(queryCleanTaskEffect(id));
  const option = useMemo(() => data && effectOption(data), [data]);
  if (!data) {
    return (
      <Fallback className="min-h-64">
        {error instanceof MicroApiError && error.code === NO_EFFECT_YET ? (
          <FallbackDescription>{error.message}</FallbackDescription>
        ) : (
          <FallbackResponse isPending={isPending} error={error} onRetry={refetch} />
        )}
      </Fallback>
    );
  }
  return (
    <View className="gap-3 px-4 pb-4">
      <EffectTable {...data} />
      <SectionTitle size="sm">趋势</SectionTitle>
      <View className="h-60">
        <AppECharts option={option} />
      </View>
    </View>
  );
}
