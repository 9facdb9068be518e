/** @jest-environment node */
import { timeOf } from '../../world/clock';
import { periodAt } from '../../world/periods';
import { billsOf, incomingBaysOf, loadRangesOf } from '../../world/supply';
import { electricityOf } from './electricityOf';

const BRANCH = '1100';

// Runs after a failure too, so the faked clock does not leak into another test.
afterEach(() => jest.useRealTimers());

test("a branch's month is that of its bills and loads, as the hours, days and months go by", () => {
  // The times only move forward: twice within one day, then over the end of June and on into July.
  // What is kept for a day must thus be used again, renewed at midnight, and moved to the next
  // month. Energies may differ by rounding, the highest loads not at all.
  jest.useFakeTimers({ now: timeOf('2026-06-30 03:00:00') });
  const bays = incomingBaysOf(BRANCH);
  for (const time of ['06-30 03:00', '06-30 23:50', '07-01 00:05', '07-01 18:00', '07-04 09:00']) {
    jest.setSystemTime(timeOf(`2026-${time}:00`));
    const month = periodAt('month');
    const lastMonth = periodAt('month', month.from - 1);
    const [lastLoads, loads] = loadRangesOf(bays, [lastMonth, month]);
    expect(electricityOf(BRANCH)).toMatchObject({
      curmonthele2: expect.closeTo(billsOf(bays, month).energy, 1),
      lastmonthele2: expect.closeTo(billsOf(bays, lastMonth).energy, 1),
      curmonthmaxfh: loads!.max,
      lastmonthmaxfh: lastLoads!.max,
    });
  }
});
