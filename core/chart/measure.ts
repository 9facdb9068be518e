import { formatFigure } from '~/core/figure/formatFigure';
import { formatNumber } from '~/core/ui/formatNumber';

/** What an axis or a slice measures. A plain text is the unit. */
export interface Measure {
  unit?: string;
  /** Stands above the axis in place of the unit. */
  title?: string;
  /** Figures are written divided by this, such as 10000 for "万kWh". */
  per?: number;
  /** Figures are written as they came: not rounded, and without commas. */
  exact?: boolean;
  min?: number;
  max?: number;
  /** Starts where the data start, not at 0. */
  fitted?: boolean;
}

export const asMeasure = (measure: string | Measure = {}): Measure => (typeof measure === 'string' ? { unit: measure } : measure);

/** A figure with its unit, as people read it. */
export function writeValue(value: unknown, { unit = '', per = 1, exact }: Measure) {
  if (exact) return formatFigure(value, { divisor: per, unit: unit && ` ${unit}` });
  const figure = value === '' || value === '-' || value == null ? null : formatNumber(Number(value) / per);
  return figure === null ? '--' : `${figure} ${unit}`.trim();
}
