/*
 * Shows the electricity analysis of one account, point or bay for one month: figures, load curve,
 * time-of-use ring and price history. The requests run in two steps, because the chart request
 * carries the uuid of the price model picked from the first reply. The same model then goes with
 * the load curve into the structure chart.
 */
import { useSuspenseQueries, useSuspenseQuery } from '@tanstack/react-query';
import { useMemo } from 'react';

import { queryOf } from '~/core/api/call';

import { ChartCard, HistoryHeading } from '../ChartCard';
import type { FeeAnalysis, FeeContentProps, FeeSelection } from '../FeeAnalysis';
import { FeeChart } from '../FeeChart';
import { FeeScreen } from '../FeeScreen';
import { formatWithThousandSeparator, formatYuan } from '../formatWithThousandSeparator';
import { baysOf, monthText } from '../selection';
import { SummaryCard, verdictKpi, type Kpi } from '../SummaryCard';
import {
  getElectricityConsumptionChart,
  getElectricityConsumptionCustomerList,
  getPriceModelChartData,
  getReasonableAndAverageFeeChartData,
  type ElectricityConsumptionChartData,
  type ElectricityConsumptionParams,
} from './endpoints';
import { electricityStructureOption, historyAvgPriceOption, timeOfUseRatioOption } from './options';
import { pickActivePriceModel } from './pickActivePriceModel';

/**
 * Serves the tree and the request alike, so the bay that stands in for a split point is one the
 * tree offers.
 */
const splitBy = 'diffConsumptionTypeNum';

/**
 * An account without a point sends empty texts for point and bay, and both ends of the period are
 * the same month.
 */
const paramsOf = ({ org, customer, point, bay }: FeeSelection, month: Date): ElectricityConsumptionParams => ({
  orgNo: org.orgNo,
  customerPrimaryId: customer.id,
  pointPrimaryId: point?.id ?? '',
  // A split point has no figures of its own.
  assetPrimaryId: (bay ?? baysOf(point, splitBy)[0])?.id ?? '',
  startAt: monthText(month),
  endAt: monthText(month),
});

/**
 * An unknown isTimeToUse gives no verdict. Otherwise report and habit must agree: "分时不合理" with
 * false is reasonable, since the customer rightly stays off such prices. A missing report counts
 * as not "分时合理".
 */
function kpisOf({ summary, isTimeToUse }: ElectricityConsumptionChartData): Kpi[] {
  // The report says whether paying by the time of day would be wise; the verdict, whether the customer acts on that.
  const isReasonable = isTimeToUse === null ? undefined : (summary?.l2_statsReport === '分时合理') === isTimeToUse;
  // Null shows a bare "--", whereas an empty text passes the check and shows "¥ --".
  const price = summary?.l2_avgElePrice;
  return [
    verdictKpi('分时合理性', isReasonable),
    { label: '累计用电(kWh)', value: formatWithThousandSeparator(summary?.l1_totalPower), tone: 'good' },
    { label: '平均电价', value: price == null ? '--' : formatYuan(price), tone: 'good' },
  ];
}

function ElectricityConsumptionContent({ selection, month, onMonthChange }: FeeContentProps) {
  const params = paramsOf(selection, month);
  const priceModel = pickActivePriceModel(useSuspenseQuery(queryOf(getPriceModelChartData, params)).data, month);
  // Neither of these needs the other, so they load side by side.
  const [{ data: chart }, { data: history }] = useSuspenseQueries({
    queries: [
      queryOf(getElectricityConsumptionChart, { ...params, uuid: priceModel?.uuid }),
      queryOf(getReasonableAndAverageFeeChartData, params),
    ],
  });
  const curve = chart.power_structure;
  // Keeps the same object while curve and model are the same, so a mere re-render doesn't hand the
  // chart new data.
  const structure = useMemo(() => ({ curve, priceModel }), [curve, priceModel]);
  return (
    <>
      <SummaryCard
        month={month}
        onMonthChange={onMonthChange}
        kpis={kpisOf(chart)}
        caption="尖峰平谷时段比例："
        remark={chart.summary?.l2_epowerCircle}
      />
      <ChartCard title="用电结构曲线">
        <FeeChart data={structure} draw={electricityStructureOption} height={208} />
      </ChartCard>
      <ChartCard title="分时电价占比">
        <FeeChart data={chart.epower_circle} draw={timeOfUseRatioOption} height={160} />
      </ChartCard>
      <HistoryHeading />
      <ChartCard title="平均电价">
        <FeeChart data={history.epower_stats} draw={historyAvgPriceOption} height={176} />
      </ChartCard>
    </>
  );
}

/**
 * With 'analyse', buildOrgNode leaves accounts enabled in the tree.
 */
const analysis: FeeAnalysis = {
  customerList: getElectricityConsumptionCustomerList,
  houseField: 'id',
  splitBy,
  accountWithoutPoint: 'analyse',
  emptyTitle: '暂无可用数据',
  Content: ElectricityConsumptionContent,
};

export const ElectricityConsumptionPage = () => <FeeScreen analysis={analysis} />;
