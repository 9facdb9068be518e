import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { figureSize } from '~/core/figure/figureSize';
import { cn } from '~/core/ui/cn';
import { DashboardCard, type DashboardCardVariant } from '~/core/ui/DashboardCard';
import { Text } from '~/core/ui/Text';

import type { FeeContentProps } from './FeeAnalysis';
import { MonthSelect } from './MonthSelect';

const tones = {
  good: 'text-std-blue',
  bad: 'text-std-red',
  loss: 'text-std-red-6',
  primary: 'text-primary',
  unknown: 'text-muted-foreground',
};

export interface Kpi {
  label: string;
  value: string;
  tone: keyof typeof tones;
}

export const verdictKpi = (label: string, isReasonable: boolean | undefined): Kpi =>
  isReasonable === undefined
    ? { label, value: '--', tone: 'unknown' }
    : { label, value: isReasonable ? '合理' : '不合理', tone: isReasonable ? 'good' : 'bad' };

/** Of the window: what lies beside the figures, and between two of them. */
const [MARGINS, GAP] = [56, 8];

function Kpis({ kpis }: { kpis: readonly Kpi[] }) {
  const width = (useWindowDimensions().width - MARGINS) / kpis.length - GAP;
  const values = kpis.map(({ value }) => value);
  return (
    <View className="flex-row gap-2">
      {kpis.map(({ label, value, tone }) => (
        <View key={label} className="flex-1 gap-1">
          <Text className="text-sm text-muted-foreground">{label}</Text>
          <Text testID={label} className={cn('text-lg font-semibold', tones[tone])} style={{ fontSize: figureSize(values, width, 18) }}>
            {value}
          </Text>
        </View>
      ))}
    </View>
  );
}

interface SummaryCardProps extends Omit<FeeContentProps, 'selection'> {
  kpis: readonly Kpi[];
  variant?: DashboardCardVariant;
  /** Heads the remark. */
  caption?: string;
  remark?: string | null;
}

/** The month, which is changed here, its main figures, and a remark below them. */
export const SummaryCard = ({ month, onMonthChange, kpis, variant, caption, remark }: SummaryCardProps) => (
  <DashboardCard variant={variant} className="gap-3 rounded-lg p-4">
    <MonthSelect month={month} onMonthChange={onMonthChange} />
    <Kpis kpis={kpis} />
    <View className="bg-foreground/15" style={{ height: StyleSheet.hairlineWidth }} />
    <View className="gap-1">
      {caption && <Text className="text-sm text-muted-foreground">{caption}</Text>}
      <Text className="text-sm">{remark || '--'}</Text>
    </View>
  </DashboardCard>
);
