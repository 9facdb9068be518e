/** @jest-environment node */
import { createApp } from '../../app';
import { timeOf } from '../../world/clock';
import { resetDemoData } from '../../world/demoTable';
import { equipmentOf } from '../../world/equipment';
import { findUser } from '../../world/organisations';
import { serviceToken, signIn } from '../../world/signIns';

const app = createApp();

/**
 * Each request signs in anew, with a token issued at the faked time, so none grows old when the
 * test moves the clock.
 */
async function ask(path: string, body: object) {
  const token = serviceToken({ ...signIn(findUser('demo')!), kind: 'login', issued: Date.now() });
  const headers = { 'content-type': 'application/json', 'h-ds-accesskey': 'FAKEACCESSKEY000', 'h-ds-token': token };
  return (await app.request(`/${path}`, { method: 'POST', headers, body: JSON.stringify(body) })).json();
}

beforeEach(() => {
  // These three stay real because awaiting a request relies on them; faked, they would wait for a
  // clock that nobody advances.
  jest.useFakeTimers({ now: timeOf('2026-03-24 11:20:00'), doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] });
  resetDemoData();
});
afterEach(() => jest.useRealTimers());

// With settling day 25, the February of readings is closed on 24 March, and the March one closes
// as the clock moves to the 25th. Neither the report nor the curve for February may change by
// that.
test('a closed month of readings stays as it is when the next one begins', async () => {
  const room = equipmentOf('110001', 'SwitchRoom')[0]!.id;
  const report = { invokemethod: 'elemonthanalysis', pdfid: room, month: '2026-02', type: '2' };
  // The day follows the clock from 24 to 25. The 25th itself belongs to the next month of
  // readings, yet the curve must still be February's, as only the month named in the date counts.
  const loads = (day: number) => ({ subburos: ['110001'], settleDay: 25, month: `2026-02-${day}` });
  const figures = (day: number) =>
    Promise.all([
      ask('rest-service/newenergy/energyexfunction', report),
      ask('pdops-openservice/load/subburo/settleMonthPoints', loads(day)),
    ]);
  const before = await figures(24);
  // Makes sure there are figures at all, so that the comparison below does not pass on two empty
  // answers.
  expect(before).toMatchObject([{ deviceeleinfos: [{ xh: 1 }] }, { monthPointsList: [{ startDate: '2026-01-25' }] }]);
  jest.setSystemTime(timeOf('2026-03-25 11:20:00'));
  expect(await figures(25)).toEqual(before);
});
