import { z } from 'zod';

import { fields, LenientFigure, OptionalFigure, OptionalText } from '~/core/api/replyParts';

import { AdjustmentPoint, billRow, customerListRow } from '../endpoints';
import { Series } from '../Series';

const POWER_ADJUSTMENT = 'POWER_ADJUSTMENT';

// In both replies `pdf` is a power factor, and `pfstd` the standard that it is held to, as text: "0.9".
const PowerAdjustmentCurveSchema = z.looseObject({ ...Series.shape, pfstd: z.looseObject({ pfstd: OptionalText }).nullish() });
export type PowerAdjustmentCurve = z.infer<typeof PowerAdjustmentCurveSchema>;

const PowerAdjustmentFeeSchema = z.looseObject({
  /** `fullstd` says in percent how often the whole reward was earned. */
  analysis: z
    .looseObject({
      pfstd: OptionalText,
      fullstd: LenientFigure,
      ...fields(OptionalFigure, 'countmonth', 'addtotalamount', 'total_months_full'),
    })
    .nullish(),
  curmonth: z.looseObject({ pdf: OptionalFigure, pfstd: OptionalText }).nullish(),
  pdfmonthly: Series.nullish(),
  /** In 元: below 0 a credit, above it a surcharge. */
  adjustfee: z.looseObject({ cutAmount: LenientFigure }).nullish(),
});
export type PowerAdjustmentFee = z.infer<typeof PowerAdjustmentFeeSchema>;

export const getPowerAdjustmentCustomerList = customerListRow(POWER_ADJUSTMENT, 'analysis/v2/customer/list', AdjustmentPoint);

export const getPowerAdjustmentCurve = billRow([POWER_ADJUSTMENT, 'curve'], 'chargeadjust/curve', PowerAdjustmentCurveSchema);

export const getPowerAdjustmentFee = billRow([POWER_ADJUSTMENT, 'fee'], 'chargeadjust/fee', PowerAdjustmentFeeSchema);
