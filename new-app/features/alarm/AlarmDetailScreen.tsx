import { useQuery } from '@tanstack/react-query';
import dayjs from 'dayjs';
import { router, useLocalSearchParams } from 'expo-router';
import { View } from 'react-native';

import { ScrollView } from '~/core/chart/ScrollView';
import { cn } from '~/core/ui/cn';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { Pressable } from '~/core/ui/Pressable';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { Text } from '~/core/ui/Text';
import { MeasureDataChart } from '~/new-app/features/device-monitor/MeasureDataChart';

import { formatAlarmTime, type Alarm } from './alarmRecord';
import { badgeOf } from './levels';
import { queryAlarm } from './queries';

const factsOf = (alarm: Alarm): [label: string, value: string, color?: string][] => [
  ['告警名称', [alarm.devName, alarm.measureName].filter(Boolean).join(' ')],
  ['用电单位', alarm.orgName],
  ['报警设备', alarm.devName],
  ['报警描述', alarm.eventDesc],
  ['告警值', alarm.alarmValue],
  ['告警级别', alarm.eventLevelName, badgeOf(alarm).color],
  ['信号名称', alarm.measureName],
  ['是否复归', alarm.isReturn ? '是' : '否'],
  ['告警时间', formatAlarmTime(alarm)],
];

const Facts = ({ alarm }: { alarm: Alarm }) => (
  <View className="rounded-xl bg-card px-3">
    {factsOf(alarm).map(([label, value, color], at) => (
      <View key={label} className={cn('flex-row gap-4 border-border py-2.5', at > 0 && 'border-t')}>
        <Text className="text-sm text-muted-foreground">{label}</Text>
        <Text className="min-w-0 flex-1 text-right text-sm" style={color ? { color } : undefined}>
          {value}
        </Text>
      </View>
    ))}
  </View>
);

export function AlarmDetailScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const { data: alarm } = useQuery(queryAlarm(id));
  if (!alarm) {
    return (
      <Fallback>
        <FallbackResponse title="无法找到该告警" description="请从实时告警列表进入" />
      </Fallback>
    );
  }
  const { devId: deviceId, devName: path, measureTag } = alarm;
  const day = dayjs(alarm.alarmTime);
  return (
    <ScrollView className="flex-1 bg-muted">
      <View className="gap-3 p-3 pb-8">
        <SectionTitle size="sm">基本信息</SectionTitle>
        <Facts alarm={alarm} />
        <View className="flex-row items-center justify-between">
          <SectionTitle size="sm">告警曲线</SectionTitle>
          <Pressable
            role="link"
            hitSlop={12}
            className="active:opacity-50"
            onPress={() => router.push({ pathname: '/pdom/device-monitor', params: { deviceId, path, measureTag } })}
          >
            <Text className="text-sm text-primary">实时监控</Text>
          </Pressable>
        </View>
        <View className="gap-3 rounded-xl bg-card p-3">
          <Text className="text-sm font-medium">{alarm.measureName}</Text>
          <MeasureDataChart
            deviceId={deviceId}
            measureTag={measureTag}
            startDate={day.startOf('day').toDate()}
            endDate={day.endOf('day').toDate()}
          />
        </View>
      </View>
    </ScrollView>
  );
}
