import { skipToken, useQuery, type UseQueryOptions } from '@tanstack/react-query';

import { queryOrg } from '~/core/people/queries';
import { useAccountType } from '~/core/people/useAuthority';
import { withSkip } from '~/core/query/queryClient';
import { useRefreshRegister } from '~/core/query/RefreshProvider';
import { useSession } from '~/core/session/Session';
import { queryTerminalOnlineRate } from '~/new-app/features/device-connectivity/queries';
import { queryHiddenDangerCount } from '~/new-app/features/hazard/queries';
import { queryTransformerNormalRate } from '~/new-app/features/transformer/queries';

import type { AlarmOverview } from './endpoints';
import { healthOf, isPowerFactorUnhealthy, verdictOf, type Health } from './health';
import { queryAlarmOverview, queryPowerFactorList, queryPowerFactorNormalRate } from './queries';

/** One thing by which the dashboard judges. */
export interface Figure<Data> {
  data?: Data;
  health: Health;
  /** The list behind it. */
  route?: string;
}

interface FigureRow<Data> {
  isAbnormal: (data: Data) => boolean;
  route?: string;
  /** For all unless given. */
  accountType?: 'A' | 'B';
}

function useFigure<Data, Key extends readonly unknown[]>(query: UseQueryOptions<Data, Error, Data, Key>, row: FigureRow<Data>) {
  const ownType = useAccountType();
  const isWanted = !row.accountType || row.accountType === ownType;
  const load = useQuery({ ...query, enabled: isWanted });
  useRefreshRegister(() => isWanted && load.refetch());
  return { isWanted, data: load.data, health: healthOf(load, row.isAbnormal), route: row.route };
}

/** Without the account's type it is not known which power factors to ask for. */
function useAccountHealth(): Health {
  const { data, isError, refetch } = useQuery(withSkip(queryOrg)(useSession()?.orgNo ?? skipToken));
  useRefreshRegister(() => data ?? refetch());
  return data ? 'normal' : healthOf({ isError });
}

const hasAlarms = (counts: AlarmOverview) => Object.values(counts).some(count => count !== 0);
const isShort = (rate: number | null) => rate !== null && rate < 100;

/** The dashboard's figures and its verdict. A pull in the `RefreshProvider` above reads them anew. */
export function useFigures() {
  // prettier-ignore
  const figures = {
    alarms:          useFigure(queryAlarmOverview(),         { isAbnormal: hasAlarms, route: '/alarm' }),
    hazards:         useFigure(queryHiddenDangerCount(),     { isAbnormal: count => count > 0, route: '/hazards' }),
    transformers:    useFigure(queryTransformerNormalRate(), { isAbnormal: isShort, route: '/transformer-monitor?status=unhealthy' }),
    terminals:       useFigure(queryTerminalOnlineRate(),    { isAbnormal: isShort, route: '/device-connectivity?status=offline' }),
    powerFactorRate: useFigure(queryPowerFactorNormalRate(), { isAbnormal: isShort, accountType: 'A' }),
    powerFactors:    useFigure(queryPowerFactorList(),       { isAbnormal: items => items.some(isPowerFactorUnhealthy), accountType: 'B' }),
  };
  const verdict = verdictOf([useAccountHealth(), ...Object.values(figures).flatMap(({ isWanted, health }) => (isWanted ? health : []))]);
  return { ...figures, verdict };
}
