/*
 * Holds the table of workflows against itself, the app's routes and the demo backend, so that a
 * new row is checked without a test of its own.
 */
import { mailboxOf } from '~/backend/world/mailboxes';
import { demoAccounts, findUser } from '~/backend/world/organisations';
import { deliverMessages, mayActOn, tasksOf } from '~/backend/world/workflows';
import { hasRoute } from '~/core/testing/hasRoute';

import { badgeOfMessage, kindOfTask, workflowKinds } from './workflowKinds';

const kinds = Object.values(workflowKinds);
const codes = kinds.flatMap(({ screens = {} }) => Object.keys(screens));

// Lookups take the first row that matches, so a code or message kind in two rows would never reach
// the second.
test('each flow code and each kind of message belongs to one workflow, whose screens exist', () => {
  const messages = kinds.flatMap(kind => kind.messages ?? []);
  expect([codes, messages]).toEqual([[...new Set(codes)], [...new Set(messages)]]);
  expect(kinds.flatMap(({ screens = {} }) => Object.values(screens)).filter(screen => !hasRoute(screen))).toEqual([]);
});

test('what nobody knows still has looks', () => {
  // Plain objects inherit `constructor`, so a lookup that didn't ask for own keys would find a
  // workflow here.
  expect(kindOfTask('constructor')).toEqual({ label: '', color: '#4997F5' });
  expect(badgeOfMessage('unknown')).toEqual({ label: '工单', color: '#4997F5' });
  // A badge replaces only what it names: here the colour, while the label stays; for `pdm_tsdgzp`
  // it is the label.
  expect(badgeOfMessage('repair')).toEqual({ label: '抢修', color: '#F07518' });
  expect(badgeOfMessage('pdm_tsdgzp').label).toBe('工单');
});

describe('in the demo world', () => {
  const demo = findUser('demo')!;
  // Rows without screens, such as `QUICK`, have no tasks to compare and are left out.
  const withTasks = Object.entries(workflowKinds).flatMap(([name, { screens, messages = [] }]) =>
    screens ? [{ name, flowCodes: Object.keys(screens), messages }] : [],
  );
  beforeAll(deliverMessages);

  test('each flow code has a task', () => {
    expect(codes.filter(code => !tasksOf(demo, [code]).length)).toEqual([]);
  });

  test.each(withTasks)('the tasks and messages of $name are about records that wait for their reader', ({ flowCodes, messages }) => {
    // Takes the record number out of each message, two or more capitals and eleven digits; a
    // message without one yields undefined.
    const numbersToldTo = (userNo: string) =>
      mailboxOf(userNo)
        .filter(({ moduleType }) => messages.includes(moduleType))
        .map(({ messageContent }) => /[A-Z]{2,}\d{11}/.exec(messageContent)?.[0]);
    // A workflow with message kinds must have told something, or the comparison below would pass
    // on an empty list.
    expect(numbersToldTo('demo').length > 0).toBe(messages.length > 0);

    for (const [userNo] of demoAccounts) {
      const user = findUser(userNo)!;
      const tasks = tasksOf(user, flowCodes);
      expect(tasks.filter(({ businessKey }) => !mayActOn(businessKey, user))).toEqual([]);
      // This goes one way: every number told must be among the user's tasks, but a task may have
      // no message.
      expect(tasks.map(({ taskNo }) => taskNo)).toEqual(expect.arrayContaining(numbersToldTo(userNo)));
    }
  });
});
