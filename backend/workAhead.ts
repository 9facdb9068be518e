import { setTimeout as pause } from 'node:timers/promises';

import { bygoneOf } from './services/supply/electricityOf';
import { DAY, FIRST_DAY, startOfDay } from './world/clock';
import { TOP_ORG } from './world/organisations';
import { slicesOf } from './world/periods';
import { settle, settledStationsUnder } from './world/settlement';
import { lifetimeOf } from './world/solar';
import { stationsUnder } from './world/solarStations';
import { incomingBaysOf } from './world/supply';

/** In milliseconds, after each step: calls that have come in meanwhile go first. */
const BREATH = 10;

/** The sums over years that are kept once they are known, one customer's in each step. */
function* steps() {
  for (const bay of incomingBaysOf(TOP_ORG)) yield bygoneOf(bay);
  for (const station of stationsUnder(TOP_ORG)) yield lifetimeOf(station);
  const months = slicesOf({ from: FIRST_DAY, to: Date.now() }, 'month');
  for (const station of settledStationsUnder(TOP_ORG)) yield settle([station], months);
}

/** Adds up ahead, now and after each midnight, what would keep a screen waiting. A call that comes earlier does the rest itself. */
export async function workAhead(): Promise<never> {
  for (;;) {
    const tomorrow = startOfDay() + DAY;
    const work = steps();
    do await pause(BREATH, undefined, { ref: false });
    while (!work.next().done);
    await pause(Math.max(tomorrow - Date.now(), 0), undefined, { ref: false });
  }
}
