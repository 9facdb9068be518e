/** @jest-environment node */
import { sum, sumBy } from 'es-toolkit';

import { createApp } from '../../app';
import { alarmsUnder, currentAlarmsUnder } from '../../world/alarms';
import { DAY, timeOf } from '../../world/clock';
import { resetDemoData } from '../../world/demoTable';
import { findUser } from '../../world/organisations';
import { signIn } from '../../world/signIns';
import { normalRateOf, PD_MANAGEMENT } from './enterprises';

/**
 * The tests that move the clock count from here, and the curves at the end stop the day before.
 */
const NOW = timeOf('2026-07-15 11:20:00');
const HANDLING = 'pdm-microservice-business/pdm/hiddenDanger';

const app = createApp();

/**
 * The clock is faked before the data is reset, so that data made afterwards counts from the new
 * time. Ticks, microtasks and setImmediate stay real, since faked ones would wait to be advanced
 * and the awaited requests could hang.
 */
function startAt(now: number) {
  jest.useFakeTimers({ now, doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] });
  resetDemoData();
}
beforeEach(() => startAt(NOW));
afterEach(() => jest.useRealTimers());

/** Gives the list or entity of a reply, or else its message. */
async function ask(userNo: string, path: string, query: Record<string, string> = {}) {
  // A path that names its own service is used as it is; a short one is put under PD_MANAGEMENT.
  const url = `/bsgw/${path.includes('-business/') ? path : `${PD_MANAGEMENT}/${path}`}?${new URLSearchParams(query)}`;
  const reply = await app.request(url, { method: 'POST', headers: { cookie: `SESSION=${signIn(findUser(userNo)!).session}` } });
  const { data } = await reply.json();
  // The check by in keeps an entity of null apart from a missing one: null is a result, while a
  // reply without an entity gives its message.
  return data.list ?? ('entity' in data ? data.entity : data.message);
}

const figuresOf = async (userNo: string) => ({
  alarms: sum(Object.values<number>(await ask(userNo, 'alarm/overview'))),
  hazards: await ask(userNo, 'hiddenDanger/getHdNum'),
  transformers: await ask(userNo, 'inverter//getInverterNormalRate'),
  terminals: await ask(userNo, 'dcu/getOnlineRate'),
  powerFactors: await ask(userNo, 'pft/getNormalRate'),
});

/**
 * The reply groups the rows by company. Each row takes its factoryId along, so that it can be sent
 * on as the query of the handling calls.
 */
async function rowsOf(userNo: string, type: string): Promise<Record<string, string>[]> {
  const groups: { factoryId: string; yhList: object[] }[] = await ask(userNo, 'hiddenDanger/getYhList', { type });
  return groups.flatMap(({ factoryId, yhList }) => yhList.map(row => ({ ...row, factoryId })));
}

test.each(['2026-01-01 00:10:00', '2026-04-20 12:00:00', '2026-07-15 11:20:00', '2026-10-01 09:30:00'])(
  'at %s the branch has something wrong in every figure, and its one customer nothing',
  async time => {
    // Replaces the start made by beforeEach, so that the data belongs to this time.
    startAt(timeOf(time));
    const { alarms, hazards, ...rates } = await figuresOf('demonew');
    expect(Math.min(alarms, hazards)).toBeGreaterThan(0);
    // A rate of null fails the comparison too, and an unwanted rate shows up with its name when
    // the test fails.
    expect(Object.entries(rates).filter(([, rate]) => !(rate > 50 && rate < 100))).toEqual([]);
    expect(await figuresOf('demowell')).toEqual({ alarms: 0, hazards: 0, transformers: 100, terminals: 100, powerFactors: 100 });
  },
);

test('each figure is that of the list behind it', async () => {
  // The share of normal rows in percent, which closeTo compares to within 0.05.
  const normalShare = (rows: Record<string, string>[], field: string) =>
    (100 * rows.filter(row => row[field] === '正常').length) / rows.length;
  expect(await figuresOf('demonew')).toMatchObject({
    alarms: currentAlarmsUnder('1100').length,
    hazards: sumBy<{ num: number }>(await ask('demonew', 'hiddenDanger/overview'), ({ num }) => num),
    transformers: expect.closeTo(normalShare(await ask('demonew', 'inverter/getInverterList'), 'alarmstatus'), 1),
    terminals: expect.closeTo(normalShare(await ask('demonew', 'dcu/getDcuList'), 'status'), 1),
  });
});

