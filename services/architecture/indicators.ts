/** Use by area or by head, with the number that the service knows each by. */
export const INDICATORS = [
  { zbtype: 1, name: '单位面积能耗', unit: 'kWh/㎡' },
  { zbtype: 2, name: '人均能耗', unit: 'kWh/人' },
  { zbtype: 3, name: '人均水耗', unit: '吨/人' },
] as const;

export type Indicator = (typeof INDICATORS)[number];
