import { useQuery } from '@tanstack/react-query';
import { View, type ViewProps } from 'react-native';

import { AppECharts } from '~/core/chart/AppECharts';
import { cn } from '~/core/ui/cn';
import { StateView } from '~/core/ui/StateView';

import type { MeasureHistory, MeasureHistoryParams, MonitorVariant } from './endpoints';
import { historyOption } from './historyOption';
import { queryDeviceMeasureHistory, queryDeviceMeasureHistoryInHighPrecision } from './queries';

const queries = { default: queryDeviceMeasureHistory, 'high-precision': queryDeviceMeasureHistoryInHighPrecision };

const optionOf = ({ data }: MeasureHistory) => historyOption(data);

export interface MeasureDataChartProps extends MeasureHistoryParams, ViewProps {
  variant?: MonitorVariant;
}

/** The curve of one measure of a device between two times. It waits, fails and tries again by itself. */
export function MeasureDataChart({
  deviceId,
  measureTag,
  startDate,
  endDate,
  variant = 'default',
  className,
  ...box
}: MeasureDataChartProps) {
  const load = useQuery({ ...queries[variant]({ deviceId, measureTag, startDate, endDate }), select: optionOf });
  return (
    <View className={cn('h-64', className)} {...box}>
      <StateView load={load}>{option => <AppECharts option={option} />}</StateView>
    </View>
  );
}
