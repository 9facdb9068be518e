import { useSuspenseQueries } from '@tanstack/react-query';

import { queryOf } from '~/core/api/call';

import { ChartCard, HistoryHeading } from '../ChartCard';
import type { FeeAnalysis, FeeContentProps } from '../FeeAnalysis';
import { FeeChart } from '../FeeChart';
import { FeeScreen } from '../FeeScreen';
import { formatYuan } from '../formatWithThousandSeparator';
import { billParamsOf } from '../selection';
import { SummaryCard, verdictKpi, type Kpi } from '../SummaryCard';
import { CapacityDemandChart, PerKvaeChart, TimeDistributionChart } from './charts';
import {
  getBasicElectricityCustomerList,
  getBasicElectricityFee,
  getBasicElectricityNeed,
  type BasicElectricityFeeData,
} from './endpoints';
import { DISCOUNT_THRESHOLD, historyPerKvaeOption } from './options';

const DISCOUNT_RULE = `单位容量用电量≥${DISCOUNT_THRESHOLD}kW·h时，当月需量电费按90%收取`;

/** Whether the customer chose the cheaper way to pay; unknown without an analysis. "不合理" holds "合理" too. */
function isChoiceReasonable({ analysis }: BasicElectricityFeeData) {
  if (!analysis?.months) return analysis?.total_months == null ? undefined : false;
  return analysis.months.includes('合理') && !analysis.months.includes('不合理');
}

function BasicElectricityContent({ selection, month, onMonthChange }: FeeContentProps) {
  const params = billParamsOf(selection, month);
  const [{ data: need }, { data: fee }] = useSuspenseQueries({
    queries: [queryOf(getBasicElectricityNeed, params), queryOf(getBasicElectricityFee, params)],
  });
  const isReasonable = isChoiceReasonable(fee);
  const kpis: Kpi[] = [verdictKpi('容量选择', isReasonable)];
  if (isReasonable === false) kpis.push({ label: '多缴纳（元）', value: formatYuan(fee.analysis?.total_months), tone: 'loss' });
  return (
    <>
      <SummaryCard
        month={month}
        onMonthChange={onMonthChange}
        variant={isReasonable === false ? 'danger' : 'default'}
        kpis={kpis}
        caption="最大需量发生时间段集中在："
        remark={need.analysis}
      />
      <ChartCard title="需量曲线">
        <CapacityDemandChart data={need} />
      </ChartCard>
      <ChartCard title="最大需量发生时间">
        <TimeDistributionChart data={need} />
      </ChartCard>
      <ChartCard title="需量电价折扣" subtitle={DISCOUNT_RULE}>
        <PerKvaeChart value={fee.perkvaepower?.yaxis?.[month.getMonth()]} />
      </ChartCard>
      <HistoryHeading />
      <ChartCard title="单位用量用电量" subtitle={DISCOUNT_RULE}>
        <FeeChart data={fee.perkvaepower} draw={historyPerKvaeOption} height={176} />
      </ChartCard>
    </>
  );
}

const analysis: FeeAnalysis = {
  customerList: getBasicElectricityCustomerList,
  houseField: 'customerId',
  accountWithoutPoint: 'tryNextOrg',
  emptyTitle: '暂无可用计量点',
  Content: BasicElectricityContent,
};

export const BasicElectricityPage = () => <FeeScreen analysis={analysis} />;
