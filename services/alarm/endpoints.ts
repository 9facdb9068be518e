import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Id, LenientFigure, listOf, OptionalText, TextOrNumber } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { assertDataStatus, plain, unlessRefused, usablePage } from '~/core/api/takes';

/** The most alarms that one page of the legacy list holds. */
export const ALARM_QUERY_LIMIT = 500;

const Flag = z.boolean().nullish().catch(null);

const shown = {
  eventDesc: OptionalText,
  eventLevel: LenientFigure,
  eventLevelName: OptionalText,
  alarmValue: TextOrNumber.nullish(),
  isReturn: Flag,
};

const CurrentAlarm = z.object({
  ...shown,
  soeid: Id,
  orgNo: OptionalText,
  orgName: OptionalText,
  alarmTime: OptionalText,
  isProcessed: Flag,
  eventType: TextOrNumber.nullish(),
  devName: OptionalText,
  measureName: OptionalText,
});
export type CurrentAlarm = z.infer<typeof CurrentAlarm>;

/** Pages count from 0. Each also tells the number of all current alarms. */
export const currentAlarmPage = endpoint({
  name: 'current-alarm-page',
  via: 'olderMicro',
  path: 'pdm-microservice-business/pdm/alarm/queryCurrentAlarmPage',
  send: (pageNo: number) => ({ query: { pageNo, pageSize: ALARM_QUERY_LIMIT } }),
  background: true, // a push repeats it
  take: usablePage(CurrentAlarm.loose()),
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

const HistoryAlarm = z.object({ ...shown, soeId: Id, fssj: OptionalText, subburoName: OptionalText });
const readHistory = plain(z.object({ result: listOf(HistoryAlarm), total: TextOrNumber.nullish() }));

/** Pages count from 0. */
export const historyAlarmPage = endpoint({
  ...restRow<HistorySearch & { page: number; limit: number }>('/QVZ/pdops/QueryHistoryAlarmData'),
  take: reply => readHistory(assertDataStatus('0')(reply)),
});
