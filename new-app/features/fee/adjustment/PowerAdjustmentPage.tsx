import { useSuspenseQueries } from '@tanstack/react-query';
import dayjs from 'dayjs';

import { queryOf } from '~/core/api/call';
import { formatFigure } from '~/core/figure/formatFigure';

import { ChartCard, HistoryHeading } from '../ChartCard';
import type { FeeAnalysis, FeeContentProps } from '../FeeAnalysis';
import { FeeChart } from '../FeeChart';
import { FeeScreen } from '../FeeScreen';
import { formatYuan } from '../formatWithThousandSeparator';
import { billParamsOf } from '../selection';
import { SummaryCard, type Kpi } from '../SummaryCard';
import { getPowerAdjustmentCurve, getPowerAdjustmentCustomerList, getPowerAdjustmentFee, type PowerAdjustmentFee } from './endpoints';
import { historyPowerFactorOption, powerFactorCurveOption } from './options';

/** By how many percent a good power factor lowers the bill at most, for each standard as the service writes it. */
const pfstd2Percent = new Map([
  ['0.9', '0.75'],
  ['0.85', '1.1'],
  ['0.8', '1.3'],
]);

function kpisOf({ curmonth, pdfmonthly, adjustfee }: PowerAdjustmentFee, month: Date): Kpi[] {
  const factor = dayjs().isSame(month, 'month') ? curmonth?.pdf : pdfmonthly?.yaxis?.[month.getMonth()];
  const change = adjustfee?.cutAmount ?? 0;
  const amount = change ? formatYuan(Math.abs(change)) : '--';
  return [
    { label: '功率因数', value: formatFigure(factor, { decimals: 2 }), tone: 'primary' },
    change > 0 ? { label: '增加电费', value: amount, tone: 'bad' } : { label: '减少电费', value: amount, tone: 'good' },
  ];
}

function remarkOn({ curmonth, analysis }: PowerAdjustmentFee) {
  const standard = curmonth?.pfstd ?? analysis?.pfstd ?? '--';
  return `功率因数考核标准${standard}，最大减收比例${pfstd2Percent.get(standard) ?? ''}%，奖励拿满率${analysis?.fullstd ?? '--'}%`;
}

function PowerAdjustmentContent({ selection, month, onMonthChange }: FeeContentProps) {
  const params = { ...billParamsOf(selection, month), bayId: selection.bay?.id ?? '' };
  const [{ data: curve }, { data: fee }] = useSuspenseQueries({
    queries: [queryOf(getPowerAdjustmentCurve, params), queryOf(getPowerAdjustmentFee, params)],
  });
  return (
    <>
      <SummaryCard month={month} onMonthChange={onMonthChange} kpis={kpisOf(fee, month)} remark={remarkOn(fee)} />
      <ChartCard title="功率因数曲线">
        <FeeChart data={curve} draw={powerFactorCurveOption} height={176} />
      </ChartCard>
      <HistoryHeading />
      <ChartCard title="功率因数">
        <FeeChart data={fee.pdfmonthly} draw={historyPowerFactorOption} height={176} />
      </ChartCard>
    </>
  );
}

const analysis: FeeAnalysis = {
  customerList: getPowerAdjustmentCustomerList,
  houseField: 'id',
  splitBy: 'diffPfStandardTypeNum',
  readsBayParam: true,
  accountWithoutPoint: 'showEmpty',
  emptyTitle: '暂无可用数据',
  Content: PowerAdjustmentContent,
};

export const PowerAdjustmentPage = () => <FeeScreen analysis={analysis} />;
