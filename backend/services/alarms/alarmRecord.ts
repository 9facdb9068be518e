/*
 * Flattens an alarm, its device and the name of the device's organisation into one record of plain
 * fields, with times already formatted.
 */
import { levelNames, moduleNames, type Alarm } from '../../world/alarms';
import { formatTime } from '../../world/clock';
import { orgs } from '../../world/organisations';

/** An alarm as the micro-API writes it. The other services take their fields from this. */
export function alarmRecord(alarm: Alarm) {
  // An undefined `confirmedAt` is what marks an alarm as unconfirmed: `isProcessed` is then false
  // and `confirmTime` null.
  const { device, confirmedAt } = alarm;
  // Read once, so that `alarmValue` and `alarmJsonValue` cannot differ within a record.
  const value = alarm.value();
  return {
    soeid: String(alarm.id),
    eventLevel: alarm.level,
    eventLevelName: levelNames[alarm.level],
    devId: device.id,
    devName: device.name,
    measureTag: alarm.tag,
    measureName: alarm.measureName,
    orgNo: device.orgNo,
    orgName: orgs.get(device.orgNo)?.orgName ?? '',
    alarmTime: formatTime(alarm.time),
    eventDesc: alarm.description,
    alarmValue: value,
    alarmJsonValue: JSON.stringify({ VALUE: value }),
    isReturn: alarm.isReturn,
    isProcessed: confirmedAt !== undefined,
    confirmTime: confirmedAt === undefined ? null : formatTime(confirmedAt),
    confirmContent: null,
    eventType: alarm.type,
    eventSort: String(alarm.type),
    eventSortName: alarm.typeName,
    isHold: true,
    appCodeName: moduleNames[alarm.appCode],
  };
}
