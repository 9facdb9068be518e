import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { page } from '~/core/api/takes';

/** The most alarms that one page of the legacy list holds. */
export const ALARM_QUERY_LIMIT = 500;

/** Pages count from 0. Each also tells the number of all current alarms. */
export const currentAlarmPage = endpoint({
  name: 'current-alarm-page',
  via: 'olderMicro',
  path: 'pdm-microservice-business/pdm/alarm/queryCurrentAlarmPage',
  send: (pageNo: number) => ({ query: { pageNo, pageSize: ALARM_QUERY_LIMIT } }),
  take: page(z.unknown()),
});
