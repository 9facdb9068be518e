import { useRoute } from 'expo-router/react-navigation';
import { useEffect, useMemo } from 'react';

import { randomUUID } from '~/core/device/randomUUID';

/** A route carries texts only. Anything else waits here, and its id travels in the route. */
const KEY = '__unnormalize';
const INLINE = 'UNSET';

export type RouteParams = Record<string, string | undefined>;

export class UnnormalizeParamsEntity {
  hasUsed = false;
  useCount = 0;
  scheduleReleaseStartTime = Date.now();

  constructor(readonly params: unknown) {}

  /** Counts one more screen as a user, until the returned function is called. */
  use() {
    this.hasUsed = true;
    this.useCount += 1;
    let released = false;
    return () => {
      if (released) return;
      released = true;
      this.useCount -= 1;
      this.scheduleReleaseStartTime = Date.now();
    };
  }

  canRelease() {
    const idle = Date.now() - this.scheduleReleaseStartTime;
    return this.hasUsed ? this.useCount === 0 && idle > 60_000 : idle > 120_000;
  }
}

const entries = new Map<string, UnnormalizeParamsEntity>();
let sweeping: ReturnType<typeof setInterval> | undefined;

function sweep() {
  for (const [id, entry] of entries) if (entry.canRelease()) entries.delete(id);
  if (entries.size > 0) return;
  clearInterval(sweeping);
  sweeping = undefined;
}

/** Under an id that no address can guess, nor name again after a reload. */
function keep(params: unknown) {
  const id = randomUUID();
  entries.set(id, new UnnormalizeParamsEntity(params));
  sweeping ??= setInterval(sweep, 30_000);
  return id;
}

class HandedOver {}

/** Keeps texts too out of the address: for a screen that is made `withHandedParams`. */
export const handOver = <Params extends object>(params: Params): Params => Object.assign(new HandedOver(), params);

function travelsInline(params: unknown): params is RouteParams | undefined {
  if (params === undefined) return true;
  if (typeof params !== 'object' || params === null) return false;
  const kind = Object.getPrototypeOf(params);
  if (kind !== Object.prototype && kind !== null) return false;
  const values: RouteParams = { ...params };
  if (typeof values[KEY] === 'string' && values[KEY] !== INLINE) return false;
  return Object.values(values).every(value => value === undefined || typeof value === 'string');
}

/** What to hand to the router so that the opened screen gets these very parameters. */
export function normalizeParams(params?: unknown): RouteParams {
  return travelsInline(params) ? { [KEY]: INLINE, ...params } : { [KEY]: keep(params) };
}

/**
 * What a screen has changed of what it was handed, under a new id. The former one leads there too: the browser's way back
 * still has it where the screen was left in the same turn.
 */
export function changeHanded(formerId: string, changed: object): RouteParams {
  const id = keep(changed);
  entries.set(formerId, entries.get(id)!);
  return { [KEY]: id };
}

/** A parameter that an address repeats arrives as a list. */
export const getFirstParamValue = <T>(value: T | T[]) => (Array.isArray(value) ? value[0] : value);

/** The members of `T` that can be a text. */
export type TextParams<T> = { [Key in keyof T as [Extract<T[Key], string>] extends [never] ? never : Key]?: T[Key] };

const useRouteParams = () => useRoute().params as Record<string, string | string[]> | undefined;

/** Under which the screen was handed something, if it was. */
export const useHandedId = () => getFirstParamValue(useRouteParams()?.[KEY]);

/**
 * All that the opening screen passed, where that was more than texts. It comes from the registry alone:
 * anybody can write an address, and its `?data=abc` is no list.
 */
export function useHandedParams<T extends object>() {
  const id = useHandedId();
  // Looked up once per id: what a screen found stays its own, and what was gone stays gone.
  const entry = useMemo(() => (id ? entries.get(id) : undefined), [id]);
  useEffect(() => entry?.use(), [entry]);
  return (entry?.params ?? undefined) as T | undefined;
}

/** Whether the opener handed over more than texts, and a reload has lost all of it. */
export function useAreParamsGone() {
  const id = useHandedId();
  return useHandedParams() === undefined && id !== undefined && id !== INLINE;
}

/** The parameters of the screen this runs in. They may be those of an address, so only texts are on offer. */
export function useUnnormalizeParams<T extends object = RouteParams>() {
  const given = useRouteParams();
  const handed = useHandedParams();
  return useMemo(() => {
    const texts = textsOf(given);
    return handed && Object.keys(texts).every(key => key === KEY) ? handed : { ...texts, ...handed };
  }, [given, handed]) as TextParams<T>;
}

/** Opening a screen above its feature's first one leaves the router's own `initial` among the parameters. */
function textsOf(given: Record<string, string | string[]> = {}) {
  const texts = Object.entries(given).map(([key, value]) => [key, getFirstParamValue(value)] as const);
  return Object.fromEntries(texts.filter(([key, value]) => key !== 'initial' || String(value) !== 'false'));
}
