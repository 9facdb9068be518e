import { formatFigure } from '~/core/figure/formatFigure';
import { readFigure } from '~/core/figure/readFigure';

/** The next unit begins only above ten of it, so that a figure keeps at least two digits before its point. */
export function energyUnitOf(kWh = 0) {
  if (kWh > 10_000_000) return { unit: 'GWh', divisor: 1_000_000 };
  return kWh > 10_000 ? { unit: 'MWh', divisor: 1000 } : { unit: 'kWh', divisor: 1 };
}

/** The services send the number 0 where they have no value; a true zero comes as a text. */
export const formatNumber = (value: unknown, { divisor = 1, missing = '--' } = {}) =>
  value === 0 ? '--' : formatFigure(value, { divisor, decimals: 2, grouping: true, missing });

export function valueUnitChange(kWh: unknown) {
  const { unit, divisor } = energyUnitOf(readFigure(kWh));
  return { value: formatNumber(kWh, { divisor }), unit };
}
