import { z } from 'zod';

import { call } from '~/core/api/call';
import { endpoint } from '~/core/api/endpoint';
import { Label, listOf, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain, result } from '~/core/api/takes';
import type { AnalysisObject } from '~/core/energy/ModelTreePicker';
import { rangeTexts, type Period } from '~/core/period/period';
import type { Loader } from '~/core/query/useRequest';

import type { EnergyKind } from '../pickers/endpoints';
import { BuildEnergyType } from '../pickers/energyKinds';
import { familyOf } from '../pickers/scope';
import type { TreeNode } from '../state/endpoints';

export const getDiagrams = endpoint({
  ...restRow<{ sysUserNo: string; dwbm: string }>('/QVZ/ENBuild/graphInfo'),
  take: result('1', listOf(z.object({ id: Label, name: Label }))),
});

/** A refusal is no failure here: it gives no series. */
const Series = z
  .object({ status: z.literal('1'), result: z.array(z.record(z.string(), Shown)) })
  .optional()
  .catch(undefined);

const getSeries = endpoint({ ...restRow('/QVZ/ENBuild/queryEnergyData'), take: plain(Series) });

/** By the period: the word in the methods' names, and the fields of a point's category and value. */
const GRAINS = {
  day: { word: 'Hour', load: ['time', 'value'], power: ['time', 'value'], other: ['time', 'value'] },
  month: { word: 'Day', load: ['dataTime', 'avgLoad'], power: ['date', 'dl'], other: ['date', 'data'] },
  year: { word: 'Month', load: ['month', 'maxLoad'], power: ['month', 'dl'], other: ['month', 'data'] },
} as const;

/** An item "<organisation>_<level>" is asked for as its unit and that level. */
function subjectOf(node: AnalysisObject, itemRoots: readonly TreeNode[] = []) {
  if (familyOf(node) !== 'Item') return { nodeId: node.id };
  const [subburo, level] = node.id.split('_');
  return { nodeId: itemRoots.findLast(root => root.subburo === subburo)?.id ?? node.id, level };
}

export function usageQueryOf(node: AnalysisObject, kind: EnergyKind | undefined, period: Period, itemRoots?: readonly TreeNode[]) {
  const family = familyOf(node);
  const { start, end } = rangeTexts(period, 'YYYYMM');
  return {
    part: family === 'Device' ? '' : family,
    grain: period.kind,
    kindType: kind?.type ?? '',
    subType: kind?.code,
    subject: { ...subjectOf(node, itemRoots), ...(period.kind === 'day' ? { date: start } : { beginDate: start, endDate: end }) },
  };
}

export interface Curve {
  categories: string[];
  values: Shown[];
}

export interface Usage {
  load?: Curve;
  usage?: Curve;
}

export const loadUsage: Loader<ReturnType<typeof usageQueryOf>, Usage> = {
  name: 'architecture/usage',
  async load({ part, grain, kindType, subType, subject }, options) {
    const { word, ...fields } = GRAINS[grain];
    const curveOf = async (measured: string, [x, y]: readonly [string, string], more?: object) => {
      const points = (await call(getSeries, { type: `query${part}${measured}For${word}`, ...subject, ...more }, options))?.result;
      return points && { categories: points.map(point => String(point[x] ?? '')), values: points.map(point => point[y]) };
    };
    const isPower = kindType === BuildEnergyType.POWER;
    const load = isPower ? await curveOf('Load', fields.load) : undefined;
    return { load, usage: await curveOf(kindType, isPower ? fields.power : fields.other, { subType }) };
  },
};
