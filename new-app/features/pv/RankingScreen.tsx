import { useState } from 'react';
import { Image, ScrollView, View } from 'react-native';

import { AnalysisCover } from '~/core/analysis/AnalysisView';
import { useSceneChange } from '~/core/device/secondTap';
import { Empty } from '~/core/kit/Empty';
import { useNavigationParam } from '~/core/navigation/navigation';
import { useRequest } from '~/core/query/useRequest';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

import { PeriodSwitch, usePeriodQuery } from './PeriodSwitch';
import { rankings, type Ranking } from './rankings';
import { SortTable } from './SortTable';

const iconSize = { width: 14, height: 14 };
const fill = { flex: 1 };

function RankingScreen({ row, title, unit }: Ranking) {
  const order = useNavigationParam('order');
  const [descend, setDescend] = useState(order !== undefined && order !== 'up');
  useSceneChange(descend);
  const [period, query] = usePeriodQuery();
  const { data, error, isValidating, mutate } = useRequest(row, query);

  // The former period's rows stay until the next are there, but dimmed.
  const [rows, setRows] = useState(data);
  if (data && data !== rows) setRows(data);
  const isFormer = Boolean(rows && !data);

  return (
    <View className="flex-1 bg-white px-3 pt-3">
      <PeriodSwitch period={period} />
      <Pressable onPress={() => setDescend(!descend)} className="h-9 flex-row items-center gap-1 self-end px-3">
        <Image source={require('~/new-app/img/sortIcon.png')} style={iconSize} />
        <Text className="text-sm text-black/65">{descend ? '倒序' : '正序'}</Text>
      </Pressable>
      <AnalysisCover analysis={{ loading: isFormer && isValidating, failed: isFormer && !isValidating, retry: mutate }} style={fill}>
        <ScrollView>
          <SortTable
            data={descend && rows ? [...rows].reverse() : rows}
            descend={descend}
            placeName="序号"
            valueName={title}
            valueUnit={unit}
          />
          {!rows && <Empty loading={isValidating} error={error} />}
        </ScrollView>
      </AnalysisCover>
    </View>
  );
}

export const EquivalentUtilizationHour = () => <RankingScreen {...rankings[0]} />;
export const SystemEfficiency = () => <RankingScreen {...rankings[1]} />;
