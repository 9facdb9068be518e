import { useInfiniteQuery, type InfiniteData } from '@tanstack/react-query';

import type { Page } from '~/core/api/takes';
import { ExperimentalFeatures, useFeatureEnabled } from '~/core/session/featureFlags';
import { useAlarmCount as useNewAlarmCount } from '~/new-app/features/alarm/summaries';

import { currentAlarms } from './currentAlarms';

const totalOf = ({ pages }: InfiniteData<Page<unknown>>) => pages[0]?.totalCount;

/** How many alarms there are now, from the service that the organisation's alarm screens use. */
export function useAlarmCount(orgNo?: string) {
  const isNew = useFeatureEnabled(ExperimentalFeatures.NewAlarm);
  const count = useNewAlarmCount(orgNo, { enabled: isNew === true });
  const { data, refetch } = useInfiniteQuery({ ...currentAlarms, enabled: isNew === false, select: totalOf });
  return isNew ? count : { data, refetch };
}
