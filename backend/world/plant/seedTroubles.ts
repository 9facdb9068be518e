import { DAY, dayNumber, HOUR, MINUTE, SECOND, startOfDay } from '../clock';
import type { ClassName, Equipment } from '../equipment';
import { noise } from '../noise';
import { seeded, type Chance } from '../seeded';
import { addOpening } from './breakers';
import { addEpisode, episodesOf, type EpisodeKind } from './episodes';

/** Here nothing is ever wrong. */
const WELL_CUSTOMER = '110010';
/** Its PV station always runs. */
const SUNNY_CUSTOMER = '110003';

/** Far enough for the whole of last month. */
const DAYS_BACK = 63;

type Trouble = [kind: EpisodeKind, on: ClassName, lowest: number, highest: number];

const passing: Trouble[] = [
  ['overload', 'Bay', 1.1, 1.3],
  ['overload', 'Bay', 1.1, 1.3],
  ['lowVoltage', 'PowerTransformer', 186, 194],
  ['hotCable', 'Bay', 74, 92],
  ['hotCable', 'PowerTransformer', 74, 88],
  ['earthFault', 'FaultIndicator', 12, 30],
  ['leakage', 'Bay', 340, 780],
  ['lostLink', 'COMMMETER', 0, 0],
  ['lostLink', 'COMMTERM', 0, 0],
  ['stoppedInverter', 'Inverter', 0, 0],
];

/** What goes on at any hour: the kind, the class and which of the customer's devices of it, the level, and for how many days already. */
type Lasting = [kind: EpisodeKind, on: ClassName, which: number, level: number, days: number];

const everywhere: Lasting[] = [
  ['lostLink', 'Controller', 2, 0, 4],
  ['hotCable', 'Controller', 1, 86, 2],
];

/** By the last two digits of a customer's number, so that every branch has its share. */
// prettier-ignore
const lasting: Record<string, Lasting[]> = {
  '01': [...everywhere, ['lostLink', 'COMMMETER', 4, 0, 2], ['earthFault', 'FaultIndicator', 0, 18, 1], ['hotCable', 'Bay', 13, 78, 1], ['stoppedInverter', 'Inverter', 2, 0, 3]],
  '02': [['hotCable', 'PowerTransformer', 0, 83, 2], ['overload', 'Bay', 3, 1.12, 1], ['lostLink', 'COMMMETER', 9, 0, 6]],
  '03': [['leakage', 'Bay', 6, 460, 3], ['hotCable', 'Bay', 15, 76, 1]],
  '04': [['lostLink', 'COMMTERM', 0, 0, 1]],
  '05': [['dust', 'EpowerSystem', 0, 0.86, 25]],
  '06': [...everywhere, ['lowVoltage', 'PowerTransformer', 1, 192, 1]],
  '07': [['stoppedInverter', 'EpowerSystem', 0, 0, 1]],
  '08': [['leakage', 'Bay', 11, 620, 5], ['lostLink', 'COMMMETER', 16, 0, 9]],
  '09': [['stoppedInverter', 'Inverter', 0, 0, 2], ['stoppedInverter', 'Inverter', 4, 0, 8]],
};

type Devices = Partial<Record<ClassName, Equipment[]>>;

function seedDay(devices: Devices, day: number, chance: Chance): void {
  const feeders = devices.Bay?.filter(({ load }) => load) ?? [];
  if (chance.chance(0.04)) {
    const [feeder, from] = [chance.pick(feeders), day + HOUR + chance.between(0, 7200) * SECOND];
    const to = from + chance.between(10, 50) * MINUTE;
    if (to < Date.now()) addOpening(feeder, from, to);
  }
  if (!chance.chance(0.6)) return;
  const [kind, on, lowest, highest] = chance.pick(passing);
  const candidates = on === 'Bay' ? feeders : devices[on];
  if (!candidates) return;
  const device = chance.pick(candidates);
  const from = day + 8 * HOUR + chance.between(0, 8 * 3600) * SECOND;
  const to = from + chance.between(15, 180) * MINUTE;
  const spared = on === 'Inverter' && device.orgNo === SUNNY_CUSTOMER;
  if (spared || to >= Date.now() || episodesOf(device).some(other => other.to > from && other.from < to)) return;
  addEpisode(device, { kind, from, to, level: lowest + (highest - lowest) * chance.next() });
}

/** What has gone wrong at a customer lately. Whatever passes has passed, so the same troubles go on whenever the demo starts. */
export function seedTroubles(orgNo: string, devices: Devices): void {
  if (orgNo === WELL_CUSTOMER) return;
  const today = startOfDay();
  for (const [kind, on, which, level, days] of lasting[orgNo.slice(-2)] ?? []) {
    const device = devices[on]?.[which];
    if (device)
      addEpisode(device, { kind, level, from: today - days * DAY + 13 * HOUR + Math.round(4 * 3600 * noise(device.id, 1)) * SECOND });
  }
  for (let day = today - DAYS_BACK * DAY; day <= today; day += DAY) seedDay(devices, day, seeded(Number(orgNo) * 10_000 + dayNumber(day)));
}
