import { useMemo, type ReactNode } from 'react';
import { View } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import { light } from '~/core/ui/colors';
import { DashboardCard } from '~/core/ui/DashboardCard';
import { formatNumber } from '~/core/ui/formatNumber';
import { Text } from '~/core/ui/Text';

import { Panel } from '../controls/Page';
import { PeriodSelect, type PeriodProps } from '../controls/PeriodSelect';
import type { YearFigure } from '../records';
import { renderRMB } from '../renderRMB';
import { yearBarsOption } from './chartOptions';

interface Figure {
  profit?: string | number | null;
  monthOnMonth?: number | null;
}

function TrendTag({ change }: { change: number }) {
  const [word, plate] = change >= 0 ? ['增长', light.green] : ['下降', light.red];
  return (
    <View className="rounded-sm border px-1.5 py-0.5" style={{ borderColor: plate[3], backgroundColor: plate[1] }}>
      <Text className="text-xs" style={{ color: plate[7] }}>
        {`环比${word} ${formatNumber(Math.abs(change), { maximumFractionDigits: 1 })}%`}
      </Text>
    </View>
  );
}

const cards = {
  year: { variant: 'default', format: 'YYYY年度总收益' },
  month: { variant: 'secondary', format: 'M月收益' },
} as const;

type PeriodCardProps = PeriodProps & { mode: keyof typeof cards; figure: Figure; children?: ReactNode };

const PeriodCard = ({ mode, figure: { profit, monthOnMonth }, children, ...period }: PeriodCardProps) => (
  <DashboardCard variant={cards[mode].variant} className="gap-2 rounded-lg p-4">
    <View className="flex-row items-center justify-between">
      <PeriodSelect mode={mode} format={cards[mode].format} {...period} />
      {monthOnMonth != null && <TrendTag change={monthOnMonth} />}
    </View>
    <Text testID={`${mode}-income`} className="text-3xl font-bold">
      {renderRMB(profit)}
    </Text>
    {children}
  </DashboardCard>
);

function YearlyIncomeChart({ chartXdata, chartYdata }: YearFigure) {
  const option = useMemo(() => yearBarsOption({ chartXdata, chartYdata }), [chartXdata, chartYdata]);
  return <ECharts option={option} theme="light" className="h-48" />;
}

interface IncomeSummaryProps extends PeriodProps {
  year: YearFigure;
  month: Figure;
  /** At the foot of the month's card. */
  monthDetails?: ReactNode;
  children?: ReactNode;
}

/** The year's income with its months, the chosen month's, and then the children. */
export const IncomeSummary = ({ year, month, monthDetails, children, ...period }: IncomeSummaryProps) => (
  <>
    <PeriodCard mode="year" figure={year} {...period} />
    <Panel>
      <YearlyIncomeChart {...year} />
      <PeriodCard mode="month" figure={month} {...period}>
        {monthDetails}
      </PeriodCard>
      {children}
    </Panel>
  </>
);
