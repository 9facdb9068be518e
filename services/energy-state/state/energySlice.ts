/*
 * One table, `rows`, drives both directions: `EnergyRequests` makes a request creator from each
 * row, and `energyReducer` finds the same row again by the action type and stores the reply under
 * the organisation's number. A new figure therefore needs a row and a field in `initialState`, but
 * no case of its own in the reducer. The two daily lists take a separate branch on both sides,
 * because their pages are merged by `createListStateUpdate`, which also gets the path to the state
 * of their load.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import dayjs from 'dayjs';
import { mapValues } from 'es-toolkit';

import { BusinessRequest } from '~/core/api/legacy/BusinessRequest';
import { MODULE, type ModuleName } from '~/core/api/legacy/codes';
import { MultiRequest } from '~/core/api/legacy/MultiRequest';
import { createListStateUpdate, type PageAction, type RequestState } from '~/core/store/requestState';
import { loadFactoryInfo } from '~/core/store/resource/stations';
import { isRecord } from '~/core/tools/isRecord';

import { powerFactorOf } from './powerFactorOf';

type Reply = Record<string, unknown>;
type ByOrg<Value> = Record<string, Value | undefined>;

const initialState = {
  currentPR: {} as ByOrg<Reply>,
  lastMonthPR: {} as ByOrg<Reply>,
  maxLoad: {} as ByOrg<{ value?: number | string | null; unit?: string | null }>,
  maxLoadLastMonth: {} as ByOrg<Reply>,
  avgPFThisMonth: {} as ByOrg<{ PF?: number | string | null }>,
  currentPF: {} as ByOrg<{ value?: number | string | null }>,
  devSwitchCount: {} as ByOrg<unknown>,
  devTransformerCount: {} as ByOrg<unknown>,
  electricityDailyList: {} as ByOrg<Reply[]>,
  electricityDailyRequest: {} as ByOrg<RequestState>,
  electricBillDailyList: {} as ByOrg<Reply[]>,
  electricBillDailyRequest: {} as ByOrg<RequestState>,
};

type EnergyFigures = typeof initialState;

/**
 * This adds the type only. The reducer has to be mounted under `energy`, the name with which the
 * path given to `ignore` begins.
 */
declare module '~/core/store/AppStore' {
  interface RootState {
    energy: EnergyFigures;
  }
}

interface Row {
  handler: ModuleName;
  method: string;
  param: (org: string) => object;
  action: string;
  field: keyof EnergyFigures;
  /** The organisation travels beside the parameter, as `buro`. */
  beside?: boolean;
  /** Only this field of the reply is stored. */
  only?: string;
  /** A paged list: where the state of its load is kept, and what is made of each row. */
  pages?: { state: keyof EnergyFigures; rowOf: (row: Reply) => Reply };
}

const { ENERGY, RESOURCE } = MODULE;

/**
 * A function, so that a session that runs past the end of a month reckons from the new date. On 15
 * March it gives 1 February, 00:00.
 */
const lastMonth = () => dayjs().startOf('month').subtract(1, 'month');
const lastMonthDays = () => ({ startDate: lastMonth().format('YYYY-MM-DD'), endDate: lastMonth().endOf('month').format('YYYY-MM-DD') });
const sinceLastMonth = (buroNo: string) => ({ buroNo, fromDate: lastMonth().format('YYYY-MM-DD HH:mm:ss') });
const ofBuro = (buroNo: string) => ({ buroNo });
/**
 * Takes the class when the table is built and the organisation when the request is made.
 */
const ofClass = (classname: string) => (subburo: string) => ({ subburo, classname });

/**
 * A date such as '2024-03-05' is read as midnight in local time. A row without a date gives `NaN`.
 */
const midnightOf = ({ date }: Reply) => dayjs(String(date)).valueOf();
/**
 * Keeps only these figures of the row: wh 3 and varh 4 give a PF of 3 / 5 = 0.6.
 */
const electricityRow = (row: Reply) => ({ Wh: row.wh, VARh: row.varh, PF: powerFactorOf(row.wh, row.varh), date: midnightOf(row) });
/**
 * `date` comes after the spread, so that the milliseconds replace the server's text.
 */
const billRow = (row: Reply) => ({ ...row, date: midnightOf(row) });

