import { queryOptions } from '@tanstack/react-query';
import { call } from '~/core/api/call';
import { MicroApiError } from '~/core/api/errors';
import { alarmCount } from './endpoints';

const NOTHING_FOUND = 60003;

function noneIfNothingFound(error: unknown) {
  if (error instanceof MicroApiError && error.code === NOTHING_FOUND) return null;
  throw error;
}

/** How many alarms there are now, of one organisation or of all that the user sees. */
export const queryAlarmCount = (orgNo?: string) =>
  queryOptions({
    queryKey: [...alarmCount.name, orgNo],
    queryFn: ({ signal }) => call(alarmCount, orgNo, { signal }).catch(noneIfNothingFound),
  });
