/*
 * Maps each kind of ranking to the service methods that fetch it and to a rule that makes a total
 * and its titled parts out of one reply row. `rankingRow` looks up the kind, picks the method for
 * units or persons, and builds a schema that turns each row into a `RankingEntry`. All kinds thus
 * leave here in one shape, so a list can draw them alike.
 */
import { z } from 'zod';

import { Label } from '~/core/api/replyParts';

import type { StatisticsDateLimit } from './dateLimit';
import { Count, listRow, type Module } from './endpoints';

export interface RankingEntry {
  id: string;
  title: string;
  sum: number;
  list: { title: string; count: number }[];
}

interface Ranking {
  /** What is counted, as the titles call it. */
  subject: string;
  module: Module;
  ofUnits: string;
  ofPersons: string;
  /** The total and, by their titles, its parts. `count` reads a field of the reply's row. */
  figures: (count: (field: string) => number) => [sum: number, parts: Record<string, number>];
}

export type RankingType = 'flaw' | 'patrol' | 'repair';

export interface RankingParams {
  type?: RankingType;
  isFactory?: boolean;
  dateLimit?: StatisticsDateLimit;
  title?: string;
}

// prettier-ignore
export const rankings: Record<RankingType, Ranking> = {
  flaw: {
    subject: '缺陷', module: 'FLAW', ofUnits: 'getFactoryFlawList', ofPersons: 'getUserFlawList',
    // The parts are taken as sent; nothing checks that they add up to the total.
    figures: n => [n('count'), { 一般: n('lvl1'), 紧急: n('lvl2'), 严重: n('lvl3') }],
  },
  patrol: {
    subject: '巡视', module: 'PATROL', ofUnits: 'getFactoryPatrolList', ofPersons: 'getUserPatrolList',
    figures: n => [n('count'), { 计划巡视: n('jhxs'), 临时巡视: n('lsxs'), 其他巡视: n('count') - n('jhxs') - n('lsxs') }],
  },
  repair: {
    subject: '抢修', module: 'REPAIR', ofUnits: 'getFactoryRepairList', ofPersons: 'getUserRepairList',
    // The total is worked out here from two fields: 3 orders and 1 fault record make 4.
    figures: n => [n('repairTask') + n('debugRecord'), { 抢修工单: n('repairTask'), 故障告警: n('debugRecord') }],
  },
};

/** The call for a page of the units' or the persons' ranking. */
export function rankingRow(type: RankingType, isFactory = false) {
  const { module, ofUnits, ofPersons, figures } = rankings[type];
  // Method, id field and name field change together, because the two replies name their row's
  // owner differently.
  const [method, id, title] = isFactory ? [ofUnits, 'factoryId', 'factoryName'] : [ofPersons, 'userNo', 'userName'];
  // A loose object keeps the undeclared fields, which `figures` then reads by name; a strict or
  // stripping one would lose them.
  const Entry = z.looseObject({}).transform((row): RankingEntry => {
    const [sum, parts] = figures(field => Count.parse(row[field]));
    const list = Object.entries(parts).map(([part, count]) => ({ title: part, count }));
    return { id: Label.parse(row[id]), title: Label.parse(row[title]), sum, list };
  });
  return listRow(module, method, Entry);
}
