/*
 * Declares the requests of the analysis screens and the shapes their replies are parsed into. Most
 * go through spaceEnergyRow, which is given a method name, and then take the list or object they
 * need from under one key of the reply. The balance has a path and a result check of its own.
 * Small factories build the comparison and fee requests, which differ by method name alone, and
 * group them by the family of the chosen node.
 */
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Label, listIn, listOf, rowsOf, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain, result } from '~/core/api/takes';
import { BalanceResult } from '~/core/energy/balanceOption';
import { spaceEnergyRow } from '~/core/energy/operationRows';

import { Compared, Share, type PeriodQuery } from '../charts';
import type { NodeQuery } from '../pickers/scope';

interface BalanceQuery {
  dwbm: string;
  eneType: string;
  item: string;
  userName?: string;
  subType: Shown;
  dateType: string;
  begin: string;
  end: string;
}

export const getBalance = endpoint({ ...restRow<BalanceQuery>('/QVZ/ENBuild/sankey'), take: result('1', BalanceResult) });

export const getBuildingShares = spaceEnergyRow<PeriodQuery>('querySpaceDeviceEleInfo').giving(plain(listIn('fheleinfo', Share)));
export const getItemShares = spaceEnergyRow<PeriodQuery>('querySpaceItemEleInfo').giving(plain(listIn('fxeleinfo', Share)));

/**
 * Both schemas are shared by the two rankings below, which pair labels with values by position.
 */
const [cats, datas] = [listOf(Label), listOf(Shown)];

/**
 * One reply carries three rankings side by side, so a screen can change between them without a new
 * request.
 */
const FloorRanking = z.object({ cats1: cats, datas1: datas, cats2: cats, datas2: datas, cats3: cats, datas3: datas });
export type FloorRanking = z.infer<typeof FloorRanking>;

/**
 * The ranking may be null or absent in the reply. The transform passes that on as it is, so
 * callers must expect no ranking at all.
 */
export const getFloorRanking = spaceEnergyRow<PeriodQuery>('querySpaceDeviceEleRank').giving(
  plain(z.object({ fhynpm: FloorRanking.nullish() }).transform(reply => reply.fhynpm)),
);

const ItemRanking = z.object({ cats, datas });
export type ItemRanking = z.infer<typeof ItemRanking>;

export const getItemRanking = spaceEnergyRow<PeriodQuery & { zbtype: string }>('querySpaceItemEleRank').giving(
  plain(z.object({ fxynpm: ItemRanking.nullish() }).transform(reply => reply.fxynpm)),
);

/**
 * The period's label arrives as curtime but is handed on as name, the field comparisonOption reads
 * its categories from. It is set after the spread, so it wins over the name that Compared also
 * declares.
 */
const ComparisonRow = Compared.extend({ curtime: Label, hb: Shown, tb: Shown }).transform(({ curtime, ...row }) => ({
  ...row,
  name: curtime,
}));
export type ComparisonRow = z.infer<typeof ComparisonRow>;

const comparisonOf = (method: string) =>
  spaceEnergyRow<NodeQuery & { eletype: Shown }>(method).giving(plain(listIn('thbfxdata', ComparisonRow)));
/**
 * Held in a constant because Device and Dept below share this very endpoint.
 */
const deviceComparison = comparisonOf('querySpaceDeviceThbfx');

/** By the node's family; departments have no method of their own. */
export const getComparison = { Device: deviceComparison, Dept: deviceComparison, Item: comparisonOf('querySpaceItemThbfx') };

const FeeRow = z.object({ time: Label, data1: Shown, data2: Shown, data3: Shown, data4: Shown, datatotal: Shown, pjdj: Shown });
export type FeeRow = z.infer<typeof FeeRow>;

/**
 * As with the rankings, a missing or null table of fees is let through and does not fail the
 * parse.
 */
const feesOf = (method: string) =>
  spaceEnergyRow<NodeQuery>(method).giving(
    plain(z.object({ spaceelefeedata: rowsOf(FeeRow).nullish() }).transform(reply => reply.spaceelefeedata)),
  );

export const getFees = {
  Device: feesOf('querySpaceDeviceEleFees'),
  Item: feesOf('querySpaceItemEleFees'),
  Dept: feesOf('querySpaceDeptEleFees'),
};

const TargetRow = z.object({ time: Label, zbz: Shown, gjbz: Shown, qybz: Shown, best: Shown, cz: Shown, czpct: Shown });
export type TargetRow = z.infer<typeof TargetRow>;

/**
 * Here zbtype is a number, while getItemRanking takes its zbtype as a string.
 */
export const getTargets = spaceEnergyRow<PeriodQuery & { zbtype: number }>('querySpaceZbDb').giving(
  plain(listIn('spacezbdbdata', TargetRow)),
);
