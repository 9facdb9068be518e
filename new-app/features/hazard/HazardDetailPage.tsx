import { useQuery } from '@tanstack/react-query';
import { memo, useMemo } from 'react';
import { View } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import { FlashList } from '~/core/chart/FlashList';
import { useHandedParams } from '~/core/navigation/params';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { Text } from '~/core/ui/Text';

import type { HiddenDangerEvent, HiddenDangerKey } from './endpoints';
import { eventCurves } from './eventCurves';
import { HandlingBar } from './HandlingBar';
import { queryHiddenDangerEvents } from './queries';

type Texts = Partial<Record<'devName' | 'description' | 'suggestion', string>>;

const InfoCard = ({ devName = '未知设备', description = '暂无描述', suggestion = '暂无建议' }: Texts) => (
  <View className="m-3 gap-2 rounded-xl border border-orange-200 bg-orange-50 p-3">
    {Object.entries({ '设备名称：': devName, '隐患描述：': description, '建议方法：': suggestion }).map(([label, text]) => (
      <View key={label} className="flex-row">
        <Text className="text-sm text-orange-700">{label}</Text>
        <Text className="min-w-0 flex-1 text-sm">{text}</Text>
      </View>
    ))}
  </View>
);

const EventCard = memo(function EventCard({ event }: { event: HiddenDangerEvent }) {
  const curves = useMemo(() => eventCurves(event), [event]);
  return (
    <View className="mx-3 mb-3 gap-2 rounded-xl bg-card p-3">
      <View className="flex-row items-center gap-2">
        <View className="size-2 rounded-full bg-primary" />
        <Text className="font-medium">{event.occurrenceTime ?? '未知时间'}</Text>
      </View>
      <View className="ml-1 border-l border-border pl-3">
        <Text className="text-sm text-muted-foreground">{event.content ?? '暂无内容'}</Text>
      </View>
      {curves.map(({ heading, option }, at) => (
        <View key={at} className="mt-1">
          <Text className="text-sm font-medium">{heading}</Text>
          <ECharts option={option} className="h-48" />
        </View>
      ))}
    </View>
  );
});

function Events({ danger, texts }: { danger: HiddenDangerKey; texts: Texts }) {
  const { data: events, isPending, error, refetch } = useQuery(queryHiddenDangerEvents(danger));
  if (!events) {
    return (
      <Fallback>
        <FallbackResponse isPending={isPending} error={error} onRetry={() => void refetch()} />
      </Fallback>
    );
  }
  return (
    <View className="flex-1 bg-muted">
      <FlashList
        data={events}
        keyExtractor={({ uuid }) => uuid}
        renderItem={({ item }) => <EventCard event={item} />}
        ListHeaderComponent={<InfoCard {...texts} />}
      />
      <HandlingBar danger={danger} />
    </View>
  );
}

/** Each time that one rule has fired on one device. An address opens none: it could give any device any name. */
export function HazardDetailPage() {
  const { factoryId, type, ruleName, devId, ...texts } =
    useHandedParams<HiddenDangerKey & Texts>() ?? ({} as Partial<HiddenDangerKey & Texts>);
  if (factoryId && type && ruleName && devId)
    return <Events danger={{ factoryId, type, ruleName, devId, isExpire: false }} texts={texts} />;
  return (
    <Fallback>
      <FallbackResponse title="参数错误" description="无法加载隐患详情，请从列表页面重新进入" />
    </Fallback>
  );
}
