import dayjs from 'dayjs';

import type { CurrentAlarm } from './endpoints';

/** The SOAP service may send a number where the lists send a text. */
export type AlarmId = string | number;

type Sent = string | number | null;

/** An alarm as the slice keeps it and the detail shows it. */
export interface LegacyAlarm {
  soeId: AlarmId;
  /** In milliseconds; `NaN` where the service's time can't be read. */
  t: number;
  devId?: Sent;
  devName?: Sent;
  measureTag?: Sent;
  measureName?: Sent;
  eventType?: Sent;
  eventLevel?: Sent;
  eventDesc?: Sent;
  eventValue?: Sent;
  isProcessed?: boolean | null;
  isReturn?: boolean | null;
  isSoe?: boolean;
  isAlarm?: boolean;
  isHold?: boolean;
  buro?: Sent;
  /** The number of the customer. */
  subBuro?: Sent;
  source?: Sent;
  action?: Sent;
  runningNumber?: Sent;
}

/** A record of either list of current alarms. */
export type ListedAlarm = Omit<CurrentAlarm, 'alarmTime'> & { alarmTime?: string | Date | null };

export const toLegacyAlarm = (alarm: ListedAlarm): LegacyAlarm => ({
  ...alarm,
  soeId: alarm.soeid,
  t: dayjs(alarm.alarmTime ?? null).valueOf(),
  buro: alarm.orgNo,
  subBuro: alarm.orgNo,
  eventType: alarm.eventType?.toString(),
  eventLevel: alarm.eventLevel?.toString(),
  eventValue: alarm.alarmValue,
});

export const formatEventTime = (t: number) => (Number.isNaN(t) ? '' : dayjs(t).format('YYYY-MM-DD HH:mm:ss.SSS'));
