import { formatFigure } from '~/core/figure/formatFigure';

/** A text that is no number shows as it came. */
export const formatWithThousandSeparator = (value: string | number | null | undefined) =>
  formatFigure(value, { grouping: true, maxDecimals: 2, missing: String(value || '--') });

export const formatYuan = (value: string | number | null | undefined) => `¥ ${formatWithThousandSeparator(value)}`;
