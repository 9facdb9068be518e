import { router } from 'expo-router';
import { useMemo, type ReactNode } from 'react';
import { View } from 'react-native';

import { sumOf } from '~/core/figure/arithmetic';
import { GradientDivider } from '~/core/kit/GradientDivider';
import { ChevronRight } from '~/core/ui/icons';
import { Pressable } from '~/core/ui/Pressable';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Text } from '~/core/ui/Text';

import { incomeKinds, isSettleIncomeTypeMatch, partyOf, type IncomeKind, type SettleIncomeType } from '../kinds';
import { incomeStatementLink, settlementLink } from '../links';
import type { Month } from '../months';
import type { MeteringPointIncome, SettleProfitDetail } from '../records';
import { renderRMB } from '../renderRMB';
import type { Viewer } from '../useViewer';
import { ArrowLink } from './ArrowLink';
import type { Share } from './chartOptions';
import { KindSection } from './KindSection';

function convertProfitListDataOfStation({ settleType, profitDetail }: SettleProfitDetail, kind: IncomeKind): Share {
  const { name, contribution, color } = partyOf(settleType);
  return { name: (kind.type === 'load' ? contribution : name) ?? '其他', value: profitDetail?.totalFee, color };
}

interface PointKindProps {
  kind: IncomeKind;
  details: readonly SettleProfitDetail[] | null | undefined;
  amount: ReactNode;
  footer: ReactNode;
}

function PointKind({ details, ...section }: PointKindProps) {
  const { kind } = section;
  const shares = useMemo(() => details?.map(detail => convertProfitListDataOfStation(detail, kind)) ?? [], [details, kind]);
  return <KindSection shares={shares} {...section} />;
}

interface MeteringPointIncomeCardProps {
  income: MeteringPointIncome;
  month: Month;
  type: SettleIncomeType;
  userType: Viewer;
}

export function MeteringPointIncomeCard({ income: { customer, profitSettlement }, month, type, userType }: MeteringPointIncomeCardProps) {
  const kinds = incomeKinds.filter(kind => profitSettlement[kind.field] && isSettleIncomeTypeMatch(kind.type, type));
  if (!kinds.length) return null;

  const pointId = customer.meteringPointUuid;
  const amountOf = (kind: IncomeKind) => profitSettlement[kind.field]?.totalProfit;
  const toStatement = (
    <>
      <GradientDivider />
      <ArrowLink href={incomeStatementLink(profitSettlement.uuid, userType, pointId)}>{'查看详情 '}</ArrowLink>
    </>
  );
  return (
    <View testID={`point-${customer.meteringPoint}`} className="gap-3 pt-2">
      <Pressable
        className="flex-row items-center justify-between active:opacity-50"
        onPress={() => router.navigate(settlementLink(pointId, month))}
      >
        <SectionTitle>收益</SectionTitle>
        <SvgIcon as={ChevronRight} className="size-5 text-label" />
      </Pressable>
      <View className="flex-row flex-wrap items-center justify-between gap-x-3 gap-y-1 rounded-lg bg-primary/5 p-3">
        <Text className="text-2xl font-bold text-primary">{renderRMB(sumOf(kinds.map(amountOf)))}</Text>
        <View className="shrink gap-1">
          <Text className="text-sm text-muted-foreground">{`户号: ${customer.customerId}`}</Text>
          <Text className="text-sm text-muted-foreground">{`计量点: ${customer.meteringPoint}`}</Text>
        </View>
      </View>
      {kinds.map(kind => (
        <PointKind
          key={kind.type}
          kind={kind}
          details={profitSettlement[kind.field]?.details}
          amount={
            <ArrowLink href={settlementLink(pointId, month, kind.name)} textClassName="text-base font-semibold">
              {renderRMB(amountOf(kind))}
            </ArrowLink>
          }
          footer={toStatement}
        />
      ))}
    </View>
  );
}
