import { formatFigure } from '~/core/figure/formatFigure';

/** Unrounded. An empty text is 0, though null is no figure. */
export const formatNumValue = (value: unknown) => formatFigure(value === '' ? 0 : value);
