import { FIRST_DAY } from '../clock';
import { fedFrom, type Equipment } from '../equipment';
import { noise } from '../noise';
import type { Span } from '../periods';
import { cityOf } from '../weather';
import { openingsOf } from './breakers';
import { episodesOf } from './episodes';
import type { Profile } from './Profile';
import { constant, flatOut, profileOf, sunProfileOf } from './profiles';
import { generates, supplyOf } from './wiring';

/** A time in which one load or source follows one profile. The power through any device is the sum of its strands. */
export interface Strand {
  from: number;
  to: number;
  profile: Profile;
  seed: number;
  /** kW and kvar at a share of 1; below 0 where it flows against the device's own direction. */
  active: number;
  reactive: number;
}

/** Of what passes a transformer, and of its capacity whatever passes. */
const COPPER_LOSS = 0.012;
const IRON_LOSS = 0.0015;

/** What the capacitor banks at the transformers leave of the reactive power. Some customers' banks are out of order. */
const uncompensated = (orgNo: string) => (Number(orgNo) % 7 < 2 ? 1 : 0.4);

/** Field by field, which is many times faster than a spread. */
const scaled = ({ from, to, profile, seed, active, reactive }: Strand, ofActive: number, ofReactive = ofActive): Strand => ({
  from,
  to,
  profile,
  seed,
  active: active * ofActive,
  reactive: reactive * ofReactive,
});

const overlap = (one: Span, other: Span) => one.from < other.to && other.from < one.to;

/** Replaces what lies between two times by what `change` makes of it. */
function bend(strands: Strand[], span: Span, change: (within: Strand) => Strand[]): Strand[] {
  if (!strands.some(strand => overlap(strand, span))) return strands;
  return strands.flatMap(strand => {
    if (!overlap(strand, span)) return strand;
    const within = { ...strand, from: Math.max(span.from, strand.from), to: Math.min(span.to, strand.to) };
    return [{ ...strand, to: within.from }, ...change(within), { ...strand, from: within.to }].filter(part => part.from < part.to);
  });
}

function ownStrands(device: Equipment, from: number, to: number): Strand[] {
  const { id, orgNo, className, load, capacity = 0 } = device;
  const always = { from, to, profile: constant, seed: id, active: 0, reactive: 0 };
  if (className === 'PowerTransformer') return [{ ...always, active: capacity * IRON_LOSS }];
  if (className === 'Inverter') {
    // The same cloud passes over all roofs of a city, but no two roofs lie alike.
    const active = capacity * (0.96 + 0.04 * noise(Number(orgNo), 0)) * (0.98 + 0.02 * noise(id, 0));
    return [{ ...always, profile: sunProfileOf(orgNo), seed: cityOf(orgNo), active, reactive: active * 0.04 }];
  }
  if (!load) return [];
  const usual = { ...always, profile: profileOf(load, id), active: capacity, reactive: capacity * (0.42 + 0.1 * noise(id, 0)) };
  const drawn = episodesOf(device)
    .filter(({ kind }) => kind === 'overload')
    .reduce((strands, episode) => bend(strands, episode, within => [{ ...scaled(within, episode.level), profile: flatOut }]), [usual]);
  // Motors keep drawing reactive power at little load, which lowers the power factor at night.
  return [...drawn, { ...always, reactive: capacity * 0.04 }];
}

/** Takes out the times in which a device lets nothing through, and thins those in which it lets less. */
function passing(strands: Strand[], device: Equipment): Strand[] {
  const episodes = episodesOf(device);
  const stops = [
    { from: FIRST_DAY, to: device.since ?? FIRST_DAY },
    ...openingsOf(device),
    ...episodes.filter(({ kind }) => kind === 'stoppedInverter'),
  ];
  const running = stops.reduce((rest, stop) => bend(rest, stop, () => []), strands);
  return episodes
    .filter(({ kind }) => kind === 'dust')
    .reduce((rest, dust) => bend(rest, dust, within => [scaled(within, dust.level)]), running);
}

function strandsBehind(device: Equipment, from: number, to: number): Strand[] {
  const handedOn = fedFrom(device.id).flatMap(fed => {
    const strands = passing(strandsBehind(fed, from, to), fed);
    if (generates(fed) !== generates(device)) return strands.map(strand => scaled(strand, -1));
    return device.className === 'PowerTransformer'
      ? strands.map(strand => scaled(strand, 1 + COPPER_LOSS, uncompensated(device.orgNo)))
      : strands;
  });
  return [...ownStrands(device, from, to), ...handedOn];
}

/** All that flows through a device, or through the one it watches, between two times. */
export function strandsOf(device: Equipment, from: number, to: number): Strand[] {
  const [carrier = device, ...before] = supplyOf(device);
  const start = Math.max(from, FIRST_DAY);
  return start < to ? [carrier, ...before].reduce(passing, strandsBehind(carrier, start, to)) : [];
}
