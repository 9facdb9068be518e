import { z } from 'zod';

import { AsNumber, AsText, fields, OptionalFigure, OptionalText } from '~/core/api/replyParts';

import { billRow, customerListRow, PlainPoint } from '../endpoints';
import { Series } from '../Series';

const BASIC_ELECTRICITY = 'BASIC_ELECTRICITY';

const BasicElectricityNeedSchema = z.object({
  /** Names the times of day at which the highest demand mostly falls. */
  analysis: OptionalText,
  /** `maxvalue` is the demand above which the capacity is the cheaper way to pay. Both are in kW. */
  need: z.array(z.object({ tjmonth: AsText, ...fields(OptionalText, 'capacity', 'maxvalue', 'minvalue') })).nullish(),
  maxneedofday: z.object({ yaxis: z.array(z.object({ date: AsText, time: AsText, need: AsNumber.nullable() })).nullish() }).nullish(),
  maxneedtime: z.object({ yaxis: z.array(z.object({ time: AsText, value: AsText })).nullish() }).nullish(),
});
export type BasicElectricityNeedData = z.infer<typeof BasicElectricityNeedSchema>;

const BasicElectricityFeeSchema = z.object({
  /** `months` is the verdict as a sentence, `total_months` the 元 paid in excess. */
  analysis: z
    .looseObject({ ...fields(OptionalText, 'months', 'rationality'), ...fields(OptionalFigure, 'total_months', 'countmonth') })
    .nullish(),
  /** kWh for each kVA, from January on. */
  perkvaepower: Series.nullish(),
});
export type BasicElectricityFeeData = z.infer<typeof BasicElectricityFeeSchema>;

export const getBasicElectricityCustomerList = customerListRow(BASIC_ELECTRICITY, 'analysis/customer/list', PlainPoint);

export const getBasicElectricityNeed = billRow([BASIC_ELECTRICITY, 'need'], 'chargebasic/need', BasicElectricityNeedSchema);

export const getBasicElectricityFee = billRow([BASIC_ELECTRICITY, 'fee'], 'chargebasic/fee', BasicElectricityFeeSchema);
