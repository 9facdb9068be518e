import type { Endpoint } from '~/core/api/endpoint';

import { checkInAt, distributionCalls, dnCalls, pvCalls, safeProductionCalls, standardCalls, type PatrolCalls } from './endpoints';
import type { PatrolCheckInRecord } from './records';
import type { PatrolStateKey } from './slice';

/** The screens of a business line's flaws. */
export interface FlawRoutes {
  list: string;
  detail: string;
}

/** What differs between the lines whose tasks follow a route. */
export interface RouteColumns {
  checkIn: Endpoint<PatrolCheckInRecord, unknown>;
  /** Taps keep the order of the points, those that are passed are marked, and a send needs them all. */
  isStrict?: boolean;
  /** The screen of one point. */
  report: string;
  /** Its photos stand in a row with a label. */
  labelsPhotos?: boolean;
  flaws: FlawRoutes;
  /** A drafted or finished task can be read; else its screen stays empty. */
  showsIdleTasks?: boolean;
}

/** What differs between the business lines that patrol. */
export interface PatrolLine {
  calls: PatrolCalls;
  /** The screen of one task. */
  screen: string;
  /** The part of the slice that keeps its list and tasks. Without one the cache does, and the list hands the task over. */
  stateKey?: PatrolStateKey;
  /** Where its findings are noted. */
  findings: 'cabinets' | 'checkItems' | RouteColumns;
  /** The dictionary of its types. */
  codeType?: string;
  /** Its list may be opened for one organisation, `orgNo`. */
  listsByOrg?: boolean;
  /** Its cards say what the patrol covers. */
  namesScope?: boolean;
  /** The title of a task whose number is not known. */
  untitled?: string;
  /** Required fields hold up a save as well, but for those that only the next step needs. */
  checksSaves?: boolean;
  /** A failure reads "发送失败: …". */
  namesFailure?: boolean;
}

export const distribution: PatrolLine = { calls: distributionCalls, screen: 'PatrolTask', stateKey: 'distribution', findings: 'cabinets' };

const ofSafety = { codeType: 'AQSCXS_XSXZ', checksSaves: true };
const safetyReport = { report: 'SafeProductionReport', labelsPhotos: true };

export const safeProduction: PatrolLine = {
  ...ofSafety,
  calls: safeProductionCalls,
  screen: 'SafeProductionPatrol',
  stateKey: 'safeProduction',
  namesScope: true,
  findings: {
    ...safetyReport,
    checkIn: checkInAt('aqscxs'),
    isStrict: true,
    flaws: { list: 'SafeProductionFlawList', detail: 'SafeProductionFlaw' },
    showsIdleTasks: true,
  },
};

export const standard: PatrolLine = {
  ...ofSafety,
  calls: standardCalls,
  screen: 'SafeProductionStandardPatrol',
  stateKey: 'safeProductionStandard',
  findings: {
    ...safetyReport,
    checkIn: checkInAt('ptmxs'),
    flaws: { list: 'SafeProductionStandardFlawList', detail: 'SafeProductionStandardFlaw' },
  },
};

const ofStations = { untitled: '巡视详情', namesFailure: true };

export const pv: PatrolLine = {
  ...ofStations,
  calls: pvCalls,
  screen: 'PVPatrolDetail',
  codeType: 'AQSCXS_XSXZ',
  // The PV service keeps no check-ins itself.
  findings: { report: 'PVPatrolReport', checkIn: checkInAt('ptmxs'), flaws: { list: 'PVFlaw', detail: 'PVFlawDetail' } },
};

export const dn: PatrolLine = {
  ...ofStations,
  calls: dnCalls,
  screen: 'DNPVPatrolDetail',
  codeType: 'DNPXS_XSXZ',
  listsByOrg: true,
  findings: 'checkItems',
};
