import { skipToken } from '@tanstack/react-query';

import { useRequest } from '~/core/query/useRequest';
import { ExperimentalFeatures, useFeatureEnabled } from '~/core/session/featureFlags';
import { useAlarmCount as useNewAlarmCount } from '~/new-app/features/alarm/summaries';

import { currentAlarmPage } from './endpoints';

/** How many alarms there are now, from the service that the organisation's alarm screens use. */
export function useAlarmCount(orgNo?: string) {
  const isNew = useFeatureEnabled(ExperimentalFeatures.NewAlarm);
  const count = useNewAlarmCount(orgNo, { enabled: isNew === true });
  const legacy = useRequest(currentAlarmPage, isNew === false ? 0 : skipToken);
  return isNew ? count : { data: legacy.data?.totalCount, refetch: legacy.mutate };
}
