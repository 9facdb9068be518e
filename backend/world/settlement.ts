import { sum, sumBy } from 'es-toolkit';

import { DAY, dayNumber, FIRST_DAY } from './clock';
import { demoTable } from './demoTable';
import { gridAccountsUnder, type MeteringPoint } from './meteringPoints';
import { hasSolar, orgsUnder, type Org } from './organisations';
import type { Slice } from './periods';
import { generates } from './plant/wiring';
import { seeded } from './seeded';
import {
  batterySheet,
  feedInSheet,
  gridSheet,
  selfUseSheet,
  solarChargeSheet,
  type Battery,
  type Fees,
  type Sheet,
} from './settlementSheets';
import { yieldsOf } from './solar';
import { stationsUnder } from './solarStations';
import { monthlyBillsOf, type Bill } from './tariff';

export const incomeKinds = ['pv', 'storage', 'load'] as const;
export type IncomeKind = (typeof incomeKinds)[number];

export const parties = ['user', 'grid', 'storage', 'pv'] as const;
export type Party = (typeof parties)[number];

/** An income by whom it comes from, or an expense by whom it goes to. */
export type Block = Partial<Record<Party, Fees>>;

/** What is settled at a metering point in one month. All money is in whole fen, so that every sum is exact. */
export interface PointMonth {
  point: MeteringPoint;
  month: Slice;
  /** Only the kinds in which the point takes part. */
  income: Partial<Record<IncomeKind, Block>>;
  /** What the load paid, and would have paid. A point without load has none. */
  expenses: Partial<Record<'actual' | 'noPv' | 'noStorage' | 'noPS', Block>>;
  sheets: Sheet[];
}

/** The simulation knows no batteries: these customers have one in the ledger alone, of so many kWh. */
const batteries: Record<string, number> = { 110003: 430, 110005: 215, 110009: 645, 120001: 430, 120003: 215, 130005: 430, 140001: 645 };
const BATTERY_EFFICIENCY = 0.88;

/** Its PV is settled wholly under the second account, and so its first one has the battery alone. */
const SOLAR_APART = '110009';

const VALLEY = 3;
const NOTHING = [0, 0, 0, 0];

const plus = (one: readonly number[], other: readonly number[], sign = 1) => one.map((energy, at) => energy + sign * other[at]!);

/** It charges on most nights, partly from the first sun, and discharges at the peak. */
function runBattery(size: number, { from, to }: Slice, bought: readonly number[], selfUsed: readonly number[]): Battery {
  const cycles = (to - from) / DAY - 5 * seeded(size + dayNumber(from)).next();
  const charged = Math.min(size * cycles, 0.6 * bought[VALLEY]!);
  const fromSolar = Math.min(selfUsed[VALLEY]! / 2, charged);
  const discharged = charged * BATTERY_EFFICIENCY;
  return {
    fromGrid: [0, 0, 0, charged - fromSolar],
    fromSolar: [0, 0, 0, fromSolar],
    discharged: [0.4 * discharged, 0.6 * discharged, 0, 0],
  };
}

const feeNames = ['basicFee', 'chargerFee', 'adjustFee', 'customEventFee'] as const;

const feesBy = (feeOf: (name: keyof Fees) => number): Fees => Object.fromEntries(feeNames.map(name => [name, feeOf(name)]));

export const feesOf = (block: Block) => feesBy(name => sumBy(Object.values(block), fees => fees[name] ?? 0));

export const totalOf = (fees: Fees) => sum(Object.values(fees));

export const amountOf = (block: Block) => sumBy(Object.values(block), totalOf);

function saved(restored: Block, paid: Block) {
  const [before, after] = [feesOf(restored), feesOf(paid)];
  return feesBy(name => before[name]! - after[name]!);
}

/** A party without a statement has no part in the block. */
const paidBy = (sheets: Partial<Record<Party, Sheet | undefined>>): Block =>
  Object.fromEntries(Object.entries(sheets).flatMap(([party, sheet]) => (sheet ? [[party, sheet.fees]] : [])));

interface Plant {
  /** By tariff period, where the load's use of the PV is settled at this point. */
  selfUsed?: readonly number[];
  feedIn?: Sheet;
}

function settleSolarPoint(point: MeteringPoint, month: Slice, { selfUsed, feedIn }: Plant): PointMonth {
  const selfUse = selfUsed && selfUseSheet(selfUsed);
  const sheets = [selfUse, feedIn].filter(sheet => sheet !== undefined);
  return { point, month, income: { pv: paidBy({ user: selfUse, grid: feedIn }) }, expenses: {}, sheets };
}

