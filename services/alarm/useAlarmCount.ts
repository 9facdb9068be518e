import { useQuery } from '@tanstack/react-query';

import { buildMicroApiUrl } from '~/core/api/requestUrl';
import { useRequest } from '~/core/query/useRequest';
import { ExperimentalFeatures, useFeatureEnabled } from '~/core/session/featureFlags';
import { queryAlarmCount } from '~/new-app/features/alarm/queries';

/** The most alarms that one page of the legacy list holds; its first page also tells their number. */
export const ALARM_QUERY_LIMIT = 500;

const firstPage = buildMicroApiUrl(`/pdm-microservice-business/pdm/alarm/queryCurrentAlarmPage?pageNo=0&pageSize=${ALARM_QUERY_LIMIT}`, {
  standard: true,
});

/** How many alarms there are now, from the service that the organisation's alarm screens use. */
export function useAlarmCount(orgNo?: string) {
  const isNew = useFeatureEnabled(ExperimentalFeatures.NewAlarm);
  const count = useQuery({ ...queryAlarmCount(orgNo), enabled: isNew === true });
  const legacy = useRequest<{ totalCount: number }>(isNew === false ? firstPage : null);
  return isNew ? { data: count.data, refetch: count.refetch } : { data: legacy.data?.totalCount, refetch: legacy.mutate };
}
