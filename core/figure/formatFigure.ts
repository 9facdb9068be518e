import Decimal from 'decimal.js';

import { readFigure } from './readFigure';

const roundings = {
  /** Halves go away from zero: -2.5 gives -3. */
  nearest: Decimal.ROUND_HALF_UP,
  /** -2.5 gives -2. */
  halvesUpward: Decimal.ROUND_HALF_CEIL,
  cut: Decimal.ROUND_DOWN,
};

const readers = {
  numbersAndTexts: readFigure,
  numbersOnly: (value: unknown) => (typeof value === 'number' ? readFigure(value) : undefined),
  /** Null and the empty text count as 0; an absent value is still missing. */
  blankAsZero: (value: unknown) => (value === null || value === '' ? 0 : readFigure(value)),
};

export interface FigureFormat {
  /** 10000 turns kWh into 万kWh. */
  divisor?: number;
  /** Always so many. */
  decimals?: number;
  /** At most so many, without trailing zeros. With neither setting the figure keeps all that it has. */
  maxDecimals?: number;
  rounding?: keyof typeof roundings;
  /** Commas between the thousands. */
  grouping?: boolean;
  /** Follows a figure, but not the text for a missing one. */
  unit?: string;
  /** What counts as a figure; all else is missing. */
  reads?: keyof typeof readers;
  /** The text for a missing figure, "--" unless given. */
  missing?: string;
}

/** The figure that `formatFigure` would write, as a number: for a chart, or to reckon on with. */
export function roundFigure(value: unknown, format: FigureFormat) {
  const figure = scaled(value, format);
  // A small negative figure is rounded to -0.
  return figure && figure.toNumber() + 0;
}

/** A figure as users read it. It is rounded by its decimal digits, so 1.005 gives 1.01, and never reads "-0" or "NaN". */
export function formatFigure(value: unknown, format: FigureFormat = {}) {
  const { decimals, grouping, unit = '', missing = '--' } = format;
  const text = scaled(value, format)?.toFixed(decimals);
  if (text === undefined) return missing;
  return (grouping ? text.replace(/\d+/, whole => whole.replace(/\B(?=(\d{3})+$)/g, ',')) : text) + unit;
}

function scaled(value: unknown, format: FigureFormat) {
  const { divisor = 1, decimals = format.maxDecimals, rounding = 'nearest', reads = 'numbersAndTexts' } = format;
  const number = readers[reads](value);
  if (number === undefined || divisor === 0) return undefined;
  const figure = new Decimal(number).div(divisor);
  return decimals === undefined ? figure : figure.toDecimalPlaces(decimals, roundings[rounding]);
}
