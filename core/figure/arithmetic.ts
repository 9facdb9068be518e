import Decimal from 'decimal.js';

import { readFigure } from './readFigure';

// In decimal digits, so that 0.1 and 0.2 make 0.3. What is no figure is skipped, and without any there is no result.

const figuresIn = (values: readonly unknown[]) => values.map(readFigure).filter(figure => figure !== undefined);

const total = (figures: number[]) => figures.reduce((sum, figure) => sum.plus(figure), new Decimal(0));

export function sumOf(values: readonly unknown[]) {
  const figures = figuresIn(values);
  return figures.length ? total(figures).toNumber() : undefined;
}

export function meanOf(values: readonly unknown[]) {
  const figures = figuresIn(values);
  return figures.length ? total(figures).div(figures.length).toNumber() : undefined;
}

/** In percent. A whole of zero has no shares. */
export function shareOf(part: unknown, whole: unknown) {
  const [dividend, divisor] = [readFigure(part), readFigure(whole)];
  return dividend === undefined || !divisor ? undefined : new Decimal(dividend).times(100).div(divisor).toNumber();
}
