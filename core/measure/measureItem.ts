import { formatFigure } from '~/core/figure/formatFigure';

export const MonitorMeasureSection = {
  voltage: 'voltage',
  /** The currents. */
  electricity: 'electricity',
  active_power: 'active_power',
  reactive_power: 'reactive_power',
  apparent_power: 'apparent_power',
  power_factor: 'power_factor',
  /** The energy counters. */
  power: 'power',
  status: 'status',
  env: 'env',
} as const;
export type MonitorMeasureSection = keyof typeof MonitorMeasureSection;

/** "t" is the total. */
export const AllMeasuerPhases = ['a', 'b', 'c', 't'] as const;
export type MeasurePhase = (typeof AllMeasuerPhases)[number];

export type MeasureValue = number | string | null | undefined;

/** What is shown for a value; nothing where it has nothing to show. */
export type MeasureValueFormat = (value: MeasureValue) => MeasureValue | { value: string | number; type: 'warning' };

/** One measurement that can be shown. */
export interface MeasureItem {
  /** The measure tag. */
  key: string;
  name: string;
  unit?: string;
  section?: MonitorMeasureSection;
  phase?: MeasurePhase;
  /** `formatMeasureValue` unless given. */
  format?: MeasureValueFormat;
}

/** A row of a phase table. A phase has the item or the tag given for it, none if false, and else `prefix` with its letter. */
export interface MeasurePhaseGroup extends Omit<MeasureItem, 'key' | 'phase'>, Partial<Record<MeasurePhase, false | string | MeasureItem>> {
  prefix?: string;
}

export type MeasureBlock = {
  key: string;
  /** The title of the tab that the block opens. */
  name?: string;
  /** It opens a new tab, or stands below a line. */
  mode?: 'paging' | 'separate';
} & ({ type: 'list'; data: readonly MeasureItem[] } | { type: 'phase-table'; data: readonly MeasurePhaseGroup[] });

export const getMeasuerPhaseName = (phase: MeasurePhase) => (phase === 't' ? '总' : `${phase.toUpperCase()}相`);

export function getMeasureItemOfPhaseGroup(group: MeasurePhaseGroup, phase: MeasurePhase): MeasureItem | undefined {
  const { name, prefix, unit, format } = group;
  const entry = group[phase] ?? (prefix && prefix + phase);
  if (!entry) return undefined;
  return typeof entry === 'string' ? { key: entry, name: getMeasuerPhaseName(phase) + name, unit, phase, format } : entry;
}

export const getMeasureItemsOfPhaseGroup = (group: MeasurePhaseGroup) =>
  AllMeasuerPhases.flatMap(phase => getMeasureItemOfPhaseGroup(group, phase) ?? []);

export const getMeasureItemsOfBlockList = (blocks: readonly MeasureBlock[]) =>
  blocks.flatMap(block => (block.type === 'list' ? block.data : block.data.flatMap(getMeasureItemsOfPhaseGroup)));

/** A number with at most two fraction digits and no trailing zeros; anything else as it is. */
export const formatMeasureValue = (value: MeasureValue) => (typeof value === 'number' ? formatFigure(value, { maxDecimals: 2 }) : value);

export const warning = (value: string) => ({ value, type: 'warning' as const });
