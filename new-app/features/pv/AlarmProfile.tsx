import { skipToken } from '@tanstack/react-query';
import { sumBy } from 'es-toolkit';
import { router } from 'expo-router';
import { useMemo } from 'react';
import { View } from 'react-native';

import { OrgAgentAppCodes } from '~/core/people/queries';
import { useRefreshedRequest } from '~/core/query/useRefreshedRequest';
import { nonNullableObject } from '~/core/tools/nonNullableObject';
import { Text } from '~/core/ui/Text';

import { ChartPlace } from './DashboardChart';
import { ContentContainer, ContentItem, TitleHead } from './dashboardPieces';
import { getAlarmProfile, type AlarmLevelCounts, type SimpleEpowerSystem } from './endpoints';

const levels = [
  { name: '严重', level: 3, color: '#DE3202' },
  { name: '普通', level: 2, color: '#FA8C16' },
  { name: '轻微', level: 1, color: '#FADC19' },
] as const;

const donutOption = (counts: AlarmLevelCounts) => ({
  series: [
    {
      type: 'pie',
      radius: ['65%', '85%'],
      silent: true,
      label: { show: false },
      itemStyle: { borderColor: '#FFFFFF', borderWidth: 1 },
      emptyCircleStyle: { color: '#F0F2F4' },
      data: levels.filter(({ name }) => counts[name]).map(({ name, color }) => ({ name, value: counts[name], itemStyle: { color } })),
    },
  ],
});

/** The current alarms of a station, or without one of all. */
export function AlarmProfile({ station }: { station?: SimpleEpowerSystem }) {
  const orgNo = station?.subburo || undefined;
  // Asked without its organisation, the alarms of all stations would pass for this one's.
  const isUnknown = station && !orgNo;
  const request = useRefreshedRequest(getAlarmProfile, isUnknown ? skipToken : { orgNo });
  const counts = request.data;
  const option = useMemo(() => counts && donutOption(counts), [counts]);
  const open = (level: number) =>
    router.push({ pathname: '/alarm', params: nonNullableObject({ orgNo, appCode: OrgAgentAppCodes.PV, level }) });
  return (
    <View className="-mt-6">
      <TitleHead title="当前告警数" />
      <ChartPlace request={request} option={option}>
        <View pointerEvents="none" className="absolute inset-0 items-center justify-center">
          <Text className="text-3xl font-bold text-black/85">{sumBy(levels, ({ name }) => counts?.[name] ?? 0)}</Text>
          <Text className="text-xs text-black/45">告警总数(个)</Text>
        </View>
      </ChartPlace>
      <ContentContainer>
        {levels.map(({ name, level, color }) => (
          <ContentItem
            key={name}
            variant="op"
            name={name}
            value={counts?.[name]}
            unit="(个)"
            unitPosition="down"
            tag={color}
            onPress={isUnknown ? undefined : () => open(level)}
          />
        ))}
      </ContentContainer>
    </View>
  );
}
