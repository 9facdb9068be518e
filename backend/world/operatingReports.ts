import { range } from 'es-toolkit';

import { alarmsUnder } from './alarms';
import { DAY, formatTime, HOUR } from './clock';
import { demoTable } from './demoTable';
import { flaws } from './flows/flaws';
import { repairs } from './flows/repairs';
import { leaveMessage } from './mailboxes';
import type { User } from './organisations';
import { sliceAt, type Span } from './periods';

const DAILY = { moduleType: 'pdm_daily_report', title: 'M月D日运行日报' };
const MONTHLY = { moduleType: 'pdm_month_report', title: 'M月运行月报' };

/** A report goes out on the morning after its period. */
const sentAt = ({ to }: Span) => to + 7 * HOUR;

/** Of the last week's days, and of last month: alarms are kept no longer. */
function dueReports() {
  const now = Date.now();
  const days = range(1, 8).map(back => ({ ...DAILY, ...sliceAt('day', now - back * DAY) }));
  const month = { ...MONTHLY, ...sliceAt('month', sliceAt('month', now).from - 1) };
  return [...days, month].filter(report => sentAt(report) <= now);
}

/** One that its reader has deleted does not come again. */
const delivered = demoTable(() => new Set<string>());

/** A message opens nothing, so each report tells its figures itself. */
export function deliverReports(user: User): void {
  const keyOf = ({ label }: { label: string }) => `${user.userNo} ${label}`;
  const due = dueReports().filter(report => !delivered().has(keyOf(report)));
  if (!due.length) return;

  const alarmed = alarmsUnder(user.orgNo).map(({ time }) => time);
  const [found, reported] = [flaws.distribution.list(user), repairs.list(user)].map(all => all.map(({ createdAt }) => createdAt));
  for (const report of due) {
    const count = (times: number[] = []) => times.filter(time => time >= report.from && time < report.to).length;
    const figures = `告警 ${count(alarmed)} 条，新增缺陷 ${count(found)} 项，抢修 ${count(reported)} 单`;
    leaveMessage(user.userNo, report.moduleType, `${user.orgName}${formatTime(report.from, report.title)}：${figures}。`, sentAt(report));
    delivered().add(keyOf(report));
  }
}
