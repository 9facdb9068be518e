/*
 * Checks, at three awkward moments, that the demo's open flaws, repairs, patrols and fault records
 * were all created within the current week, month and year, and none in the future.
 */
import { timeOf } from './clock';
import { startOfDateLimit } from './dateLimit';
import { resetDemoData } from './demoTable';
import { flaws } from './flows/flaws';
import { patrols } from './flows/patrols';
import { faultRecords, repairs } from './flows/repairs';
import { findUser } from './organisations';

afterEach(() => jest.useRealTimers());

// The first minutes of a week, the first of a month on a Wednesday, and a Sunday night.
test.each(['2026-03-16 00:03', '2026-04-01 09:00', '2026-03-22 23:00'])('at %s every period holds all that is still open', now => {
  // The clock is set before the reset, so that the tables are built anew for the faked time.
  jest.useFakeTimers({ now: timeOf(now) });
  resetDemoData();
  const demo = findUser('demo')!;
  const open = [
    flaws.distribution.list(demo).filter(({ record }) => record.status !== 'END'),
    repairs.list(demo).filter(({ record }) => record.status !== 'end'),
    patrols.distribution.list(demo).filter(({ record }) => record.status !== '4'),
    faultRecords.list(demo).filter(({ record }) => record.clResult !== '10'),
  ];
  // The latest start is the strictest: on Wednesday 1 April it is that midnight, not Monday 30
  // March.
  const start = Math.max(...[0, 1, 2].map(startOfDateLimit));
  for (const records of open) {
    // Without this an empty list would pass the next check.
    expect(records.length).toBeGreaterThan(5);
    expect(records.filter(({ createdAt }) => createdAt < start || createdAt > Date.now())).toEqual([]);
  }
});
