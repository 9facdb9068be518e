import type { ReactNode } from 'react';

import { ECharts } from '~/core/chart/ECharts';
import { barOption, lineOption, stackedOption } from '~/core/chart/plotOption';
import { ScrollView } from '~/core/chart/ScrollView';
import type { ChartOption } from '~/core/chart/useChart';
import { Card } from '~/core/ui/Card';
import { SectionTitle } from '~/core/ui/SectionTitle';

const hours = Array.from({ length: 24 }, (_, hour) => `${String(hour).padStart(2, '0')}:00`);
const days = Array.from({ length: 30 }, (_, day) => `${day + 1}日`);
const wave = (count: number, top: number, shift = 0) =>
  Array.from({ length: count }, (_, at) => Math.round(top * (0.55 + 0.35 * Math.sin((at + shift) / 3.5) + 0.1 * Math.sin(at * 7))));

const plots: [string, ChartOption][] = [
  ['今日负荷', lineOption({ categories: hours, series: [{ name: '负荷', values: wave(24, 860), area: true }], measure: 'kW' })],
  [
    '负荷对比',
    lineOption({
      categories: hours,
      series: [
        { name: '今日', values: wave(24, 860) },
        { name: '昨日', values: wave(24, 820, 2), dashed: true },
        { name: '合同容量', values: 900, color: '#DE3202' },
      ],
      measure: { unit: 'kW', fitted: true },
    }),
  ],
  ['发电量', barOption({ categories: days, series: [{ name: '发电量', values: wave(30, 48000) }], measure: { unit: 'MWh', per: 1000 } })],
  [
    '分时电量与电费',
    stackedOption({
      categories: days,
      series: [
        { name: '尖', values: wave(30, 900), color: '#DE3202' },
        { name: '峰', values: wave(30, 2400, 3), color: '#FA8C16' },
        { name: '平', values: wave(30, 3100, 5), color: '#027BDE' },
        { name: '谷', values: wave(30, 1800, 1), color: '#27B6A8' },
        { name: '电费', values: wave(30, 6200), kind: 'line', color: '#9659E1', measure: 1 },
      ],
      measure: ['kWh', '元'],
    }),
  ],
  [
    '设备能耗排名',
    barOption({
      categories: ['一号注塑车间空压机组', '二号楼中央空调冷冻水循环泵', '锅炉房', '污水处理站曝气风机（备用）', '厂区照明'],
      series: [{ name: '用电量', values: [18200, 15400, 9800, 6200, 2100] }],
      measure: 'kWh',
      horizontal: true,
    }),
  ],
  [
    '长名称',
    barOption({
      categories: ['一号注塑车间空压机组', '二号楼中央空调冷冻水循环泵', '锅炉房', '污水处理站曝气风机（备用）', '厂区照明'],
      series: [{ name: '用电量', values: [18200, 15400, 9800, 6200, 2100] }],
      measure: 'kWh',
    }),
  ],
];

export const ChartCard = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card className="gap-2 p-3">
    <SectionTitle size="sm">{title}</SectionTitle>
    {children}
  </Card>
);

export default function Plots() {
  return (
    <ScrollView className="bg-muted" contentContainerClassName="gap-3 p-3">
      {plots.map(([title, option]) => (
        <ChartCard key={title} title={title}>
          <ECharts option={option} className="h-52" />
        </ChartCard>
      ))}
    </ScrollView>
  );
}
