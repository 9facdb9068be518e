import { Fragment, useMemo, type ReactNode } from 'react';
import { useWindowDimensions, View } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import { figureSize } from '~/core/figure/figureSize';
import { GradientDivider } from '~/core/kit/GradientDivider';
import { Text } from '~/core/ui/Text';

import { FONT } from '../controls/cells';
import { SvgPVSection } from '../controls/pictures';
import type { IncomeKind } from '../kinds';
import { renderRMB } from '../renderRMB';
import { ringOption, type Share } from './chartOptions';

/** Of the window: what lies beside the amounts, the ring and the names among it. */
const BESIDE_AMOUNTS = 252;

function IncomeProfileCard({ shares }: { shares: readonly Share[] }) {
  const width = useWindowDimensions().width - BESIDE_AMOUNTS;
  const amounts = shares.map(({ value }) => renderRMB(value));
  const fontSize = figureSize(amounts, width, FONT);
  const option = useMemo(() => ringOption(shares), [shares]);
  return (
    <View className="flex-row items-center gap-5 px-2 py-1">
      <ECharts option={option} theme="light" className="size-22" />
      <View className="flex-1 gap-2">
        {shares.map(({ name, color }, at) => (
          <View key={at} className="flex-row items-center gap-2">
            <View className="size-2 rounded-full" style={{ backgroundColor: color }} />
            <Text className="flex-1 text-sm text-muted-foreground">{name}</Text>
            <Text className="text-sm" style={{ fontSize }}>
              {amounts[at]}
            </Text>
          </View>
        ))}
      </View>
    </View>
  );
}

/** Of the page and what stands in it, on both sides. */
const MARGINS = 80;

export function AmountColumns({ amounts, divided }: { amounts: readonly Omit<Share, 'color'>[]; divided?: boolean }) {
  const width = (useWindowDimensions().width - MARGINS) / amounts.length;
  const texts = amounts.map(({ value }) => renderRMB(value));
  const fontSize = figureSize(texts, width, FONT);
  return (
    <View className="flex-row">
      {amounts.map(({ name }, at) => (
        <Fragment key={at}>
          {divided && at > 0 && (
            <View>
              <GradientDivider vertical className="absolute" />
            </View>
          )}
          <View className="flex-1 items-center gap-1">
            <Text className="text-sm text-muted-foreground">{name}</Text>
            <Text className="text-sm font-semibold" style={{ fontSize }}>
              {texts[at]}
            </Text>
          </View>
        </Fragment>
      ))}
    </View>
  );
}

interface KindSectionProps {
  kind: IncomeKind;
  /** At the right of the title. */
  amount: ReactNode;
  /** Hold it while the data stays: a new list draws the ring anew. */
  shares: readonly Share[];
  /** Under the columns, within their frame. */
  footer?: ReactNode;
}

/** One kind of income, and whom it comes from. */
export const KindSection = ({ kind, amount, shares, footer }: KindSectionProps) => (
  <View className="gap-3">
    <View className="flex-row items-center gap-2">
      {kind.shares === 'ring' && <SvgPVSection />}
      <Text className="flex-1 font-medium">{kind.title}</Text>
      {amount}
    </View>
    {kind.shares === 'ring' ? (
      <IncomeProfileCard shares={shares} />
    ) : (
      <View className="rounded-lg border border-border">
        <View className="py-3">
          <AmountColumns amounts={shares} divided />
        </View>
        {footer}
      </View>
    )}
  </View>
);