test('each count of alarms is that of its level, and the level without a count is found only in the history', async () => {
  expect(alarmsUnder('1100').some(({ level }) => level === 0)).toBe(true);
  for (const days of [0, 9]) {
    jest.setSystemTime(NOW + days * DAY);
    // The levels run from 3 down to 0. The fixed 0 in the comparison stands against the last of
    // them: no current alarm may have level 0, though the history holds some.
    const listed = [3, 2, 1, 0].map(level => currentAlarmsUnder('1100').filter(alarm => alarm.level === level).length);
    const { yzAlarmCount, ptAlarmCount, qwAlarmCount } = await ask('demonew', 'alarm/overview');
    expect([yzAlarmCount, ptAlarmCount, qwAlarmCount, 0]).toEqual(listed);
  }
});

test('a rate is null without rows, and not 100 while one in thousands is abnormal', () => {
  expect(normalRateOf([], Boolean)).toBeNull();
  // Of the numbers 0 to 4999 only 0 is falsy. That makes 4999 of 5000, or 99.98 percent, which
  // would round to 100.0 with one decimal, so 99.9 is expected.
  expect(normalRateOf([...Array(5000).keys()], Boolean)).toBe(99.9);
});

test('a type counts its rows, a row its events, and each event is beyond its limit when it fires', async () => {
  const types = await ask('demonew', 'hiddenDanger/overview');
  expect(types.length).toBeGreaterThanOrEqual(4);
  for (const { type, num } of types) {
    const rows = await rowsOf('demonew', type);
    expect(rows).toHaveLength(num);
    for (const row of rows.slice(0, 4)) {
      const events = await ask('demonew', `${HANDLING}/v2/handle/queryYhclEventList`, row);
      expect(events).toHaveLength(Number(row.num));
      // The time at which an event fires has to be among the points marked for its first tag.
      for (const { tags, hdPointMap, occurrenceTime } of events) expect(hdPointMap[tags[0].tag]).toContain(occurrenceTime);
    }
  }
});

test('a handling takes its row away, an ignored one returns, and what may not be handled is refused', async () => {
  const handle = (row: object | undefined, handling: Record<string, string>, userNo = 'demonew') =>
    ask(userNo, `${HANDLING}/handle/batchHandleEvent`, { ...row, ...handling });
  const shownIds = async () => (await rowsOf('demonew', '02')).map(({ devId }) => devId);
  // Both have fired within the last days, so they are still of the last month when the test ends.
  const rows = await rowsOf('demonew', '02');
  // One row from each of two companies: the first will be ignored for a time, the second handled
  // with another result.
  const [ignored, suspended] = ['11000101', '11000301'].map(id => rows.find(({ factoryId }) => factoryId === id));

  // The two refused calls come first and must leave the row as it is, or the third couldn't
  // succeed.
  expect(await handle(ignored, { result: '40' })).toBe('参数错误：result');
  expect(await handle(ignored, { result: '20' }, 'demowell')).toBe('企业不存在或无权查看');
  expect(await handle(ignored, { result: '10', ignoreDays: '3' })).toBe('处理成功');
  // The days are sent here as well, but with result 20 they bring nothing back: the row is still
  // away when they are over.
  expect(await handle(suspended, { result: '20', ignoreDays: '3' })).toBe('处理成功');
  expect(await handle(ignored, { result: '30' })).toBe('该隐患已被处理');
  expect(await shownIds()).toHaveLength(rows.length - 2);

  // Exactly the three days of ignoreDays later, when the ignored row has to be back.
  jest.setSystemTime(NOW + 3 * DAY);
  expect(await shownIds()).toContain(ignored?.devId);
  expect(await shownIds()).not.toContain(suspended?.devId);
});

// One day holds a point every 5 seconds, 86,400 / 5 = 17,280. Seven days, both ends included, hold
// one a minute, 7 × 1,440 = 10,080.
test.each([
  ['2026-07-14', 17_280],
  ['2026-07-08', 10_080],
])('a second-level curve from %s to yesterday has %i points without a gap', async (dateStrstart, count) => {
  const query = { id: '11001006', measuretag: 'GEN_Ua', dateStrstart, dateStrend: '2026-07-14' };
  const { data } = await ask('demowell', 'externormal-microservice-business/common/queryRealTimeHisMeasureData', query);
  // Points without a value aren't counted, so a gap would lower the number.
  expect(data.filter(({ value }: { value?: string }) => value)).toHaveLength(count);
});
