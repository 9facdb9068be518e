import { z } from 'zod';

import { fields, LenientFigure, OptionalFigure, StrictText } from '~/core/api/replyParts';

const texts = <Name extends string>(...names: Name[]) => fields(StrictText, ...names);
const figures = <Name extends string>(...names: Name[]) => fields(OptionalFigure, ...names);
const required = <Name extends string>(...names: Name[]) => fields(z.string(), ...names);
const byKind = <Field>(field: Field) => fields(field, 'pvProfit', 'storageProfit', 'loadProfit');
const place = texts('province', 'city', 'district', 'provinceId', 'cityId', 'districtId');

const YearFigure = z.object({
  profit: StrictText,
  monthOnMonth: OptionalFigure,
  ...fields(z.array(z.string()).nullish(), 'chartXdata', 'chartYdata'),
});
export type YearFigure = z.infer<typeof YearFigure>;

export const YearIncomeProfile = YearFigure.extend({
  ...texts('orgNo', 'orgName', 'year', 'title', 'monthOnMonthDesc'),
  ...byKind(YearFigure),
});

const KindProfitSummary = z.object(figures('profit', 'monthOnMonth'));

const StationRankItem = z.object({ ...required('orgName', 'orgNo'), profit: OptionalFigure });
export type StationRankItem = z.infer<typeof StationRankItem>;

const stationRankList = z.array(StationRankItem).nullish();

const SettleTypeProfit = z.object({ ...required('settleType', 'settleTypeDesc'), profit: OptionalFigure });
export type SettleTypeProfit = z.infer<typeof SettleTypeProfit>;

const ServerKindProfit = z.object({ ...texts('title', 'totalProfit'), chartList: z.array(SettleTypeProfit), stationRankList });
export type ServerKindProfit = z.infer<typeof ServerKindProfit>;

export const ServerMonthIncomeProfile = z.object({
  monthTotalProfit: z.object({
    currentMonth: z.string(),
    ...figures('totalProfit', 'monthOnMonth'),
    stationRankList,
    // So that the month and each of its kinds have their amount under one name.
    ...byKind(KindProfitSummary.transform(kind => ({ ...kind, totalProfit: kind.profit })).nullish()),
  }),
  ...byKind(ServerKindProfit.nullish()),
});

const FeeDetail = z.object(figures('totalFee', 'basicFee', 'chargerFee', 'customEventFee', 'adjustFee'));
export type FeeDetail = z.infer<typeof FeeDetail>;

const SettleProfitDetail = z.object({ ...texts('settleType', 'templateType'), profitDetail: FeeDetail.nullish() });
export type SettleProfitDetail = z.infer<typeof SettleProfitDetail>;

/** An income or an expense, split by settlement party. */
const ProfitBlock = z
  .object({ totalProfit: OptionalFigure, details: z.array(SettleProfitDetail).nullish(), total: FeeDetail.nullish() })
  .transform(block => ({ ...block, total: { settleType: 'total', profitDetail: block.total } }))
  .nullish();
export type ProfitBlock = z.infer<typeof ProfitBlock>;

const ProfitSettlement = z.object({
  uuid: z.string(),
  ...texts('stationRole', 'manageStationRole'),
  ...byKind(ProfitBlock),
  ...fields(ProfitBlock, 'stationProfit', 'outgo', 'noStorageProfit', 'noPSProfit', 'noPvProfit'),
});

const MeteringPointIncome = z.object({
  customer: z.object(required('customerId', 'stationType', 'stationRole', 'meteringPoint', 'meteringPointUuid')),
  profitSettlement: ProfitSettlement,
});
export type MeteringPointIncome = z.infer<typeof MeteringPointIncome>;

export const MonthIncomeProfile = z.object({
  profitSummary: KindProfitSummary.extend(byKind(KindProfitSummary.nullish())),
  list: z.array(MeteringPointIncome),
});

export const IncomeStatementItem = z.object({
  ...required('orgName', 'orgNo', 'customerId', 'uuid'),
  profit: OptionalFigure,
  month: StrictText,
});
export type IncomeStatementItem = z.infer<typeof IncomeStatementItem>;

const SubStation = z.object({
  ...texts('uuid', 'puuid', 'settlementCustomerUuid', 'meteringPoint', 'type', 'devId', 'devName'),
  ...texts('settlementTypeDesc', 'voltageLevelDesc', 'runDate', 'capacity', 'factoryPower'),
});

export const IncomeStatement = z.object({
  customer: z.object({
    ...texts('uuid', 'orgNo', 'orgName', 'customerId', 'meteringPoint', 'meteringPointUuid', 'settlementTypeDesc', 'month', 'no'),
    ...texts('paymentMode', 'paymentModeDesc', 'voltageLevel', 'voltageLevelDesc', 'elePurchaseMethod', 'elePurchaseMethodDesc'),
    ...texts('stationType', 'stationTypeDesc', 'stationRole', 'stationRoleDesc', 'manageStationRole', 'manageStationRoleDesc'),
    ...place,
  }),
  subStation: z.array(SubStation).nullish(),
  profitSettlement: ProfitSettlement,
});
export type IncomeStatement = z.infer<typeof IncomeStatement>;

const SettlementDetailRow = z.object({
  ...texts('uuid', 'customRow', 'configKey', 'itemName', 'billingType', 'outFeeItemTotal', 'shareRatio'),
  ...texts('outElePriceStandard', 'outElePriceStandardDesc', 'outBillingQuantity', 'outBillingQuantityDesc'),
  ...texts('elePriceStandard', 'elePriceStandardDesc', 'billingQuantity', 'billingQuantityDesc'),
  ...figures('outShareRatio', 'outFee', 'fee'),
  outFeeTotal: LenientFigure,
});
export type SettlementDetailRow = z.infer<typeof SettlementDetailRow>;

const SettlementSheet = z.object({ ...texts('type', 'typeName', 'no'), settlementDetailDataList: z.array(SettlementDetailRow).nullish() });
export type SettlementSheet = z.infer<typeof SettlementSheet>;

const MeasurePointSettlementReport = z.object({
  measurePointId: z.string(),
  ...texts('measurePointName', 'type', 'typeName'),
  settlementList: z.array(SettlementSheet).nullish(),
});
export type MeasurePointSettlementReport = z.infer<typeof MeasurePointSettlementReport>;

/** What one agent (`buro`) settled in a month for an account (`hh`) of a station (`orgNo`). */
export const PVSettlementSchema = z.object({
  ...required('orgNo', 'buro', 'buroName', 'hh'),
  ...texts('uuid', 'settlementMonth', 'orgName', 'custmerUuid', 'measurePointIds', 'measurePointNames', 'status', 'statusName'),
  ...texts('stationType', 'stationTypeName', 'stationRole', 'stationRoleName', 'manageStationRole', 'manageStationRoleName'),
  ...texts('operator', 'operatorName', 'revenue', 'sendTime', 'createTime', 'updateTime'),
  ...place,
  ...fields(LenientFigure, 'income', 'expense'),
  measurePointSettlementDetailReportList: z.array(MeasurePointSettlementReport).nullish(),
});
export type PVSettlement = z.infer<typeof PVSettlementSchema>;
