/*
 * Turns the opening of a breaker into a push message about the first current alarm of that device;
 * a closing breaker, or one without such an alarm, sends nothing.
 */
import { currentAlarmsUnder } from '../../world/alarms';
import type { Equipment } from '../../world/equipment';
import { findUser, orgsUnder } from '../../world/organisations';
import { onBreakerChange } from '../../world/plant/breakers';
import { sendPush } from '../push';
import { alarmRecord } from './alarmRecord';

function announce({ id, orgNo }: Equipment, closed: boolean) {
  const alarm = !closed && currentAlarmsUnder(orgNo).find(({ device }) => device.id === id);
  if (!alarm) return;
  const { eventLevelName, orgName } = alarmRecord(alarm);
  // An account qualifies when the breaker's organisation is among those under its user's own.
  const maySee = (account: string) => orgsUnder(findUser(account)?.orgNo ?? '').some(org => org.orgNo === orgNo);
  sendPush({ title: `${eventLevelName}告警：${alarm.description}`, body: orgName, service: 'alarm' }, maySee);
}

/** Nothing but a breaker raises an alarm while the demo runs. */
export default () => onBreakerChange(announce);