function settleLoadPoint(point: MeteringPoint, month: Slice, bill: Bill, { selfUsed, feedIn }: Plant): PointMonth {
  const size = batteries[point.orgNo];
  const battery = size ? runBattery(size, month, bill.byTariff, selfUsed ?? NOTHING) : undefined;

  const grid = gridSheet(bill, bill.byTariff);
  const selfUse = selfUsed && selfUseSheet(plus(selfUsed, battery?.fromSolar ?? NOTHING, -1));
  const storage = battery && batterySheet(battery);
  const solarCharge = battery && selfUsed && solarChargeSheet(battery);

  const boughtWithoutBattery = battery
    ? plus(plus(bill.byTariff, battery.discharged), plus(battery.fromGrid, battery.fromSolar), -1)
    : bill.byTariff;
  const actual = paidBy({ grid, storage, pv: selfUse });
  const noStorage = paidBy({ grid: gridSheet(bill, boughtWithoutBattery), pv: selfUsed && selfUseSheet(selfUsed) });
  const bare = paidBy({ grid: gridSheet(bill, plus(boughtWithoutBattery, selfUsed ?? NOTHING)) });

  return {
    point,
    month,
    income: {
      ...(selfUsed && { pv: paidBy({ user: selfUse, grid: feedIn, storage: solarCharge }) }),
      ...(storage && { storage: { user: storage.fees, ...(solarCharge && { pv: saved({}, { pv: solarCharge.fees }) }) } }),
      load: { ...(selfUsed && { pv: saved(bare, noStorage) }), ...(battery && { storage: saved(noStorage, actual) }) },
    },
    expenses: { actual, ...(battery && { noStorage }), ...(selfUsed && (battery ? { noPS: bare } : { noPv: bare })) },
    sheets: [selfUse, feedIn, grid, storage, solarCharge].filter(sheet => sheet !== undefined),
  };
}

/** The points of each month. The simulation is asked once for all of them, which costs little more than one. */
function settleStation(orgNo: string, months: readonly Slice[]): PointMonth[][] {
  const points = gridAccountsUnder(orgNo).map(account => account.points[0]);
  const [loadPoint, solarPoint] = [points.find(({ device }) => !generates(device)), points.find(({ device }) => generates(device))];
  if (!loadPoint) return months.map(() => []);
  const [yields, bills] = [yieldsOf(stationsUnder(orgNo), months), monthlyBillsOf(loadPoint.device, months)];
  return months.map((month, at) => {
    const [solar, bill] = [yields[at]!, bills[at]!];
    // Its roofs were not connected yet.
    if (!solar.generated) return batteries[orgNo] ? [settleLoadPoint(loadPoint, month, bill, {})] : [];

    const [selfUsed, feedIn] = [solar.selfUsedByTariff, feedInSheet(solar)];
    if (!solarPoint) return [settleLoadPoint(loadPoint, month, bill, { selfUsed, feedIn })];
    return orgNo === SOLAR_APART
      ? [settleLoadPoint(loadPoint, month, bill, {}), settleSolarPoint(solarPoint, month, { selfUsed, feedIn })]
      : [settleLoadPoint(loadPoint, month, bill, { selfUsed }), settleSolarPoint(solarPoint, month, { feedIn })];
  });
}

/** The customers whose PV and storage are settled, of an organisation and all under it. */
export const settledStationsUnder = (orgNo: string): Org[] => orgsUnder(orgNo).filter(hasSolar);

/** A month is settled once it is over. */
const isSettled = ({ from, to }: Slice) => from >= FIRST_DAY && to <= Date.now();

const ledger = demoTable(() => new Map<string, PointMonth[]>());

/** The metering points of these stations, in those of the months that are settled. */
export function settle(stations: readonly Org[], asked: readonly Slice[]): PointMonth[] {
  const months = asked.filter(isSettled);
  return stations.flatMap(({ orgNo }) => {
    const keyOf = ({ label }: Slice) => `${orgNo} ${label}`;
    const open = months.filter(month => !ledger().has(keyOf(month)));
    if (open.length) settleStation(orgNo, open).forEach((points, at) => ledger().set(keyOf(open[at]!), points));
    return months.flatMap(month => ledger().get(keyOf(month)) ?? []);
  });
}

/** Of one kind or of all; nothing where no point takes part. */
export function incomeOf(points: readonly PointMonth[], kind?: IncomeKind): number | undefined {
  const blocks = points.flatMap(({ income }) => (kind ? (income[kind] ?? []) : Object.values(income)));
  return blocks.length ? sumBy(blocks, amountOf) : undefined;
}
