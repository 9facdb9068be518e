import { shareOf, sumOf } from '~/core/figure/arithmetic';
import { formatFigure } from '~/core/figure/formatFigure';

export const oneDecimal = (value: unknown) => formatFigure(value, { decimals: 1 });

export const shareText = (part: number, whole: number) => formatFigure(shareOf(part, whole), { decimals: 1, unit: '%' });

/** Unknown as soon as one of its parts is. */
export const wholeSumOf = (parts: readonly number[]) => (parts.every(Number.isFinite) ? (sumOf(parts) ?? NaN) : NaN);
