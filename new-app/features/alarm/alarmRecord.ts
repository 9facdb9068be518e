import dayjs from 'dayjs';
import { z } from 'zod';

import { StrictText } from '~/core/api/replyParts';

/** A date and time as a text, or milliseconds. */
const Time = z
  .union([z.string(), z.number()])
  .transform(time => dayjs(time).toDate())
  .pipe(z.date());

export const AlarmSchema = z.object({
  soeid: z.string(),
  eventLevel: z.number(),
  eventLevelName: z.string(),
  devId: z.number(),
  devName: z.string(),
  measureTag: z.string(),
  measureName: z.string(),
  orgNo: z.string(),
  orgName: z.string(),
  alarmTime: Time,
  eventDesc: z.string(),
  alarmValue: z.string(),
  alarmJsonValue: z.string(),
  /** The signal is back to normal. */
  isReturn: z.boolean(),
  /** Somebody has confirmed it. */
  isProcessed: z.boolean(),
  confirmTime: Time.nullable(),
  confirmContent: StrictText,
  eventType: z.number(),
  eventSort: StrictText,
  eventSortName: StrictText,
  isHold: z.boolean(),
  appCodeName: StrictText,
});
export type Alarm = z.infer<typeof AlarmSchema>;

/** A business module. */
export const AlarmEventType = z.object({ appCode: z.string(), appCodeName: z.string() });

export const formatAlarmTime = ({ alarmTime }: Alarm) => dayjs(alarmTime).format('YYYY-MM-DD HH:mm:ss');
