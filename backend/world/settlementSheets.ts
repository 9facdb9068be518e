import { round, sumBy } from 'es-toolkit';

import { FEED_IN_PRICE, type SolarYield } from './solar';
import { adjustmentRate, CAPACITY_PRICE, tariffPeriods, type Bill } from './tariff';

/** In whole fen, under the services' own names: basic, energy, power-factor and other charges. */
export type Fees = Partial<Record<'basicFee' | 'chargerFee' | 'adjustFee' | 'customEventFee', number>>;

export interface SheetRow {
  name: string;
  quantity: number;
  /** In 元. */
  price: number;
  /** In a battery's rows: `quantity` is what it took in, and is set off against this. */
  discharged?: number;
}

export interface SheetGroup {
  key: string;
  title: string;
  fee: keyof Fees;
  /** The percentage of the rows' worth that is paid; all of it unless given. */
  share?: number;
  rows: SheetRow[];
}

/** A statement (结算单): what one party pays another for a month. */
export interface Sheet {
  type: string;
  title: string;
  /** The head office settles the batteries, the customer's branch all else. */
  isStorage: boolean;
  groups: SheetGroup[];
  fees: Fees;
}

/** Energies by tariff period. */
export type Battery = Record<'fromGrid' | 'fromSolar' | 'discharged', readonly number[]>;

/** Of the grid's price, what the PV's energy costs on site. */
const SOLAR_SHARE = 85;
/** Of what a battery saves, what goes to its owner. */
const BATTERY_SHARE = 80;
/** In 元 for a kWh discharged. */
const BATTERY_UPKEEP = 0.01;

export const worthOf = (quantity: number, price: number) => Math.round(quantity * price * 100);

export const owedFor = ({ rows, share = 100 }: SheetGroup) =>
  sumBy(rows, ({ quantity, price, discharged }) => {
    const worth = discharged === undefined ? worthOf(quantity, price) : worthOf(discharged, price) - worthOf(quantity, price);
    return Math.round((worth * share) / 100);
  });

function sheet(type: string, title: string, groups: SheetGroup[], isStorage = false): Sheet {
  const fees: Fees = {};
  for (const group of groups) fees[group.fee] = (fees[group.fee] ?? 0) + owedFor(group);
  return { type, title, isStorage, groups, fees };
}

/** As it is printed, so that a reader's own multiplication comes out the same. */
const row = (name: string, quantity: number, price: number): SheetRow => ({ name, quantity: round(quantity, 2), price: round(price, 7) });

const rowsByTariff = (energies: readonly number[]) => tariffPeriods.map(({ name, price }, at) => row(name, energies[at] ?? 0, price));

export const selfUseSheet = (selfUsed: readonly number[]) =>
  sheet('01', '用户光伏结算单', [
    { key: 'SELF_USE', title: '自用电费', fee: 'chargerFee', share: SOLAR_SHARE, rows: rowsByTariff(selfUsed) },
  ]);

export const feedInSheet = ({ fedIn, generated, subsidyIncome }: SolarYield) =>
  sheet('13', '光伏上网结算单', [
    { key: 'FEED_IN', title: '上网电费', fee: 'chargerFee', rows: [row('余电上网', fedIn, FEED_IN_PRICE)] },
    {
      key: 'SUBSIDY',
      title: '发电补贴',
      fee: 'customEventFee',
      rows: [row('按发电量', generated, generated && subsidyIncome / generated)],
    },
  ]);

export function batterySheet({ fromGrid, discharged }: Battery) {
  const rows = rowsByTariff(fromGrid).map((charge, at) => ({ ...charge, discharged: round(discharged[at] ?? 0, 2) }));
  const upkeep = row(
    '按放电量',
    sumBy(rows, period => period.discharged),
    BATTERY_UPKEEP,
  );
  const groups: SheetGroup[] = [
    { key: 'TIME_SEGMENT', title: '峰谷收益', fee: 'chargerFee', share: BATTERY_SHARE, rows },
    { key: 'UPKEEP', title: '运维服务费', fee: 'customEventFee', rows: [upkeep] },
  ];
  return sheet('02', '用户储能结算单', groups, true);
}

export function solarChargeSheet({ fromSolar }: Battery) {
  const rows = rowsByTariff(fromSolar).slice(-1);
  return sheet('12', '储能购电结算单', [{ key: 'SOLAR_CHARGE', title: '光伏充电', fee: 'chargerFee', share: SOLAR_SHARE, rows }], true);
}

/** The grid's bill for these energies, at the capacity and power factor of the real one. */
export function gridSheet({ capacity, powerFactor }: Bill, bought: readonly number[]) {
  const charges: SheetGroup[] = [
    { key: 'ENERGY', title: '电量电费', fee: 'chargerFee', rows: rowsByTariff(bought) },
    { key: 'BASIC', title: '基本电费', fee: 'basicFee', rows: [row('按容量(kVA)', capacity, CAPACITY_PRICE)] },
  ];
  const adjustment = row(`功率因数${powerFactor.toFixed(2)}`, sumBy(charges, owedFor) / 100, adjustmentRate(powerFactor));
  return sheet('03', '负荷用电结算单', [...charges, { key: 'ADJUSTMENT', title: '力调电费', fee: 'adjustFee', rows: [adjustment] }]);
}
