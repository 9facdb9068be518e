import { View } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import { flowOption } from '~/core/chart/flowOption';
import { pieOption } from '~/core/chart/pieOption';
import { ProgressRing } from '~/core/chart/ProgressRing';
import { ScrollView } from '~/core/chart/ScrollView';
import { SemiCircleGaugeChart } from '~/core/chart/SemiCircleGaugeChart';
import { treeOption, type TreeItem } from '~/core/chart/treeOption';
import { Card } from '~/core/ui/Card';
import { DefaultLightColors } from '~/core/ui/colors';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { Text } from '~/core/ui/Text';

const slices = [
  { name: '峰时段', value: 42180 },
  { name: '平时段', value: 61240 },
  { name: '谷时段', value: 28730 },
  { name: '尖时段', value: 9120 },
];
const places = [
  '一号注塑车间',
  '二号注塑车间',
  '中央空调系统',
  '空压站',
  '办公楼',
  '食堂',
  '宿舍区',
  '污水处理站',
  '厂区照明',
  '充电桩',
  '实验室',
  '锅炉房',
  '其他',
];

const factory: TreeItem = {
  name: '全厂',
  value: 12000,
  children: [
    {
      name: '生产用电',
      value: 8600,
      children: [
        { name: '一号注塑车间', value: 4100 },
        { name: '二号注塑车间', value: 3000 },
        { name: '空压站', value: 1500 },
      ],
    },
    {
      name: '办公用电',
      value: 2100,
      children: [
        { name: '办公楼', value: 1400 },
        { name: '实验室', value: 700 },
      ],
    },
    { name: '损耗', value: 1300 },
  ],
};

const flow = flowOption({
  nodes: ['市电', '光伏', '一号主变', '生产线', '中央空调', '办公楼', '余电上网'].map(name => ({ name })),
  links: [
    { source: '市电', target: '一号主变', value: 620 },
    { source: '光伏', target: '一号主变', value: 240 },
    { source: '光伏', target: '余电上网', value: 60 },
    { source: '一号主变', target: '生产线', value: 520 },
    { source: '一号主变', target: '中央空调', value: 220 },
    { source: '一号主变', target: '办公楼', value: 120 },
  ],
  measure: 'kW',
});

const charts = [
  ['用电构成', 'h-44', pieOption({ slices, measure: 'kWh' })],
  [
    '分项用电',
    'h-44',
    pieOption({ slices: places.map((name, at) => ({ name, value: 9000 / (at + 1) })), measure: 'kWh', total: '总用电' }),
  ],
  [
    '能流树',
    'h-80',
    treeOption({
      root: factory,
      measure: 'kWh',
      note: (item, parent) => (parent ? `${Math.trunc((Number(item.value) / Number(parent.value)) * 100)}%` : ''),
    }),
  ],
  ['能流图', 'h-80', flow],
] as const;

export default function Shares() {
  return (
    <ScrollView className="bg-muted" contentContainerClassName="gap-3 p-3">
      {charts.map(([title, height, option]) => (
        <Card key={title} className="gap-2 p-3">
          <SectionTitle size="sm">{title}</SectionTitle>
          <ECharts option={option} className={height} />
        </Card>
      ))}
      <Card className="gap-2 p-3">
        <SectionTitle size="sm">仪表</SectionTitle>
        <View className="flex-row gap-6 p-3">
          {(
            [
              [96, '正常率', DefaultLightColors.brand],
              [41, '在线率', DefaultLightColors.destructive],
            ] as const
          ).map(([value, name, color]) => (
            <SemiCircleGaugeChart key={name} percentage={value} color={color} className="flex-1">
              <Text className="text-xl font-semibold" style={{ color }}>
                {value}%
              </Text>
              <Text className="text-xs text-muted-foreground">{name}</Text>
            </SemiCircleGaugeChart>
          ))}
        </View>
        <View className="flex-row gap-6 p-3">
          <ProgressRing size={90} fill={0.33}>
            <Text>顺时针</Text>
          </ProgressRing>
          <ProgressRing size={90} fill="0.33" direction="counter-clockwise">
            <Text>逆时针</Text>
          </ProgressRing>
          <ProgressRing size={90} fill={undefined} />
        </View>
      </Card>
    </ScrollView>
  );
}
