import { getEfficiencySortList, getUtilizationSortList } from './endpoints';

/** The service's order is the ranking, the best first: nothing is sorted here. */
export const rankings = [
  { screen: 'EquivalentUtilizationHour', row: getUtilizationSortList, title: '利用小时', shortTitle: '小时', unit: 'h' },
  { screen: 'SystemEfficiency', row: getEfficiencySortList, title: '系统效率', shortTitle: '效率', unit: '%' },
] as const;

export type Ranking = (typeof rankings)[number];
