import { range } from 'es-toolkit';

import { formatTime, HOUR, timeOf, wallClock } from './clock';
import { demoTable } from './demoTable';
import { findUser, orgs } from './organisations';

interface Message {
  uuid: string;
  moduleType: string;
  messageContent: string;
  createTime: string;
}

const DAILY_REPORTS = 7;
const MONTHLY_REPORTS = 2;

/** What everybody is told by the calendar, the latest first. Other messages come from the records that wait for somebody. */
function noticesOf(userNo: string): Message[] {
  const unit = orgs.get(findUser(userNo)?.orgNo ?? '')?.orgName ?? '';
  // They are sent at seven in the morning.
  const shown = wallClock(Date.now() - 7 * HOUR);
  const [day, month] = [shown.startOf('day'), shown.startOf('month')];
  const notice = (moduleType: string, sent: typeof day, messageContent: string): Message => ({
    uuid: `${userNo}-${moduleType}-${sent.format('YYYYMMDD')}`,
    moduleType,
    messageContent,
    createTime: formatTime(timeOf(sent) + 7 * HOUR, 'YYYY-MM-DD HH:mm'),
  });
  return [
    ...range(DAILY_REPORTS)
      .map(back => day.subtract(back, 'day'))
      .map(sent => notice('pdm_daily_report', sent, `${unit}${sent.subtract(1, 'day').format('M月D日')}运行日报已生成，请查阅。`)),
    ...range(MONTHLY_REPORTS)
      .map(back => month.subtract(back, 'month'))
      .map(sent => notice('pdm_month_report', sent, `${unit}${sent.subtract(1, 'month').format('M月')}运行月报已生成，请查阅。`)),
    notice('aqsc_tb', month, `请在月底前填报${month.format('M月')}安全生产月度检查表。`),
  ].sort((one, other) => other.createTime.localeCompare(one.createTime));
}

/** By user number. */
const mailboxes = demoTable(() => new Map<string, Message[]>());

export function mailboxOf(userNo: string): Message[] {
  const mailbox = mailboxes().get(userNo) ?? noticesOf(userNo);
  mailboxes().set(userNo, mailbox);
  return mailbox;
}

const posted = demoTable(() => ({ count: 0 }));

export function leaveMessage(userNo: string, moduleType: string, messageContent: string, at = Date.now()): void {
  const uuid = `message-${++posted().count}`;
  const createTime = formatTime(at, 'YYYY-MM-DD HH:mm');
  const mailbox = mailboxOf(userNo);
  mailbox.splice(mailbox.filter(other => other.createTime > createTime).length, 0, { uuid, moduleType, messageContent, createTime });
}

export function deleteMessages(userNo: string, uuids: readonly string[]): void {
  const kept = mailboxOf(userNo).filter(({ uuid }) => !uuids.includes(uuid));
  mailboxes().set(userNo, kept);
}
