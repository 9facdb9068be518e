/*
 * Shapes settled points into the fields that the app reads, shared by the replies on income.
 * Amounts come in as fen and leave as yuan, and what does not exist stays distinct from 0.
 * `pointIncome` puts a whole point together from the smaller helpers.
 */
import { mapValues, round } from 'es-toolkit';

import { orgs } from '../../world/organisations';
import { amountOf, feesOf, parties, totalOf, type Block, type PointMonth } from '../../world/settlement';
import type { Fees } from '../../world/settlementSheets';

/**
 * 12345 becomes 123.45 and 0 stays 0; only a missing amount gives null.
 */
export const yuan = (fen: number | undefined) => (fen === undefined ? null : fen / 100);

/**
 * Keeps two decimals, so 5 fen read "0.05".
 */
export const yuanText = (fen: number | undefined) => yuan(fen)?.toFixed(2) ?? null;

/** In percent; nothing without a period before. */
export const changeOf = (now: number | undefined, before: number | undefined) =>
  now === undefined || !before ? null : round((100 * (now - before)) / Math.abs(before), 2);

/** The id of an income statement: its account, then its month. */
export const statementIdOf = ({ point, month }: PointMonth) => `${point.customerId}-${month.label}`;

/**
 * The name is undefined if the organisation is not known.
 */
export function stationOf({ point: { orgNo } }: PointMonth) {
  return { orgNo, orgName: orgs.get(orgNo)?.orgName };
}

/** 1 stands for PV, 2 for storage and 3 for load; one alone has a 0 before it. */
const codeOf = (...present: unknown[]) =>
  present
    .map((block, at) => (block ? at + 1 : ''))
    .join('')
    .padStart(2, '0');

/**
 * PV with a load but no storage has the role "13" and the type "01", since the type leaves the
 * load out.
 */
export function codesOf({ income: { pv, storage, load } }: PointMonth) {
  const role = codeOf(pv, storage, load);
  return { stationType: codeOf(pv, storage), stationRole: role, manageStationRole: role };
}

/**
 * `feesOf` takes a block, so the fees of one party are wrapped as a block with a single party.
 */
const feeDetail = (fees: Fees) => ({ ...mapValues(feesOf({ user: fees }), yuan), totalFee: yuan(totalOf(fees)) });

/**
 * Without a block the result is undefined, and JSON drops the field. `total` covers the parties
 * together, `details` only those that have fees.
 */
const profitBlock = (block: Block | undefined) =>
  block && {
    totalProfit: yuan(amountOf(block)),
    total: feeDetail(feesOf(block)),
    details: parties.flatMap(party =>
      block[party] ? [{ settleType: `${party}SettleProfit`, profitDetail: feeDetail(block[party]) }] : [],
    ),
  };

/** As both the month's list and a statement tell of a metering point. */
export function pointIncome(settled: PointMonth) {
  const { point, month, income, expenses } = settled;
  // The settlement part gets the roles alone; the customer part gets the type as well.
  const { stationType, ...roles } = codesOf(settled);
  const names = { customerId: point.customerId, meteringPoint: point.name, meteringPointUuid: point.id, month: month.label };
  return {
    customer: { ...stationOf(settled), ...names, stationType, ...roles },
    profitSettlement: {
      uuid: statementIdOf(settled),
      ...roles,
      pvProfit: profitBlock(income.pv),
      storageProfit: profitBlock(income.storage),
      loadProfit: profitBlock(income.load),
      outgo: profitBlock(expenses.actual),
      noPvProfit: profitBlock(expenses.noPv),
      noStorageProfit: profitBlock(expenses.noStorage),
      noPSProfit: profitBlock(expenses.noPS),
    },
  };
}
