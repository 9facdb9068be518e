import { queryOptions } from '@tanstack/react-query';

import { call } from '~/core/api/call';
import { ifNothingFound } from '~/core/api/ifNothingFound';

import { alarmCount } from './endpoints';

/** How many alarms there are now, of one organisation or of all that the user sees. */
export const queryAlarmCount = (orgNo?: string) =>
  queryOptions({
    queryKey: [...alarmCount.name, orgNo],
    queryFn: ({ signal }) => call(alarmCount, orgNo, { signal }).catch(ifNothingFound(null)),
  });
