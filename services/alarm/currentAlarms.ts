import { infiniteQueryOptions } from '@tanstack/react-query';

import { call } from '~/core/api/call';
import { rowCountOf } from '~/core/api/rowCount';
import { requestKeyOf } from '~/core/query/useRequest';

import { ALARM_QUERY_LIMIT, currentAlarmPage } from './endpoints';

/** The list and the tab's badge share it: each alone would ask for the same hundreds of alarms. */
export const currentAlarms = infiniteQueryOptions({
  queryKey: requestKeyOf(currentAlarmPage),
  queryFn: ({ pageParam, signal }) => call(currentAlarmPage, pageParam, { signal }),
  initialPageParam: 0,
  getNextPageParam: ({ list }, pages) => (rowCountOf(list) < ALARM_QUERY_LIMIT ? undefined : pages.length),
});
