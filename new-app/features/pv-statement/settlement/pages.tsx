import { useQuery, useSuspenseQuery } from '@tanstack/react-query';
import { useNavigation } from 'expo-router';
import { use, useMemo, useState, type ComponentType } from 'react';

import { BoundaryWithQueryErrorReset } from '~/core/ui/Boundary';

import type { PeriodProps } from '../controls/PeriodSelect';
import { defaultQueryDate, monthOf } from '../months';
import { querySettlementList } from '../queries';
import { PushList } from './PushList';
import { accountRows, agentsOf, stationRows } from './rows';
import { SettlementList } from './SettlementList';
import { FocusedOrgContext, useOrgFocus, type NamedOrg } from './useOrgFocus';

/** `focus` is the one agent or station to show. */
type ListProps = PeriodProps & { focus: string | undefined };

const listOf = (rowsOf: typeof stationRows) =>
  function GroupedList({ focus, ...period }: ListProps) {
    const { data } = useSuspenseQuery(querySettlementList(monthOf(period.date)));
    return <SettlementList rows={useMemo(() => rowsOf(data, focus), [data, focus])} {...period} />;
  };

const AccountList = listOf(accountRows);

/** A customer's statements. */
export function SettlementListPage() {
  const [date, setDate] = useState(defaultQueryDate);
  const [agent, setAgent] = useState<NamedOrg>();
  const { data: agents } = useQuery({ ...querySettlementList(monthOf(date)), select: agentsOf });
  useOrgFocus({ navigation: useNavigation().getParent(), orgs: agents, value: agent, onChange: setAgent });
  return (
    <BoundaryWithQueryErrorReset resetOn={[date]}>
      <AccountList focus={agent?.orgNo} date={date} onDateChange={setDate} />
    </BoundaryWithQueryErrorReset>
  );
}

/** Each of an operator's tabs has its own month, and both the layout's station. */
const tabOf = (List: ComponentType<ListProps>) =>
  function SettlementTab() {
    const [date, setDate] = useState(defaultQueryDate);
    return (
      <BoundaryWithQueryErrorReset resetOn={[date]}>
        <List focus={use(FocusedOrgContext)} date={date} onDateChange={setDate} />
      </BoundaryWithQueryErrorReset>
    );
  };

export const StationSettlementsPage = tabOf(listOf(stationRows));
export const PushListPage = tabOf(PushList);
