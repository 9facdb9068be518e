import { hasRoute } from '~/core/testing/hasRoute';

import { badgeOfMessage, kindOfTask, workflowKinds } from './workflowKinds';

const kinds = Object.values(workflowKinds);
const codes = kinds.flatMap(({ screens = {} }) => Object.keys(screens));

test('each flow code and each kind of message belongs to one workflow, whose screens exist', () => {
  const messages = kinds.flatMap(kind => kind.messages ?? []);
  expect([codes.length, new Set(codes).size]).toEqual([23, 23]);
  expect([messages.length, new Set(messages).size]).toEqual([18, 18]);
  expect(kinds.flatMap(({ screens = {} }) => Object.values(screens)).filter(screen => !hasRoute(screen))).toEqual([]);
});

test('what nobody knows still has looks', () => {
  expect(kindOfTask('constructor')).toEqual({ label: '', color: '#4997F5' });
  expect(badgeOfMessage('unknown')).toEqual({ label: '工单', color: '#4997F5' });
  expect(badgeOfMessage('repair')).toEqual({ label: '抢修', color: '#F07518' });
  expect(badgeOfMessage('pdm_tsdgzp').label).toBe('工单');
});
