import { resetDemoData } from '../../world/demoTable';
import { patrols, wholeTask } from '../../world/flows/patrols';
import { findUser, type User } from '../../world/organisations';
import { tasksOf } from '../../world/workflows';

const [demo, reviewer] = ['demo', 'demomfa'].map(findUser) as [User, User];

beforeEach(resetDemoData);

test('anybody walks a route, only the reviewer reviews it, and a failed review sends it back', () => {
  const flow = patrols.safeProduction;
  const { uuid } = flow.add({ factoryId: '1100', xsrId: 'demo' }, { author: 'demo', status: '1' }).record;
  expect(flow.send({ uuid, status: '1', shrId: 'demomfa' }, reviewer).status).toBe('2');
  expect(() => flow.save({ uuid, status: '1' }, demo)).toThrow('已不在此环节');
  expect(() => flow.send({ uuid, status: '2', shjlFlag: '1', gdrId: 'demo' }, demo)).toThrow('处理人');
  expect(flow.send({ uuid, status: '2', shjlFlag: '0' }, reviewer).status).toBe('1');
  expect(tasksOf(demo, [flow.code])[0]?.businessKey).toBe(uuid);
});

test.each(['safeProduction', 'standard', 'pv'] as const)('the routes of the line %s can all be walked or reviewed', line => {
  const flow = patrols[line];
  for (const filed of flow.list(demo).slice(0, 12)) {
    const { status, xslxlist = [], xslxsfsm, scanlist, curXslxIndex } = wholeTask(flow, filed);
    const reached = status > '1' ? xslxlist.length : 0;
    expect(xslxlist.length).toBeGreaterThanOrEqual(3);
    expect([curXslxIndex, scanlist?.length]).toEqual([reached, xslxsfsm ? reached : 0]);
  }
});
