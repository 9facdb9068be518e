import type { Dayjs } from 'dayjs';

import type { FigureFormat } from '~/core/figure/formatFigure';

/** Electricity travels in kWh and is shown in 万kWh. */
export const TEN_THOUSAND = 10000;

/** For the home's tiles and the monthly lists. */
export const ONE_DECIMAL: FigureFormat = { decimals: 1, grouping: true, reads: 'blankAsZero', missing: '' };

export const monthDigits = (month: Dayjs) => month.format('YYYYMM');
