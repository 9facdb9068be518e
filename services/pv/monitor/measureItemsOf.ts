import type { MeasureItem } from '~/core/measure/measureItem';
import type { MeasureConfig } from '~/core/store/measure';

import type { BaseMeasures } from './endpoints';

const defaultItems: readonly MeasureItem[] = [
  { key: 'GEN_SupWh', name: '总发电量', unit: 'kWh' },
  { key: 'DAY_SupWh', name: '日发电量', unit: 'kWh' },
  { key: 'GEN_Ua', name: 'A相电压', unit: 'V' },
  { key: 'GEN_Ub', name: 'B相电压', unit: 'V' },
  { key: 'GEN_Uc', name: 'C相电压', unit: 'V' },
  { key: 'GEN_Ia', name: 'A相电流', unit: 'A' },
  { key: 'GEN_Ib', name: 'B相电流', unit: 'A' },
  { key: 'GEN_Ic', name: 'C相电流', unit: 'A' },
  { key: 'GEN_Pt', name: '总有功功率', unit: 'kW' },
  { key: 'GEN_T', name: '温度', unit: '℃' },
];

/** The measures of a device's class and its own, by name. Its own give way to those of the class, but replace a default one. */
export function measureItemsOf(base: BaseMeasures[string], own: readonly MeasureConfig[] = []): MeasureItem[] {
  const standard = base?.map(({ measuretag, measurename, unit }) => ({ key: measuretag, name: measurename, unit })) ?? defaultItems;
  const extra = own
    .filter(({ measureTag }) => !base?.some(({ measuretag }) => measuretag === measureTag))
    .map(({ measureTag, name }) => ({ key: measureTag, name: name ?? '' }));
  const byKey = new Map([...standard, ...extra].map(item => [item.key, item]));
  return [...byKey.values()].sort((a, b) => a.name.localeCompare(b.name));
}
