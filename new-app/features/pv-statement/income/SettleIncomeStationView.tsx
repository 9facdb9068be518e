import { useSuspenseQueries } from '@tanstack/react-query';

import { GradientDivider } from '~/core/kit/GradientDivider';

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

/** It suspends while it loads. */
export function SettleIncomeStationView({ orgNo, type, ...period }: SettleIncomeStationViewProps) {
  const [viewer, month] = [orgNo === undefined ? ('user' as const) : ('station' as const), monthOf(period.date)];
  const [{ data: ofYear }, { data: ofMonth }] = useSuspenseQueries({
    queries: [queryYearIncomeProfile(viewer, { orgNo, ...month }), queryMonthIncomeProfile(viewer, { orgNo, ...month })],
  });
  const { profitSummary, list } = ofMonth;
  const byKind = type === '' && (
    <>
      <GradientDivider />
      <AmountColumns amounts={incomeKinds.map(({ title, field }) => ({ name: title, value: profitSummary[field]?.profit }))} />
    </>
  );
  return (
    <IncomeSummary year={partOf(ofYear, type)} month={partOf(profitSummary, type) ?? {}} monthDetails={byKind} {...period}>
      {list.map((income, at) => (
        <MeteringPointIncomeCard key={at} income={income} month={month} type={type} userType={viewer} />
      ))}
    </IncomeSummary>
  );
}
