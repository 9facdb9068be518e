/*
 * Makes the demo's ledger of trips, spread over the branches and the current and three earlier
 * months. `seed` draws a time for each trip and `tripOf` fills in the rest from the equipment,
 * users and codes; the result is then sorted and numbered by time. One generator is shared by all
 * the draws, so adding or moving a draw changes those after it.
 */
import { range } from 'es-toolkit';

import { formatTime, timeOf, wallClock } from './clock';
import { codesOf } from './codes';
import { demoTable } from './demoTable';
import { childrenOf, equipmentOf } from './equipment';
import { childOrgs, findUser, TOP_ORG, users, type Org } from './organisations';
import { seeded, type Chance } from './seeded';

/** The rest of its fields are the app's own, kept as they came. */
export type Trip = Record<string, unknown> & { uuid: string; xh: number; createId: string; orgNo: string; tripTime: string };

/** Each with the code of whose fault it was. */
const causes = [
  ['用户侧电缆头击穿，过流保护动作', '10'],
  ['保护定值未及时调整，负荷高峰时误动', '20'],
  ['道路施工挖断电缆', '30'],
  ['雷击造成线路瞬时接地', '40'],
  ['大风刮起异物搭接导线', '40'],
  ['上级电网电压骤降，失压脱扣', '50'],
] as const;

/**
 * Undefined when the list has no such code.
 */
const nameOf = (type: string, code: string) => codesOf(type).find(({ value }) => value === code)?.name;

/**
 * The breaker and the busbar are picked from the children of the chosen substation, so the three
 * belong together. It needs a branch with a substation that has both. A spare switch has a power
 * cut of 0 hours.
 */
function tripOf({ orgNo, orgName }: Org, time: number, chance: Chance) {
  const substation = chance.pick(equipmentOf(orgNo, 'Substation'));
  const [reason, responsible] = chance.pick(causes);
  const spare = chance.pick(['0', '1']);
  const creator = chance.pick([findUser('demo'), [...users.values()].find(user => user.orgNo === orgNo)]);
  return {
    createId: creator?.userId ?? '',
    orgNo,
    orgName,
    tripTime: formatTime(time),
    switchName: chance.pick(childrenOf(substation.id).filter(({ className }) => className === 'GridBreaker')).name,
    voltagelevelid: '10',
    voltagelevelname: nameOf('Asset_DYDJ', '10'),
    substationId: String(substation.id),
    substationName: substation.name,
    switchLine: chance.pick(childrenOf(substation.id).filter(({ className }) => className === 'Busbar')).name,
    reason,
    responsibilityAscription: responsible,
    responsibilityAscriptionName: nameOf('AQSC_ZRGS', responsible),
    isSpareSwitch: spare,
    isSpareSwitchName: nameOf('YWFlag', spare),
    powerCutDurationHour: String(spare === '1' ? 0 : chance.between(0, 3)),
    powerCutDurationMinute: String(chance.between(1, 59)),
    powerCutDuration: String(chance.between(0, 59)),
  };
}

/** Of each branch: in this month, and in the three before it. */
const TRIPS_BY_MONTH = [2, 4, 1, 2];

function seed() {
  const chance = seeded(4107);
  const made = TRIPS_BY_MONTH.flatMap((count, back) => {
    const month = wallClock().startOf('month').subtract(back, 'month');
    // The current month ends now and not at its last day, so no trip lies in the future.
    const [from, to] = [timeOf(month), Math.min(timeOf(month.add(1, 'month')), Date.now())];
    // The time is drawn before `tripOf` runs, as arguments are evaluated from left to right. A
    // branch gets 2 + 4 + 1 + 2 = 9 trips.
    return childOrgs(TOP_ORG).flatMap(branch => range(count).map(() => tripOf(branch, from + chance.next() * (to - from), chance)));
  });
  // Text order is time order here because the text begins with the year; the work logs rely on
  // that form too. Numbers start at 1 with the oldest trip.
  const all: Trip[] = made
    .toSorted((one, other) => one.tripTime.localeCompare(other.tripTime))
    .map((trip, at) => ({ ...trip, uuid: `trip-${at + 1}`, xh: at + 1 }));
  // With numbers given without gaps, the length is also the highest `xh`.
  return { byId: new Map(all.map(trip => [trip.uuid, trip])), lastNumber: all.length };
}

export const trips = demoTable(seed);
