/*
 * Renders a page of cards that feed the chart components missing, empty, zero or single values,
 * plus one chart that can be switched in and out of loading and one whose load counts as failed
 * until it is retried. The options in charts are built once when the module loads and become one
 * card per entry. The two interactive cards build their line options while rendering, from the
 * same gaps data, and each follows its own boolean state.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { AppECharts } from '~/core/chart/AppECharts';
import { ECharts } from '~/core/chart/ECharts';
import { flowOption } from '~/core/chart/flowOption';
import { pieOption } from '~/core/chart/pieOption';
import { barOption, lineOption } from '~/core/chart/plotOption';
import { ScrollView } from '~/core/chart/ScrollView';
import { SemiCircleGaugeChart } from '~/core/chart/SemiCircleGaugeChart';
import { treeOption } from '~/core/chart/treeOption';
import { Button } from '~/core/ui/Button';
import { Card } from '~/core/ui/Card';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { StateView } from '~/core/ui/StateView';
import { Text } from '~/core/ui/Text';

const one = { categories: ['12:15'], series: [{ name: '负荷', values: [318.5] }], measure: 'kW' };
/**
 * Values match categories by position. Three of the six carry no number: null at 2月 and 6月, an
 * empty string at 4月. The '0.72' at 5月 is numeric text, so the option builder meets numbers and
 * strings in one series.
 */
const gaps = {
  categories: ['1月', '2月', '3月', '4月', '5月', '6月'],
  series: [{ name: '均价', values: [0.61, null, 0.58, '', '0.72', null] }],
  measure: '元/kW·h',
};

/**
 * Each title is also the React key of its card, so titles must stay distinct.
 */
const charts = [
  ['没有数据', lineOption(null)],
  ['空列表', barOption({ categories: [], series: [{ name: '电量', values: [] }], measure: 'kWh' })],
  ['一个值：折线', lineOption(one)],
  ['一个值：柱', barOption(one)],
  ['缺少数值', lineOption(gaps)],
  [
    '全部为零',
    pieOption({
      slices: [
        { name: '峰', value: 0 },
        { name: '谷', value: null },
      ],
    }),
  ],
  ['一个扇区', pieOption({ slices: [{ name: '平时段', value: 100 }], measure: 'kWh' })],
  ['只有根', treeOption({ root: { name: '全厂', value: 0 }, measure: 'kWh' })],
  ['没有流向', flowOption({ nodes: [], links: [] })],
] as const;

export default function States() {
  const [loading, setLoading] = useState(true);
  // Starts as failed; refetch sets it to false, and StateView is then given gaps as data. Nothing
  // sets it back, so seeing the error again takes a remount.
  const [failed, setFailed] = useState(true);
  return (
    <ScrollView className="bg-muted" contentContainerClassName="flex-row flex-wrap gap-3 p-3">
      {charts.map(([title, option]) => (
        <Card key={title} className="min-w-40 flex-1 gap-2 p-3">
          <SectionTitle size="xs">{title}</SectionTitle>
          <ECharts option={option} className="h-32" />
        </Card>
      ))}
      <Card className="w-full gap-2 p-3">
        <SectionTitle size="xs">刷新中</SectionTitle>
        <View className="h-32">
          <AppECharts option={lineOption(gaps)} loading={loading} notMerge={false} renderer="canvas" />
        </View>
        <Button variant="outline" onPress={() => setLoading(!loading)}>
          {loading ? '加载完成' : '再次加载'}
        </Button>
      </Card>
      <Card className="w-full gap-2 p-3">
        <SectionTitle size="xs">请求失败</SectionTitle>
        <View className="h-64">
          <StateView load={failed ? { error: new Error('offline'), refetch: () => setFailed(false) } : { data: gaps }}>
            {data => <AppECharts option={lineOption(data)} />}
          </StateView>
        </View>
      </Card>
      <Card className="w-40 gap-2 p-3">
        <SectionTitle size="xs">没有比率</SectionTitle>
        <SemiCircleGaugeChart percentage={0}>
          <Text className="text-xl text-muted-foreground">-</Text>
        </SemiCircleGaugeChart>
      </Card>
    </ScrollView>
  );
}
