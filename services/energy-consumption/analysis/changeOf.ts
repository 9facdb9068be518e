import { shareOf, sumOf } from '~/core/figure/arithmetic';
import { formatFigure } from '~/core/figure/formatFigure';
import { readFigure } from '~/core/figure/readFigure';

/** From the first value to the second; nothing unless both are figures. */
export function changeOf(values: readonly unknown[]) {
  const [before, now] = values.map(readFigure);
  if (before === undefined || now === undefined) return undefined;
  // No use at all is taken for readings that have not come in yet, not for a saving of 100%.
  if (now === 0) return { text: '0%', isUp: false };
  if (before === 0) return { text: '100%', isUp: true };
  const change = shareOf(Math.abs(sumOf([now, -before]) ?? 0), before);
  return { text: formatFigure(change, { decimals: 0, unit: '%' }), isUp: now > before };
}
