/*
 * Checks how visits are recorded, from the plain recorder and the tracking of screens up to the
 * stat that components get from its provider. The first two run on functions that only write down
 * what they are given; the last is drawn, and its requests are read from `calls.sent`. Timers are
 * fake, so a test passes the ten-second gap and the pauses between attempts by moving the clock.
 */
import { useEffect } from 'react';

import { getLoginToken, setLoginToken } from '~/core/login/loginToken';
import { calls, draw, settle } from '~/core/testing/draw';
import { getServiceModule } from '~/services/registry/registry';

import { createRecorder, type BehaviorRecord } from './createRecorder';
import { createVisits, getRouteNameStack, type RouteRecord, type ScreenState } from './createVisits';
import { recordOfModule, recordOfRoute } from './routeRecords';
import { StatProvider } from './StatProvider';
import { useStat, type Stat } from './useStat';

beforeEach(() => jest.useFakeTimers());

/**
 * `state` is read anew at each call, so a test signs the user out or cuts the connection by
 * changing its fields. `sent` gets one entry per attempt, failed ones included, because the batch
 * is noted before the error is thrown.
 */
function begin() {
  const sent: (readonly string[])[] = [];
  const state = { isSignedIn: true, isOnline: true };
  const recorder = createRecorder({
    client: { clientOs: 'android 34', clientType: 'QVZ', clientScreenResolution: '1 x 1' },
    getUser: () => (state.isSignedIn ? { sessionId: 'hash', userNo: 'demo' } : undefined),
    async save(records: readonly BehaviorRecord[]) {
      sent.push(records.map(({ behaviorPath, exitTime }) => (exitTime ? behaviorPath : `${behaviorPath} still open`)));
      if (!state.isOnline) throw new Error('offline');
    },
  });
  return { recorder, sent, state };
}

describe('records', () => {
  it('travel at once after a quiet spell, and together from then on', async () => {
    const { recorder, sent } = begin();
    for (const name of ['one', 'two', 'three']) {
      const close = recorder.record({ path: ['home', name] });
      await jest.advanceTimersByTimeAsync(1000);
      close();
      // The second call finds the record no longer open, so it neither queues it again nor asks
      // for an upload.
      close();
    }
    // `one` closes after 1 s and goes at once, which starts the gap; `two` and `three` close after
    // 2 s and 3 s and wait for its end at 11 s.
    expect(sent).toEqual([['home > one']]);
    await jest.advanceTimersByTimeAsync(10_000);
    expect(sent).toEqual([['home > one'], ['home > two', 'home > three']]);
  });

  it('wait for the next ones when they cannot be sent', async () => {
    const { recorder, sent, state } = begin();
    state.isOnline = false;
    recorder.record({ path: ['one'] })();
    await jest.advanceTimersByTimeAsync(20_000);
    // The attempts come at once, after 500 ms and 1000 ms after that. Then the record stays in the
    // queue, and the end of the gap sends nothing, since nothing else was closed meanwhile.
    expect(sent).toEqual([['one'], ['one'], ['one']]);
    state.isOnline = true;
    // Its own closing function is not called: `flush` closes it and puts it behind `one`.
    recorder.record({ path: ['two'] });
    recorder.flush();
    expect(sent.at(-1)).toEqual(['one', 'two']);
    // Lets the save settle, which empties the queue. Without this the next flush would abort it
    // and send both records again.
    await jest.advanceTimersByTimeAsync(0);
    recorder.flush();
    expect(sent).toHaveLength(4);
  });

  it('are made of nobody who is signed out', async () => {
    const { recorder, sent, state } = begin();
    state.isSignedIn = false;
    // There is a function to call even without a user; it does nothing.
    recorder.record({ path: ['one'] })();
    recorder.flush();
    expect(sent).toEqual([]);
  });
});

/** The legacy stack: its tabs, one of them chosen, and what lies above. */
const stack = (tab: string | undefined, ...above: string[]): ScreenState => ({
  routes: [
    { name: '(tabs)', state: tab ? { type: 'tab', index: 1, routes: [{ name: 'index' }, { name: tab }] } : undefined },
    ...above.map(name => ({ name })),
  ],
  index: above.length,
  type: 'stack',
});

// In the first row `(tabs)` has no state and counts as `index`; in the last only the `screen`
// param tells what is shown.
it.each<[string, ScreenState, string[]]>([
  ['the first tab before any was chosen', stack(undefined), ['index']],
  ['the chosen tab and what lies on it, without groups', stack('todo', '(alarm)/AlarmDetail'), ['todo', 'AlarmDetail']],
  ['a feature that has not drawn its own screens yet', { routes: [{ name: '(pv)', params: { screen: 'HomePage' } }] }, ['HomePage']],
])('the screens are %s', (_, state, names) => {
  expect(getRouteNameStack(state)).toEqual(names);
});

test('visits open and close with the screens', () => {
  const log: string[] = [];
  const visit = createVisits(({ path, group, module }) => {
    const name = path!.join(' > ');
    log.push(`${name} (${group}/${module})`);
    return () => log.push(`end of ${name}`);
  }, recordOfRoute);
  const after = (state: ScreenState, hinted?: RouteRecord) => {
    // Emptied first, so that each step shows just what it opened and closed itself.
    log.length = 0;
    visit(state, hinted);
    return [...log];
  };

  expect(after(stack(undefined))).toEqual(['首页 (系统/首页)']);
  expect(after(stack('index', 'Monitor'))).toEqual(['首页 > 实时监控 (配电运维/实时监控)']);
  expect(after(stack('index', 'Monitor'))).toEqual([]);
  expect(after(stack('index'))).toEqual(['end of 首页 > 实时监控']);
  // A screen that no module names counts for the one that was just opened, and else for none.
  const energy = recordOfModule(getServiceModule('EnergyState'));
  expect(after(stack('index', 'EnergyState'), energy)).toEqual(['首页 > 用能 (配电运维/用能)']);
  expect(after(stack('index', 'EnergyState', 'LoadAnalysis'))).toEqual([]);
  // The lowest screen differs, so all above it end too, closed from the bottom up.
  expect(after(stack('todo'))).toEqual(['end of 首页', 'end of 首页 > 用能', '待办 (系统/待办)']);
  expect(after({ routes: [] })).toEqual(['end of 待办']);
});

/** Whatever the test records from now on goes to the service. */
async function openStat() {
  let stat: Stat | undefined;
  const Visitor = () => {
    const own = useStat();
    // Hands the stat to the test once the component is mounted; `void` keeps the effect from
    // returning a value that React would take for a cleanup.
    useEffect(() => void (stat = own), [own]);
    return null;
  };
  await draw({
    index: () => (
      <StatProvider>
        <Visitor />
      </StatProvider>
    ),
  });
  return stat!;
}

const sent = () => calls.sent.filter(line => line.includes('batch-save'));

test('what is sent tells sign-ins apart and gives no token away', async () => {
  const { record, flush } = await openStat();
  record({ path: ['首页'] });
  await settle(flush);
  expect(sent()[0]).toMatch(/"sessionId":"[0-9a-f]{64}"/);
  expect(sent()[0]).toContain('"userNo":"demo"');
  expect(sent()[0]).not.toContain(getLoginToken());
});

test('what is on its way when its user signs out is not sent again under the next', async () => {
  const { record, flush } = await openStat();
  calls.slow = ['batch-save'];
  record({ path: ['首页'] });
  await settle(flush);
  await settle(() => setLoginToken('next'), 5000);
  await settle(flush, 5000);
  // A record still in the queue after the change of login would have gone out with the second
  // flush and made this two.
  expect(sent()).toHaveLength(1);
});
