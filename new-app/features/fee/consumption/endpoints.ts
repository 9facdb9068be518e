import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsNumber, fields, LenientFigure, listOf, OptionalFigure, OptionalText, TextOrNumber } from '~/core/api/replyParts';
import { entity, plain } from '~/core/api/takes';
import { MicroApiError } from '~/core/errors/errors';

import { CHARGE_CENTER, ConsumptionPoint, customerListRow } from '../endpoints';
import { TIME_SLOTS } from './timeSlots';

const ELECTRICITY_CONSUMPTION = 'ELECTRICITY_CONSUMPTION';

export interface ElectricityConsumptionParams {
  orgNo: string;
  customerPrimaryId: string;
  /** Empty for the whole account. */
  pointPrimaryId: string;
  /** The bay; empty for the whole point. */
  assetPrimaryId: string;
  startAt: string;
  endAt: string;
}

const PriceModelEntitySchema = z.looseObject({
  uuid: z.string(),
  /** When it is in force: "2026-01-01~2026-06-30、2026-09-01~2026-12-31". */
  beginTime2endTime: OptionalText,
  /** The day from midnight on; `count` is in quarter-hours. */
  timeList: z
    .array(z.object({ time: z.enum(TIME_SLOTS.map(({ key }) => key)), price: AsNumber, count: AsNumber, name: z.string() }))
    .nullish(),
});
export type PriceModelEntity = z.infer<typeof PriceModelEntitySchema>;

/** The charts do without prices, so what can't be read is left out. */
const PriceModels = z
  .object({ code: z.literal(200), data: z.object({ entity: z.array(z.unknown()) }) })
  .transform(({ data }) => data.entity.flatMap(model => PriceModelEntitySchema.safeParse(model).data ?? []))
  .catch([]);

const ElectricityConsumptionChartSchema = z.object({
  /** kWh for each quarter-hour of the day. */
  power_structure: z.array(OptionalFigure).nullish(),
  summary: z
    .object({
      l1_totalPower: TextOrNumber.nullish(),
      l2_avgElePrice: TextOrNumber.nullish(),
      l2_epowerCircle: OptionalText,
      l2_statsReport: OptionalText,
    })
    .nullish(),
  epower_circle: z.object(fields(OptionalFigure, ...TIME_SLOTS.map(({ key }) => `${key}timePower` as const))).nullish(),
  /** Whether the customer pays by the time of day. */
  isTimeToUse: z
    .unknown()
    .optional()
    .transform(flag => (String(flag) === '1' ? true : String(flag) === '0' ? false : null)),
});
export type ElectricityConsumptionChartData = z.infer<typeof ElectricityConsumptionChartSchema>;

const ReasonableAndAverageFeeSchema = z.object({
  epower_stats: listOf(z.looseObject({ month: AsNumber, avgElePrice: LenientFigure })),
});
export type ReasonableAndAverageFeeData = z.infer<typeof ReasonableAndAverageFeeSchema>;

export const getElectricityConsumptionCustomerList = customerListRow(ELECTRICITY_CONSUMPTION, 'analysis/customer/list', ConsumptionPoint);

export const getPriceModelChartData = endpoint<ElectricityConsumptionParams, PriceModelEntity[]>({
  name: [ELECTRICITY_CONSUMPTION, 'price-model'],
  via: 'micro',
  method: 'get',
  path: `${CHARGE_CENTER}/analysis/price/model/chart/list`,
  take: plain(PriceModels),
  recover(error) {
    // Only the service's own "no" means that there are none; under an HTTP error status it has failed.
    if (error instanceof MicroApiError && !error.isSessionInvalidError && error.response?.status === 200) return [];
    throw error;
  },
});

export const getElectricityConsumptionChart = endpoint<ElectricityConsumptionParams & { uuid?: string }, ElectricityConsumptionChartData>({
  name: [ELECTRICITY_CONSUMPTION, 'chart'],
  via: 'micro',
  method: 'get',
  path: `${CHARGE_CENTER}/analysis/statistic/chart/list`,
  take: entity(ElectricityConsumptionChartSchema),
});

export const getReasonableAndAverageFeeChartData = endpoint<ElectricityConsumptionParams, ReasonableAndAverageFeeData>({
  name: [ELECTRICITY_CONSUMPTION, 'reasonable'],
  via: 'micro',
  method: 'get',
  path: `${CHARGE_CENTER}/analysis/statistic/reasonable/chart/list`,
  take: entity(ReasonableAndAverageFeeSchema),
});
