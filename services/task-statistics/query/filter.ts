import { dateLimitNames, StatisticsDateLimit } from '../dateLimit';

type OptionValue = string | number | boolean;

interface StatisticsFilterOption {
  readonly value: OptionValue;
  readonly name: string;
  readonly selected?: boolean;
}

export interface StatisticsFilterGroup {
  readonly title: string;
  readonly key: GroupKey;
  readonly list: readonly StatisticsFilterOption[];
  readonly multi?: boolean;
  /** A press on the selected option of a single choice clears it. */
  readonly noneSelectd?: boolean;
}

export type GroupKey = 'flow' | 'dateLimit' | 'finished';

/** Never changed: every choice gives another filter, so a table serves as the first one as it stands. */
export type Filter = readonly StatisticsFilterGroup[];

/** `names` is by the steps' codes. */
export const stepGroup = (names: Record<string, string>): StatisticsFilterGroup => ({
  title: '流程环节',
  key: 'flow',
  multi: true,
  list: Object.entries(names).map(([value, name]) => ({ value, name })),
});

export const periodGroup: StatisticsFilterGroup = {
  title: '时间范围',
  key: 'dateLimit',
  list: dateLimitNames.map((name, value) => ({ value, name, selected: value === StatisticsDateLimit.WEEK })),
};

export const completionGroup: StatisticsFilterGroup = {
  title: '完成情况',
  key: 'finished',
  list: [
    { value: true, name: '已完成' },
    { value: false, name: '未完成' },
  ],
};

/** In each group that is named, exactly the options with these values are selected: none for `undefined`. */
export const select = (filter: Filter, choices: Partial<Record<GroupKey, OptionValue | readonly OptionValue[]>>): Filter =>
  filter.map(group => {
    if (!(group.key in choices)) return group;
    const values = [choices[group.key]].flat();
    return { ...group, list: group.list.map(option => ({ ...option, selected: values.includes(option.value) })) };
  });

const selectedOf = (group?: StatisticsFilterGroup) => group?.list.filter(({ selected }) => selected) ?? [];

/** In the order of the table. */
const valuesOf = (filter: Filter, key: GroupKey) => selectedOf(filter.find(group => group.key === key)).map(({ value }) => value);

export const valueOf = (filter: Filter, key: GroupKey): OptionValue | undefined => valuesOf(filter, key)[0];

/** The selected steps as the services take them. */
export const stepsOf = (filter: Filter) => valuesOf(filter, 'flow').join(',');

export function pressOption(
  filter: Filter,
  { key, multi, noneSelectd }: StatisticsFilterGroup,
  { value, selected }: StatisticsFilterOption,
) {
  const others = multi ? valuesOf(filter, key).filter(other => other !== value) : [];
  return select(filter, { [key]: selected && (multi || noneSelectd) ? others : [...others, value] });
}

export function conditionText(group: StatisticsFilterGroup) {
  const names = selectedOf(group).map(({ name }) => name);
  return `${group.title}：${names.join(',')}`;
}
