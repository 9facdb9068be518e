import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Id, TextOrNumber } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { assertDataStatus, page, plain, unlessRefused } from '~/core/api/takes';

/** The most alarms that one page of the legacy list holds. */
export const ALARM_QUERY_LIMIT = 500;

const shown = {
  eventDesc: z.string().nullish(),
  eventLevel: TextOrNumber.transform(Number).nullish(),
  eventLevelName: z.string().nullish(),
  alarmValue: TextOrNumber.nullish(),
  isReturn: z.boolean().nullish(),
};

const CurrentAlarm = z.object({
  ...shown,
  soeid: Id,
  orgNo: z.string().nullish(),
  orgName: z.string().nullish(),
  alarmTime: z.string().nullish(),
  isProcessed: z.boolean().nullish(),
  eventType: TextOrNumber.nullish(),
  devName: z.string().nullish(),
  measureName: z.string().nullish(),
});
export type CurrentAlarm = z.infer<typeof CurrentAlarm>;

/** Pages count from 0. Each also tells the number of all current alarms. */
export const currentAlarmPage = endpoint({
  name: 'current-alarm-page',
  via: 'olderMicro',
  path: 'pdm-microservice-business/pdm/alarm/queryCurrentAlarmPage',
  send: (pageNo: number) => ({ query: { pageNo, pageSize: ALARM_QUERY_LIMIT } }),
  take: page(CurrentAlarm.loose()),
});

/** The server decides which: those of the user's organisations, of the last month. */
export const confirmCurrentAlarms = endpoint({
  name: 'confirm-current-alarms',
  via: 'olderMicro',
  path: 'pdm-microservice-business/pdm/alarm/confirm/one-key',
  send: () => ({}),
  writes: true,
  take: unlessRefused(),
});

export interface HistorySearch {
  orgNo: string;
  startTime: string;
  endTime: string;
  isReturn: null;
  level?: string;
}

const HistoryAlarm = z.object({ ...shown, soeId: Id, fssj: z.string().nullish(), subburoName: z.string().nullish() });
const readHistory = plain(z.object({ result: z.array(HistoryAlarm).nullish(), total: TextOrNumber.nullish() }));

/** Pages count from 0. */
export const historyAlarmPage = endpoint({
  ...restRow<HistorySearch & { page: number; limit: number }>('/QVZ/pdops/QueryHistoryAlarmData'),
  take: reply => readHistory(assertDataStatus('0')(reply)),
});
