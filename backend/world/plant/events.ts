import { equipment, type Equipment } from '../equipment';
import { openingsOf } from './breakers';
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

function ofEpisode(device: Equipment, { kind, tag, from, to }: Episode): Omit<PlantEvent, 'id'>[] {
  if (kind === 'dust') return [];
  const usual = { limit: kind === 'overload' ? device.capacity : undefined, ...episodeKinds[kind] };
  return [{ ...usual, kind, device, tag, from, to }];
}

function eventsOf(device: Equipment): Omit<PlantEvent, 'id'>[] {
  const openings = carrierOf(device) === device ? openingsOf(device) : [];
  return [
    ...episodesOf(device).flatMap(episode => ofEpisode(device, episode)),
    ...openings.map(opening => ({ kind: 'breakerOpened' as const, name: '断路器分闸', device, tag: 'GEN_STATE', ...opening })),
  ];
}

/** The episodes and breaker openings of all customers that went on at some time between two, newest first. */
export const eventsBetween = (from: number, to = Date.now()): PlantEvent[] =>
  [...equipment().values()]
    .flatMap(eventsOf)
    .filter(event => event.from <= to && event.to >= from)
    .map(event => ({ id: `${event.device.id}-${event.kind}-${event.from}`, ...event }))
    .sort((one, other) => other.from - one.from);
