/*
 * Turns usage into the plain figures that replies carry, as numbered fields or as one total for
 * each span.
 */
import { usagesOf, type Consumer } from '../../world/energy';
import type { EnergyKind } from '../../world/energyKinds';
import type { Span } from '../../world/periods';
import { shown } from './asked';

/** The advanced value lies this far below the reasonable one. */
export const ADVANCED = 0.9;

/**
 * Counts from 1: "ele" with [3, 5] gives `ele1` 3 and `ele2` 5.
 */
export const numbered = (prefix: string, values: number[]) =>
  Object.fromEntries(values.map((value, at) => [`${prefix}${at + 1}`, shown(value)]));

export const totalsOf = (consumer: Consumer, kind: EnergyKind, spans: readonly Span[]) =>
  usagesOf(consumer, kind, spans).map(({ total }) => shown(total));
