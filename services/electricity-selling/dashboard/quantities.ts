import { QUANTITY_COLORS } from '../figures/quantityOption';

export const UNIT = '万千瓦时';

/** The lines of the chart, the totals, and the columns of the table. */
export const QUANTITIES = [
  { field: 'declarationEpower', name: '申报电量', color: QUANTITY_COLORS.declared },
  { field: 'useEpower', name: '上月结算', color: QUANTITY_COLORS.metered },
  { field: 'pcdl', name: '偏差电量', color: QUANTITY_COLORS.deviation },
] as const;
