import { useSuspenseQueries } from '@tanstack/react-query';
import { useMemo } from 'react';
import { View } from 'react-native';

import { Text } from '~/core/ui/Text';

import type { PeriodProps } from '../controls/PeriodSelect';
import { incomeKinds, isSettleIncomeTypeMatch, partOf, partyOf, type IncomeKind, type SettleIncomeType } from '../kinds';
import { rankingLink } from '../links';
import { monthOf, type Month } from '../months';
import { queryMonthIncomeProfileOfServer, queryYearIncomeProfileOfServer } from '../queries';
import type { ServerKindProfit, SettleTypeProfit } from '../records';
import { renderRMB } from '../renderRMB';
import { ArrowLink } from './ArrowLink';
import type { Share } from './chartOptions';
import { IncomeSummary } from './IncomeSummary';
import { KindSection } from './KindSection';
import { StationRanking } from './StationRanking';

const convertProfitListData = ({ settleType, settleTypeDesc, profit }: SettleTypeProfit): Share => ({
  name: settleTypeDesc,
  value: profit,
  color: partyOf(settleType).color,
});

type OnOrgSelect = (orgNo: string, type: IncomeKind['type']) => void;

interface RankedKindProps {
  kind: IncomeKind;
  income: ServerKindProfit;
  month: Month;
  onOrgSelect: OnOrgSelect;
}

function RankedKind({ kind, income: { totalProfit, chartList, stationRankList }, month, onOrgSelect }: RankedKindProps) {
  const shares = useMemo(() => chartList.map(convertProfitListData), [chartList]);
  const amount = <Text className="text-lg font-semibold text-primary">{renderRMB(totalProfit)}</Text>;
  return (
    <View testID={kind.title} className="pt-2">
      <KindSection kind={kind} amount={amount} shares={shares} />
      <View className="flex-row items-center justify-between pt-2">
        <Text className="text-sm font-medium">收益排名</Text>
        <ArrowLink href={rankingLink(kind.type, month)}>全部</ArrowLink>
      </View>
      <StationRanking list={stationRankList} onOrgSelect={orgNo => onOrgSelect(orgNo, kind.type)} />
    </View>
  );
}

/** An operator's income over all its stations. It suspends while it loads. */
export function SettleIncomeProfileView({
  type,
  onOrgSelect,
  ...period
}: PeriodProps & { type: SettleIncomeType; onOrgSelect: OnOrgSelect }) {
  const month = monthOf(period.date);
  const [{ data: ofYear }, { data: ofMonth }] = useSuspenseQueries({
    queries: [queryYearIncomeProfileOfServer(month.year), queryMonthIncomeProfileOfServer(month)],
  });
  const total = partOf(ofMonth.monthTotalProfit, type);
  return (
    <IncomeSummary year={partOf(ofYear, type)} month={{ profit: total?.totalProfit, monthOnMonth: total?.monthOnMonth }} {...period}>
      {incomeKinds.map(kind => {
        const income = isSettleIncomeTypeMatch(kind.type, type) && ofMonth[kind.field];
        return income && <RankedKind key={kind.type} kind={kind} income={income} month={month} onOrgSelect={onOrgSelect} />;
      })}
    </IncomeSummary>
  );
}
