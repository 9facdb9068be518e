import { useMemo, type ReactNode } from 'react';
import { View } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import type { ChartOption } from '~/core/chart/useChart';
import { Empty } from '~/core/kit/Empty';
import type { CalendarKind } from '~/core/period/period';
import { useRefreshedRequest } from '~/core/query/useRefreshedRequest';
import type { RequestHandle, Source } from '~/core/query/useRequest';

import { consumptionOption, generationOption, loadOption, planOption } from './chartOptions';
import { getConsumptionList, getPowerData, getPowerPlanData, getStationLoadOfDay, type PeriodQuery } from './endpoints';

interface ChartPlaceProps {
  request: RequestHandle<unknown>;
  option?: ChartOption;
  /** Drawn over the chart. */
  children?: ReactNode;
}

/** As high with its chart as without, so that the page stays where it is. */
export const ChartPlace = ({ request: { error, isValidating, mutate }, option, children }: ChartPlaceProps) => (
  <View className="-mx-3 h-50">
    {option ? (
      <ECharts option={option} className="flex-1">
        {children}
      </ECharts>
    ) : (
      <Empty loading={isValidating} error={error} onRetry={mutate} />
    )}
  </View>
);

const chartOf = <Args, Reply>(
  row: Source<Args, Reply>,
  argsOf: (query: PeriodQuery) => Args,
  draw: (reply: Reply, type: CalendarKind) => ChartOption,
) =>
  function PeriodChart(query: PeriodQuery) {
    const request = useRefreshedRequest(row, argsOf(query));
    const option = useMemo(() => (request.data ? draw(request.data, query.type) : undefined), [request.data, query.type]);
    return <ChartPlace request={request} option={option} />;
  };

const whole = (query: PeriodQuery) => query;

export const PowerChart = chartOf(getPowerData, whole, generationOption);
export const StationLoadChartOfDay = chartOf(getStationLoadOfDay, ({ id, time }) => ({ id, time }), loadOption);
export const XNChart = chartOf(getConsumptionList, whole, consumptionOption);
export const PlanChart = chartOf(getPowerPlanData, whole, planOption);
