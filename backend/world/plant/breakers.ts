import { thisSecond } from '../clock';
import { demoTable } from '../demoTable';
import type { Equipment } from '../equipment';
import { carrierOf, supplyOf } from './wiring';

/** A breaker stood open from one time until another, which is `Infinity` while it still does. */
export interface Opening {
  readonly from: number;
  to: number;
}

/** By the id of the bay, PV station or load that the breaker cuts off. */
const log = demoTable(() => new Map<number, Opening[]>());

type Listener = (carrier: Equipment, closed: boolean) => void;
const listeners = new Set<Listener>();

/** Hears of each change that `switchBreaker` makes. A function that is handed in twice hears once. */
export const onBreakerChange = (listener: Listener) => void listeners.add(listener);

export const openingsOf = (device: Equipment): readonly Opening[] => log().get(carrierOf(device).id) ?? [];

export const isClosed = (device: Equipment, time = Date.now()) => !openingsOf(device).some(({ from, to }) => from <= time && time < to);

/** Whether power reaches it: neither its own breaker stands open nor one before it. */
export const isLive = (device: Equipment, time = Date.now()) => supplyOf(device).every(carrier => isClosed(carrier, time));

/** For the demo data: an opening that lies in the past, and overlaps no other. Without `to` the breaker still stands open. */
export function addOpening(device: Equipment, from: number, to = Infinity): void {
  log().set(carrierOf(device).id, [...openingsOf(device), { from, to }]);
}

/** Switches, from now on, a bay, PV station or load, or the one that the device watches. */
export function switchBreaker(device: Equipment, closed: boolean): void {
  const standing = openingsOf(device).find(({ to }) => to === Infinity);
  if (closed === !standing) return;
  if (standing) standing.to = thisSecond();
  else addOpening(device, thisSecond());
  for (const listener of listeners) listener(carrierOf(device), closed);
}
