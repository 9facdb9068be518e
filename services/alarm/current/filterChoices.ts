import { normalizeFilter, type FilterOrg, type NormalizedFilter } from '~/new-app/features/alarm/alarmFilterState';
import { slightestFirst } from '~/new-app/features/alarm/levels';

const statusName = (processed: boolean) => (processed ? '已确认' : '未确认');

/** A level that can't be chosen reads as the gravest. */
const levelName = (level: number) => `${slightestFirst.find(({ eventLevel }) => eventLevel === level)?.name ?? '严重'}报警`;

/** The filter in one line; empty where it lets all pass. */
export const summaryOf = ({ processed, eventLevel, org }: NormalizedFilter) =>
  [
    processed !== undefined && statusName(processed),
    eventLevel?.map(levelName).join('+'),
    org && `用电单位：${org.map(({ name }) => name).join('+')}`,
  ]
    .filter(Boolean)
    .join('， ');

export interface Choice {
  key: string;
  label: string;
  isChosen: boolean;
  /** The filter after a tap on it. */
  next: NormalizedFilter;
}

/** What the panel offers, as it stands under a filter. */
export function filterChoices(filter: NormalizedFilter, orgs: readonly FilterOrg[], severalOrgs: boolean) {
  const { eventLevel: levels = [], org: chosenOrgs = [] } = filter;
  const choice = (key: unknown, label: string, isChosen: boolean, on: NormalizedFilter, off: NormalizedFilter): Choice => ({
    key: String(key),
    label,
    isChosen,
    next: normalizeFilter({ ...filter, ...(isChosen ? off : on) }),
  });
  const ofStatus = (processed: boolean) =>
    choice(processed, statusName(processed), filter.processed === processed, { processed }, { processed: undefined });
  const ofLevel = (level: number) => {
    const others = levels.filter(other => other !== level);
    return choice(level, levelName(level), others.length < levels.length, { eventLevel: [...others, level] }, { eventLevel: others });
  };
  const ofOrg = (org: FilterOrg) => {
    const others = chosenOrgs.filter(({ id }) => id !== org.id);
    return choice(org.id, org.name, others.length < chosenOrgs.length, { org: severalOrgs ? [...others, org] : [org] }, { org: others });
  };
  return [
    { key: 'processed', title: '是否确认', data: [false, true].map(ofStatus) },
    { key: 'level', title: '报警等级', data: slightestFirst.map(({ eventLevel }) => ofLevel(eventLevel)) },
    { key: 'org', title: '用电单位', data: orgs.map(ofOrg) },
  ];
}
