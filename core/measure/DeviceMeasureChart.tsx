import dayjs from 'dayjs';
import { useMemo } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { AppECharts } from '~/core/chart/AppECharts';
import { accent } from '~/core/kit/colors';
import { Empty } from '~/core/kit/Empty';
import { useRequest } from '~/core/query/useRequest';
import type { Id } from '~/core/store/resource/archive';

import { getMeasureData, type HistoryPoint } from './endpoints';
import { formatMeasureValue } from './measureItem';

/** A power factor above 1 is a meter's rounding. */
const capped = ([time, value]: HistoryPoint): HistoryPoint => [time, Number(value) > 1 ? 1 : value];

export const curveOption = (tag: string, points: readonly HistoryPoint[]) => ({
  grid: { left: 50, right: 15, top: 10, bottom: 40 },
  tooltip: { trigger: 'axis', valueFormatter: (value: HistoryPoint[1]) => formatMeasureValue(value) ?? '--' },
  xAxis: {
    type: 'time',
    splitNumber: 4,
    axisLabel: { formatter: '{HH}:{mm}' },
    axisPointer: {
      snap: true,
      label: {
        show: true,
        backgroundColor: accent,
        fontSize: 10,
        formatter: ({ value }: { value: number }) => dayjs(value).format('HH:mm'),
      },
      handle: { show: true, color: accent, size: 18, margin: 30 },
    },
  },
  yAxis: { type: 'value', scale: true },
  series: [
    {
      type: 'line',
      data: tag.startsWith('GEN_PF') ? points.map(capped) : points,
      color: accent,
      smooth: true,
      showSymbol: false,
      sampling: 'average',
    },
  ],
});

interface DeviceMeasureChartProps {
  devId: Id;
  measureKey: string;
  /** In milliseconds, as the next. */
  startTime: number;
  endTime: number;
  style?: StyleProp<ViewStyle>;
}

/** One tag's curve between two times. */
export function DeviceMeasureChart({ devId, measureKey: tag, startTime: start, endTime: end, style }: DeviceMeasureChartProps) {
  const { data, error, isValidating, mutate } = useRequest(getMeasureData, { devId, tag, start, end });
  const option = useMemo(() => curveOption(tag, data ?? []), [tag, data]);
  return (
    <AppECharts option={option} loading={isValidating} style={style}>
      {!isValidating && (!!error || !data?.length) && <Empty overlay text="没有数据" error={error} onRetry={error ? mutate : undefined} />}
    </AppECharts>
  );
}
