/*
 * Follows one reader's mailbox through three days on a fake clock. Each reading sets the time,
 * delivers what is due and empties the mailbox again, so a report that came back after being
 * deleted would show up in the next reading.
 */
import { timeOf } from './clock';
import { resetDemoData } from './demoTable';
import { equipmentOf } from './equipment';
import { repairs } from './flows/repairs';
import { deleteMessages, mailboxOf } from './mailboxes';
import { deliverReports } from './operatingReports';
import { findUser } from './organisations';
import { switchBreaker } from './plant/breakers';

afterEach(() => jest.useRealTimers());

test("a day's report comes once, the next morning, and counts what happened to its reader", () => {
  const reader = findUser('demowell')!;
  const readAt = (time: string) => {
    jest.setSystemTime(timeOf(time));
    deliverReports(reader);
    const texts = mailboxOf('demowell').map(({ messageContent }) => messageContent.replace(reader.orgName, ''));
    deleteMessages(
      'demowell',
      mailboxOf('demowell').map(({ uuid }) => uuid),
    );
    return texts;
  };
  jest.useFakeTimers();
  resetDemoData();
  expect(readAt('2026-03-17 10:00')).toContainEqual(expect.stringMatching(/^2月运行月报：告警 0 条/));
  expect(readAt('2026-03-18 10:00')).toHaveLength(1);

  // The clock still stands at 10:00 on 18 March, so both events belong to that day. Customer
  // 110001 gets the same, yet the expected text counts one of each: another customer's events stay
  // out.
  for (const orgNo of [reader.orgNo, '110001']) {
    switchBreaker(equipmentOf(orgNo, 'Bay')[1]!, false);
    repairs.add({ factoryId: String(equipmentOf(orgNo, 'FactoryStation')[0]?.id) }, { author: 'demo' });
  }
  expect(readAt('2026-03-19 06:59')).toEqual([]);
  expect(readAt('2026-03-19 07:00')).toEqual(['3月18日运行日报：告警 1 条，新增缺陷 0 项，抢修 1 单。']);
});
