import { useMemo } from 'react';
import { View } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import type { ChartOption } from '~/core/chart/useChart';
import { Text } from '~/core/ui/Text';

interface FeeChartProps<Data> {
  data: Data;
  /** A constant function. It gives nothing when there is nothing to draw. */
  draw: (data: Data) => ChartOption | undefined;
  height: number;
}

export function FeeChart<Data>({ data, draw, height }: FeeChartProps<Data>) {
  const option = useMemo(() => draw(data), [draw, data]);
  if (option) return <ECharts option={option} theme="auto" style={{ height }} />;
  return (
    <View className="items-center justify-center" style={{ height }}>
      <Text className="text-sm text-muted-foreground">暂无数据</Text>
    </View>
  );
}