// prettier-ignore
const rows = {
  currentPowerRecord: { handler: ENERGY, method: 'getPowerRecord', param: ofBuro, action: 'CURRENT_POWER_RECORD', field: 'currentPR' },
  lastMonthPowerRecord: { handler: ENERGY, method: 'getPowerRecord', param: sinceLastMonth, action: 'LAST_MONTH_POWER_RECORD', field: 'lastMonthPR' },
  maxLoad: { handler: ENERGY, method: 'Max_load', param: () => ({}), action: 'MAX_LOAD', field: 'maxLoad', beside: true },
  maxLoadLastMonth: { handler: ENERGY, method: 'Max_load', param: lastMonthDays, action: 'MAX_LOAD_LAST_MONTH', field: 'maxLoadLastMonth', beside: true },
  avgPFThisMonth: { handler: ENERGY, method: 'getAveragePF', param: buroNo => ({ buroNo, dateLimit: 0 }), action: 'AVG_PF_THIS_MONTH', field: 'avgPFThisMonth' },
  currentPF: { handler: ENERGY, method: 'PF_total', param: () => ({}), action: 'CURRENT_PF', field: 'currentPF', beside: true },
  devSwitchCount: { handler: RESOURCE, method: 'getDevCount', param: ofClass('SwitchRoom'), action: 'DEV_SWITCH_COUNT', field: 'devSwitchCount', only: 'count' },
  devTransformerCount: { handler: RESOURCE, method: 'getDevCount', param: ofClass('PowerTransformer'), action: 'DEV_TRANSFORMER_COUNT', field: 'devTransformerCount', only: 'count' },
  electricityDailyList: { handler: ENERGY, method: 'getPowerOfDayList', param: ofBuro, action: 'ELECTRICITY_DAILY_LIST', field: 'electricityDailyList', pages: { state: 'electricityDailyRequest', rowOf: electricityRow } },
  electricBillDailyList: { handler: ENERGY, method: 'getElectricityBillOfDayList', param: ofBuro, action: 'ELECTRIC_BILL_DAILY_LIST', field: 'electricBillDailyList', pages: { state: 'electricBillDailyRequest', rowOf: billRow } },
} satisfies Record<string, Row>;

/** For each row what makes its request, to be dispatched. Only the two lists take `start` and `limit`. */
export const EnergyRequests = mapValues(rows, ({ handler, method, param, action: type, beside, pages }: Row) => {
  return (org: string, start?: number, limit?: number) => {
    const request = BusinessRequest.setupJson(handler, method, { ...param(org), start, limit }, beside ? org : undefined);
    // A paged action carries the organisation as `orgNo`, a single figure's as `org`, and the
    // reducer relies on that difference. The path is plain text that the compiler can't check: it
    // must lead to this organisation's own flag, as in
    // `energy.electricityDailyRequest.110001.isRequesting`.
    return pages
      ? request.ignore(`energy.${pages.state}.${org}.isRequesting`).general({ type, start, limit, orgNo: org })
      : request.result(record => ({ type, org, record }));
  };
});

const overviewFigures = ['maxLoad', 'avgPFThisMonth', 'currentPF', 'devSwitchCount', 'devTransformerCount'] as const;

/** All that the overview shows of the business service. Each member stores its own result. */
export const legacyOrgPowerUse = (orgNo: string) =>
  MultiRequest.merge(loadFactoryInfo(orgNo), ...overviewFigures.map(name => EnergyRequests[name](orgNo)));

/**
 * Action names must differ between rows: of two rows with the same name the map would keep the
 * later, and replies to the other would land in the wrong field.
 */
const rowsByAction = new Map<string, Row>(Object.values(rows).map(row => [row.action, row]));

export function energyReducer(state = initialState, action: UnknownAction & PageAction<Reply>): EnergyFigures {
  const row = rowsByAction.get(action.type);
  // Handing back the same object for a foreign action tells subscribers that nothing has changed.
  if (!row) return state;
  const { field, only, pages } = row;
  if (pages) return createListStateUpdate(`${field}.${action.orgNo}`, `${pages.state}.${action.orgNo}`, pages.rowOf)(action)(state);
  // A reply that is no record is stored as undefined and so clears the figure from before. With
  // `only: 'count'`, a reply of { count: 3 } is stored as the bare 3.
  const record = isRecord(action.record) ? action.record : undefined;
  return { ...state, [field]: { ...state[field], [String(action.org)]: only ? record?.[only] : record } };
}
