import { meanOf } from '~/core/figure/arithmetic';
import { roundFigure } from '~/core/figure/formatFigure';
import { readFigure } from '~/core/figure/readFigure';

import { buildingList, specialBuildingsOf, type Building, type SpecialBuilding } from './buildings';

/** What is chosen and typed of one building. */
export interface Entry {
  building: Building;
  specialBuilding?: SpecialBuilding;
  area: string;
  consumption: string;
}

/** In kWh a year and square metre; 0 where it is not known. */
export interface Evaluation {
  building?: Building;
  normalValue: number;
  advanceValue: number;
  useValue: number;
}

export const entryOf = (building = buildingList[0], specialBuilding = specialBuildingsOf(building)[0]): Entry => ({
  building,
  specialBuilding,
  area: '',
  consumption: '',
});

const amountIn = (text: string) => Math.max(readFigure(text) ?? 0, 0);

export const evaluationOf = ({ building, specialBuilding, area, consumption }: Entry): Evaluation => ({
  building,
  normalValue: specialBuilding?.normalValue ?? 0,
  advanceValue: specialBuilding?.advanceValue ?? 0,
  useValue: roundFigure(amountIn(consumption), { divisor: amountIn(area), decimals: 2 }) ?? 0,
});

export const INCOMPLETE = '请完成页面输入';

export const isComplete = ({ normalValue, advanceValue, useValue }: Evaluation) => normalValue > 0 && advanceValue > 0 && useValue > 0;

export function meanEvaluation(all: readonly Evaluation[]): Evaluation {
  const mean = (field: Exclude<keyof Evaluation, 'building'>) => roundFigure(meanOf(all.map(one => one[field])), { decimals: 2 }) ?? 0;
  return { normalValue: mean('normalValue'), advanceValue: mean('advanceValue'), useValue: mean('useValue') };
}

export function verdictOf({ normalValue, advanceValue, useValue }: Evaluation) {
  if (!useValue) return '当前建筑未评测';
  if (useValue < advanceValue) return '当前建筑达到先进值';
  return useValue < normalValue ? '当前建筑达到合理值' : '当前建筑未达到标准的合理值!';
}
