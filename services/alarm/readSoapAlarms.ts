import dayjs from 'dayjs';
import { attempt } from 'es-toolkit';

import { isRecord } from '~/core/tools/isRecord';
import { takeTurns } from '~/core/tools/takeTurns';

import type { LegacyAlarm } from './legacyAlarm';

type SoapAlarmRecord = Record<string, unknown>;

const TIME = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d(\.\d{1,3})?$/;

const asSent = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? value : undefined);

function valueIn(json: unknown) {
  const [, parsed] = attempt((): unknown => JSON.parse(String(json)));
  return isRecord(parsed) ? asSent(parsed.VALUE) : undefined;
}

/** One that has returned stays only while it is held for a confirmation. Flags count as numbers only. */
const alarmsFilter = ({ ISALARM, ISRETURN, ISHOLD, ISPROCESSED }: SoapAlarmRecord) =>
  ISALARM === 1 && (ISRETURN === 0 || (ISRETURN === 1 && ISHOLD === 1 && ISPROCESSED === 0));

const alarmMapper = (record: SoapAlarmRecord): LegacyAlarm => ({
  soeId: asSent(record.SOEID) ?? '',
  t: TIME.test(String(record.T)) ? dayjs(String(record.T)).valueOf() : NaN,
  devId: asSent(record.DEV_ID),
  devName: asSent(record.DEV_NAME),
  measureTag: asSent(record.MEASURETAG),
  measureName: asSent(record.MEASURENAME),
  eventType: asSent(record.EVENTTYPE),
  eventLevel: asSent(record.EVENTLEVEL),
  eventDesc: asSent(record.EVENTDESC),
  eventValue: valueIn(record.VALUE),
  isProcessed: record.ISPROCESSED === 1,
  isReturn: record.ISRETURN === 1,
  isSoe: record.ISSOE === 1,
  isAlarm: record.ISALARM === 1,
  isHold: record.ISHOLD === 1,
  buro: asSent(record.BURO),
  subBuro: asSent(record.SUBBURO),
  source: asSent(record.SOURCE),
  action: asSent(record.ACTION),
  runningNumber: asSent(record.RUNNINGNUMBER),
});

const newestFirst = (one: LegacyAlarm, other: LegacyAlarm) => (other.t || 0) - (one.t || 0) || Number(other.soeId) - Number(one.soeId);

/** The current ones among the service's records, newest first; those without a time come last. */
export async function readSoapAlarms(records: unknown[]) {
  const turn = takeTurns();
  const alarms: LegacyAlarm[] = [];
  for (const record of records) {
    await turn();
    if (isRecord(record) && alarmsFilter(record)) alarms.push(alarmMapper(record));
  }
  return alarms.sort(newestFirst);
}
