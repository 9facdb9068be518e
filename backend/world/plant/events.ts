import { equipment, type Equipment } from '../equipment';
import { openingsOf, type Opening } from './breakers';
import { episodeKinds, episodesOf, type Episode, type EpisodeKind } from './episodes';
import { carrierOf } from './wiring';

/** Something that the people on duty are told of. Its value is `readingOf(device, tag, from)`. */
export interface PlantEvent {
  /** The same each time it is listed. */
  id: string;
  kind: Exclude<EpisodeKind, 'dust'> | 'breakerOpened';
  name: string;
  device: Equipment;
  tag: string;
  from: number;
  /** `Infinity` until all is back to normal. */
  to: number;
  /** What a measured value has passed; a state has none. */
  limit?: number;
}

const idOf = (device: Equipment, kind: PlantEvent['kind'], from: number) => `${device.id}-${kind}-${from}`;

function ofEpisode(device: Equipment, { kind, tag, from, to }: Episode): PlantEvent[] {
  if (kind === 'dust') return [];
  const { name, limit }: { name: string; limit?: number } = episodeKinds[kind];
  return [{ id: idOf(device, kind, from), kind, name, device, tag, from, to, limit: kind === 'overload' ? device.capacity : limit }];
}

function ofOpening(device: Equipment, { from, to }: Opening): PlantEvent {
  const kind = 'breakerOpened';
  return { id: idOf(device, kind, from), kind, name: '断路器分闸', device, tag: 'GEN_STATE', from, to };
}

/** The episodes and breaker openings of all customers that went on at some time between two, newest first. */
export function eventsBetween(from: number, to = Date.now()): PlantEvent[] {
  const events = [];
  for (const device of equipment().values()) {
    for (const episode of episodesOf(device)) events.push(...ofEpisode(device, episode));
    if (carrierOf(device) === device) for (const opening of openingsOf(device)) events.push(ofOpening(device, opening));
  }
  return events.filter(event => event.from <= to && event.to >= from).sort((one, other) => other.from - one.from);
}
