/*
 * Answers two SOAP operations, one that lists an organisation's current alarms and one that
 * confirms a single alarm. Both reply with a result code and a text.
 */
import { soap } from '../../soap';
import { alarmsUnder, confirmAlarms, currentAlarmsUnder, type Alarm } from '../../world/alarms';
import { formatTime } from '../../world/clock';
import { orgsUnder, TOP_ORG } from '../../world/organisations';
import { alarmRecord } from './alarmRecord';

/**
 * Takes most fields from `alarmRecord`, but the id stays as the alarm holds it, the time gains
 * milliseconds, and flags become 0 or 1.
 */
function soapRecord(alarm: Alarm) {
  const record = alarmRecord(alarm);
  return {
    SOEID: alarm.id,
    DEV_ID: record.devId,
    DEV_NAME: record.devName,
    MEASURETAG: record.measureTag,
    MEASURENAME: record.measureName,
    EVENTTYPE: record.eventType,
    EVENTLEVEL: record.eventLevel,
    EVENTDESC: record.eventDesc,
    T: formatTime(alarm.time, 'YYYY-MM-DD HH:mm:ss.SSS'),
    VALUE: record.alarmJsonValue,
    ISPROCESSED: Number(record.isProcessed),
    ISRETURN: Number(record.isReturn),
    ISHOLD: Number(record.isHold),
    ISALARM: 1,
    ISSOE: 0,
    BURO: TOP_ORG,
    SUBBURO: record.orgNo,
    SOURCE: 'SCADA',
    ACTION: record.isReturn ? '复归' : '动作',
    RUNNINGNUMBER: alarm.id,
  };
}

const done = (ResultText: string) => ({ ResultCode: '0', ResultText });
const refused = (ResultText: string) => ({ ResultCode: '1', ResultText });

export default () => {
  soap.on('queryAlarms', ({ args: { buro, subburo } }) => {
    // Without a `subburo` the `buro` itself is meant; a `subburo` that does not lie under the
    // `buro` is refused.
    const org = orgsUnder(String(buro)).find(({ orgNo }) => orgNo === (subburo || buro));
    // The records travel as JSON inside the result text, so an organisation without alarms yields
    // `[]`, not a refusal.
    return org ? done(JSON.stringify(currentAlarmsUnder(org.orgNo).map(soapRecord))) : refused('单位不存在');
  });
  soap.on('confirm', ({ args }) => {
    const alarm = alarmsUnder(TOP_ORG).find(({ id }) => String(id) === args.eventid);
    if (!alarm) return refused('告警不存在');
    confirmAlarms([alarm]);
    return done('确认成功');
  });
};
