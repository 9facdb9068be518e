import { skipToken, useInfiniteQuery, useQuery } from '@tanstack/react-query';

import { queryOrg } from '~/core/people/queries';
import { withSkip, withSkipInfinite } from '~/core/query/queryClient';
import { useSession } from '~/core/session/Session';

import { infiniteQueryAlarms, queryAlarmCount, type AlarmPages } from './queries';

/** Of one organisation, or of all that the user sees. */
export function useAlarmCount(orgNo?: string, { enabled = true } = {}) {
  const { data, refetch } = useQuery({ ...queryAlarmCount(orgNo), enabled });
  return { data, refetch };
}

const latestDate = ({ pages }: AlarmPages) => pages[0]?.list[0]?.alarmTime.toLocaleDateString();

/** The day of the newest current alarm of an organisation, or else of the user's own; nothing without alarms. */
export function useAlarmLastUpdateTime(orgNo?: string) {
  const session = useSession();
  const { data: org } = useQuery(withSkip(queryOrg)(orgNo ?? session?.orgNo ?? skipToken));
  const search = org ? { orgNo: org.orgNo, orgType: org.orgType } : skipToken;
  const { data, refetch } = useInfiniteQuery({ ...withSkipInfinite(infiniteQueryAlarms)(search), select: latestDate });
  return { data, refetch };
}
