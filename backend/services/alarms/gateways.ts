/*
 * Serves alarm lists, counts and confirmations to the micro-API, and the alarm history to the REST
 * gateway. A call is first narrowed to an organisation at or below the user's own, then its
 * filters are applied to the current alarms or to all of them. What remains is written through
 * `alarmRecord` and cut into pages, or handed to `confirmAlarms`.
 */
import { pick } from 'es-toolkit';
import { z } from 'zod';

import { refuse, refusingBy, type Call } from '../../answer';
import { entity, found, micro, page, simple } from '../../micro';
import { rest } from '../../rest';
import { alarmsUnder, confirmAlarms, currentAlarmsUnder, moduleNames, type Alarm } from '../../world/alarms';
import { DAY, timeOf } from '../../world/clock';
import { orgsUnder } from '../../world/organisations';
import { alarmRecord } from './alarmRecord';

const PDM = 'pdm-microservice-business/pdm';

/**
 * The pipe into `z.number()` turns away NaN, with which every time comparison below would quietly
 * be false.
 */
const Time = z.string().transform(timeOf).pipe(z.number());

/** The organisation that a call names, or else the user's own; nothing for another's. */
const orgOf = ({ args, user }: Call) => orgsUnder(user.orgNo).find(({ orgNo }) => orgNo === (args.orgNo || user.orgNo));

/** What the search of a call leaves of the current alarms, or of all. */
function search(call: Call, source: (orgNo: string) => Alarm[]): Alarm[] {
  const { orgType, startDate, endDate, alarmLevels, isProcessed, appCode, devId } = call.read({
    orgType: z.string(),
    startDate: Time,
    endDate: Time,
    alarmLevels: z.string().optional(),
    isProcessed: z.stringbool().optional(),
    appCode: z.string().optional(),
    devId: z.string().optional(),
  });
  const org = orgOf(call);
  // Also catches a missing organisation, whose type is undefined and so never equals the required
  // text.
  if (org?.orgType !== orgType) return [];
  // One day is added so that the end date counts in full: from midnight of the 3rd to midnight of
  // the 3rd covers that whole day. Levels come as a list, so `1,3` keeps levels 1 and 3; a filter
  // left out keeps everything.
  return source(org.orgNo).filter(
    alarm =>
      alarm.time >= startDate &&
      alarm.time < endDate + DAY &&
      (!alarmLevels || alarmLevels.split(',').includes(String(alarm.level))) &&
      (isProcessed === undefined || isProcessed === (alarm.confirmedAt !== undefined)) &&
      (!appCode || appCode === alarm.appCode) &&
      (!devId || devId === String(alarm.device.id)),
  );
}

const NO_ALARM = '未查询到告警';

/** The newer service ends a description with the value. */
const describedRecord = (alarm: Alarm) => ({
  ...alarmRecord(alarm),
  eventDesc: alarm.value() ? `${alarm.description}，报警值：${alarm.value()}` : alarm.description,
});

/**
 * `found` refuses when nothing matches at all, but a page number past the end still gives an empty
 * list.
 */
const searchPage = (source: (orgNo: string) => Alarm[]) => (call: Call) =>
  page(found(search(call, source), NO_ALARM).map(describedRecord), call.number('pageNo', 1), call.number('pageSize'));

function confirmed(alarms: Alarm[]) {
  confirmAlarms(alarms);
  return simple('确认成功');
}

function historyPage(call: Call) {
  const { startTime, endTime, level, isReturn, ...window } = call.read({
    startTime: Time,
    endTime: Time,
    level: z.string().nullish(),
    isReturn: z.boolean().nullish(),
    page: z.number(),
    limit: z.number(),
  });
  // Unlike in `search`, the end is an exact moment and belongs to the range. A null or missing
  // `isReturn` is replaced by the alarm's own, so both kinds pass.
  const alarms = alarmsUnder((orgOf(call) ?? refuse('无权查询该单位')).orgNo).filter(
    alarm =>
      alarm.time >= startTime &&
      alarm.time <= endTime &&
      (!level || level === String(alarm.level)) &&
      (isReturn ?? alarm.isReturn) === alarm.isReturn,
  );
  // Pages count from 0 here: page 1 with a limit of 20 takes alarms 20 to 39.
  const result = alarms
    .slice(window.page * window.limit, (window.page + 1) * window.limit)
    .map(alarmRecord)
    .map(record => ({
      ...pick(record, ['eventDesc', 'eventLevelName', 'alarmValue', 'isReturn']),
      soeId: record.soeid,
      fssj: record.alarmTime,
      subburoName: record.orgName,
      eventLevel: String(record.eventLevel),
    }));
  return { result, total: alarms.length };
}

export default () => {
  micro.get(`${PDM}/current/alarm/page`, searchPage(currentAlarmsUnder));
  micro.get(`${PDM}/history/alarm/page`, searchPage(alarmsUnder));
  micro.get(`${PDM}/current/alarm/count`, call => {
    const org = orgOf(call);
    // No alarms, and an organisation outside the user's reach, both end in the refusal and not in
    // a count of 0.
    return entity(found(org ? currentAlarmsUnder(org.orgNo) : [], NO_ALARM).length);
  });
  micro.get(`${PDM}/current/alarm/authorized-event-type/list`, () =>
    entity(Object.entries(moduleNames).map(([appCode, appCodeName]) => ({ appCode, appCodeName }))),
  );
  // The organisation is checked first because `search` gives an empty list for a foreign one, and
  // confirming that would report success.
  micro.post(`${PDM}/current/alarm/confirm/one-key`, call =>
    orgOf(call) ? confirmed(search(call, currentAlarmsUnder)) : refuse('无权确认该单位的告警'),
  );
  micro.post(`${PDM}/current/alarm/batch/confirm`, ({ text, user }) => {
    const own = new Map(alarmsUnder(user.orgNo).map(alarm => [String(alarm.id), alarm]));
    const ids = text('eventIds').split(',');
    // Every id is looked up before anything is confirmed, so one unknown id refuses the whole
    // batch.
    return confirmed(ids.map(id => own.get(id) ?? refuse('告警不存在或无权确认')));
  });

  // For the legacy screens, whose pages count from 0.
  micro.post(`${PDM}/alarm/queryCurrentAlarmPage`, ({ user, number }) =>
    page(currentAlarmsUnder(user.orgNo).map(alarmRecord), number('pageNo', 0) + 1, number('pageSize')),
  );
  micro.post(`${PDM}/alarm/confirm/one-key`, ({ user }) => confirmed(currentAlarmsUnder(user.orgNo)));
  rest.post(
    'rest-service/QVZ/pdops/QueryHistoryAlarmData',
    refusingBy(
      message => ({ status: '1', message }),
      call => ({ status: '0', message: '', ...historyPage(call) }),
    ),
  );
};
