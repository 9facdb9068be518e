import { useSuspenseQueries } from '@tanstack/react-query';
import { useDeferredValue } from 'react';
import { View } from 'react-native';

import { GradientDivider } from '~/core/kit/GradientDivider';
import { cn } from '~/core/ui/cn';

import type { PeriodProps } from '../controls/PeriodSelect';
import { incomeKinds, partOf, type SettleIncomeType } from '../kinds';
import { monthOf } from '../months';
import { queryMonthIncomeProfile, queryYearIncomeProfile } from '../queries';
import { IncomeSummary } from './IncomeSummary';
import { AmountColumns } from './KindSection';
import { MeteringPointIncomeCard } from './MeteringPointIncomeCard';

interface SettleIncomeStationViewProps extends PeriodProps {
  /** Without a station, the signed-in customer's own income. */
  orgNo?: string;
  type: SettleIncomeType;
}

/** It suspends for its first load; after that, what is shown stays, paler, until another station or month is there. */
export function SettleIncomeStationView({ type, onDateChange, ...asked }: SettleIncomeStationViewProps) {
  const [orgNo, date] = [useDeferredValue(asked.orgNo), useDeferredValue(asked.date)];
  const [viewer, month] = [orgNo === undefined ? ('user' as const) : ('station' as const), monthOf(date)];
  const [{ data: ofYear }, { data: ofMonth }] = useSuspenseQueries({
    queries: [queryYearIncomeProfile(viewer, { orgNo, ...month }), queryMonthIncomeProfile(viewer, { orgNo, ...month })],
  });
  const { profitSummary, list } = ofMonth;
  const isBehind = orgNo !== asked.orgNo || date !== asked.date;
  const byKind = type === '' && (
    <>
      <GradientDivider />
      <AmountColumns amounts={incomeKinds.map(({ title, field }) => ({ name: title, value: profitSummary[field]?.profit }))} />
    </>
  );
  return (
    <View aria-busy={isBehind} className={cn('gap-3', isBehind && 'opacity-60')}>
      <IncomeSummary
        year={partOf(ofYear, type)}
        month={partOf(profitSummary, type) ?? {}}
        monthDetails={byKind}
        date={date}
        onDateChange={onDateChange}
      >
        {list.map((income, at) => (
          <MeteringPointIncomeCard key={at} income={income} month={month} type={type} userType={viewer} />
        ))}
      </IncomeSummary>
    </View>
  );
}
