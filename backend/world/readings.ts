import { demoTable } from './demoTable';
import { equipment, type Equipment } from './equipment';

const HOUR = 3_600_000;
/** The meters count from here. */
const INSTALLED = new Date(2025, 0, 1).getTime();

/** Breakers that stand open; everything else is closed. */
const open = demoTable(() => new Set<number>());

export const switchBreaker = (id: number, closed: boolean) => (closed ? open().delete(id) : open().add(id));

/** Between -1 and 1, without jumps and different for each device and tag. */
function drift(id: number, tag: string, time: number) {
  const phase = [...tag].reduce((sum, letter) => sum + letter.charCodeAt(0), id % 977);
  return (Math.sin(time / 47_000 + phase) + Math.sin(time / 311_000 + phase * 1.7) + Math.sin(time / 1_900_000 + phase * 0.3)) / 3;
}

/** The share of its capacity that a place draws: little at night, most before and after noon, less at weekends. */
function share(time: number) {
  const date = new Date(time);
  const hour = date.getHours() + date.getMinutes() / 60;
  const peak = Math.exp(-(((hour - 10.5) / 2.6) ** 2)) + Math.exp(-(((hour - 15.5) / 2.8) ** 2));
  const weekend = [0, 6].includes(date.getDay());
  return 0.16 + peak * (weekend ? 0.18 : 0.52);
}

/** The share of its capacity that a PV station yields: nothing from 18 to 6 o'clock. */
function sunshine(time: number) {
  const date = new Date(time);
  return 0.8 * Math.max(0, Math.sin(((date.getHours() + date.getMinutes() / 60 - 6) / 12) * Math.PI));
}

const phases = ['a', 'b', 'c'];

type Measure = (device: Equipment, phase: string, time: number, tag: string) => number;

const power: Measure = ({ id, className, capacity = 0 }, phase, time) => {
  if (open().has(id)) return 0;
  const used = className === 'EpowerSystem' || className === 'Inverter' ? sunshine(time) : share(time);
  const total = capacity * used * (1 + 0.08 * drift(id, 'P', time));
  const part = phases.includes(phase) ? (1 + 0.05 * drift(id, `P${phase}`, 0)) / 3 : 1;
  return total * part;
};
const factor: Measure = ({ id }, phase, time) => 0.94 + 0.04 * drift(id, `PF${phase}`, time);
const apparent: Measure = (device, phase, time, tag) => power(device, phase, time, tag) / factor(device, phase, time, tag);
const voltage: Measure = ({ id }, phase, time) => 231 + 4 * drift(id, `U${phase}`, time);
// The average share over a week is near one third.
const energy =
  (factorOfTotal: number): Measure =>
  ({ capacity = 0 }, _phase, time) =>
    (capacity * 0.33 * factorOfTotal * (time - INSTALLED)) / HOUR;
const around =
  (middle: number, spread: number): Measure =>
  ({ id }, _phase, time, tag) =>
    middle + spread * drift(id, tag, time);

/** By tag without its phase; `t` is the total. */
const measures: Record<string, Measure> = {
  GEN_U: voltage,
  GEN_I: (device, phase, time, tag) => (apparent(device, phase, time, tag) * 1000) / voltage(device, phase, time, tag),
  GEN_P: power,
  GEN_Q: (device, phase, time, tag) => power(device, phase, time, tag) * Math.tan(Math.acos(factor(device, phase, time, tag))),
  GEN_S: apparent,
  GEN_PF: factor,
  GEN_SupWh: energy(1),
  GEN_SupVArh: energy(0.3),
  GEN_DmdWh: energy(0.002),
  GEN_DmdVArh: energy(0.001),
  R1_T: around(41, 5),
  R2_T: around(42, 5),
  R3_T: around(41, 5),
  R4_T: around(33, 3),
  R1_HR: around(48, 6),
  GEN_T: around(24, 3),
  GEN_HR: around(52, 8),
  GEN_STATE: ({ id }) => (open().has(id) ? 0 : 1),
};

export const measureTags = Object.keys(measures).flatMap(tag => {
  if (!/^GEN_(U|I|P|Q|S|PF)$/.test(tag)) return [tag];
  return [...phases, ...(/[UI]$/.test(tag) ? [] : ['t'])].map(phase => tag + phase);
});

/** What a device measured at a time, or nothing if it does not measure this. */
export function readingOf(deviceId: number, tag: string, time = Date.now()): number | undefined {
  const device = equipment().get(deviceId);
  if (!device || !measureTags.includes(tag)) return undefined;
  const [, name = tag, phase = ''] = tag in measures ? [] : (/^(.+)([abct])$/.exec(tag) ?? []);
  return Number(measures[name]?.(device, phase, time, tag).toFixed(3));
}
