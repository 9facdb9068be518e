/*
 * Tests the flows of flaws through their public methods: who has a record at each step, what a
 * step empties, which writes are refused, and what the demo data holds. The first three tests
 * build their own records in the `safeProduction` flow with `save`, `send` and `add`; the last
 * reads the seeded ones of each flow.
 */
import { resetDemoData } from './demoTable';
import { flaws, type Flaw } from './flows/flaws';
import { mailboxOf } from './mailboxes';
import { findUser } from './organisations';
import { mayActOn, tasksOf } from './workflows';

// The tests file records and count messages, so what one leaves behind must not reach the next.
beforeEach(resetDemoData);

const [demo, reviewer, customer] = ['demo', 'demomfa', 'democustomer'].map(userNo => findUser(userNo)!);
const flow = flaws.safeProduction;
/**
 * Names the person for elimination and the reviewer in advance. Without `arrangeXqrId` the first
 * send is refused, as a test below shows.
 */
const report: Flaw = { factoryId: '1100', arrangeXqrId: 'demo', shFlag: 'true', bmshrId: 'demomfa' };

test('a flaw goes from hand to hand, and back where a step fails it', () => {
  let record = flow.save(report, demo!);
  // A row says who sends, with which fields, and the status that must follow. The way includes a
  // failed review and a failed acceptance, so two steps are reached a second time.
  const way: [by: typeof demo, Flaw, string][] = [
    [demo, {}, 'QXSH'],
    [reviewer, { bmshjg: '0' }, 'QXTB'],
    [demo, {}, 'QXSH'],
    [reviewer, { bmshjg: '1', sbFlag: 'true', sbshrId: 'demo' }, 'QXSB'],
    [demo, { ldshjg: '1' }, 'QXXQ'],
    [demo, { postYsrId: 'demomfa' }, 'QXYS'],
    [reviewer, { ysjr: '0' }, 'QXXQ'],
    [demo, {}, 'QXYS'],
    [reviewer, { ysjr: '1' }, 'END'],
  ];
  // Asks the to-do list, while the loop also asks `mayActOn`; the two must name the same person.
  const whoHasIt = () => [demo, reviewer].filter(user => tasksOf(user!, [flow.code]).some(task => task.businessKey === record.uuid));
  for (const [user, fields, status] of way) {
    expect(whoHasIt()).toEqual([user]);
    expect([demo, reviewer].filter(other => mayActOn(record.uuid, other!))).toEqual([user]);
    // The last returned record is sent again because it carries the current `uuid` and `status`;
    // an older status would be refused.
    record = flow.send({ ...record, ...fields }, user!);
    expect(record.status).toBe(status);
  }
  expect(whoHasIt()).toEqual([]);
  // The reviewer's turn came twice at `QXSH` and twice at `QXYS`, which makes four messages. The
  // first `save` leaves none, as only a send tells people.
  expect(mailboxOf('demomfa').filter(({ messageContent }) => messageContent.includes(record.flawNo!))).toHaveLength(4);
  expect(() => flow.save(record, demo!)).toThrow('已结束');
});

test('a failed acceptance is there for the eliminator to read, and gone when the flaw comes to be accepted again', () => {
  // `add` files the record straight at the acceptance step, without the steps before it. With
  // `postYsrId` set to demo, one user can play both parts.
  const { record } = flow.add({ ...report, postYsrId: 'demo', xqTime: '2024-03-01 08:00' }, { author: 'demo', status: 'QXYS' });
  const failed = flow.send({ ...record, ysjr: '0', ysqk: '仍有渗油', ysTime: '2024-03-02 08:00' }, demo!);
  // Sent back, the record keeps the remark that explains the failure but loses the time of the
  // elimination, which has to be done again.
  expect([failed.ysqk, failed.xqTime]).toEqual(['仍有渗油', undefined]);
  const again = flow.send(failed, demo!);
  expect([again.ysjr, again.ysqk, again.ysTime]).toEqual([undefined, undefined, undefined]);
});

test('a write that is refused changes nothing', () => {
  const draft = flow.save(report, demo!);
  const sent = flow.send(draft, demo!);
  // A deep copy, so that a change made inside the kept records would show in the comparison at the
  // end.
  const before = structuredClone(flow.list(demo!));
  // `draft` still has the status from before the send, which no longer matches the kept record.
  expect(() => flow.send(draft, demo!)).toThrow('已不在此环节');
  expect(() => flow.save({ ...sent, qxxxms: 'x' }, demo!)).toThrow('不是当前环节的处理人');
  expect(() => flow.get(sent.uuid, customer!)).toThrow('不存在');
  // Refused while the next step is being worked out, before anything is kept, so the new `sbFlag`
  // must not show up in the list.
  expect(() => flow.send({ ...sent, sbFlag: 'true' }, reviewer!)).toThrow('请选择接收人');
  // Without a `uuid` this would be a new record; the final comparison proves that none was added.
  expect(() => flow.send({ factoryId: '1100' }, demo!)).toThrow('请选择安排消缺人');
  expect(flow.list(demo!)).toEqual(before);
});

test.each(Object.entries(flaws))(
  'the demo has more than a page of %s flaws, at every step and level, and none from the future',
  (line, kept) => {
    const all = kept.list(demo!);
    const distinct = (name: 'status' | 'flawLevel') => new Set(all.map(({ record }) => record[name])).size;
    expect(all.length).toBeGreaterThan(20);
    // Counts the distinct values among what demo may see: four statuses for `distribution`, six
    // for the others, and three levels for each.
    expect([distinct('status'), distinct('flawLevel')]).toEqual([line === 'distribution' ? 4 : 6, 3]);
    expect(Math.max(...all.map(({ movedAt }) => movedAt))).toBeLessThan(Date.now());
    expect(kept.tasksOf(demo!).length).toBeGreaterThan(2);
  },
);
