/*
 * Holds the names, colours and icons of the alarm levels, and derives from one table a lookup by
 * number, the two orders for filters and the badge of an alarm.
 */
import { keyBy } from 'es-toolkit';
import type { ImageSourcePropType } from 'react-native';

interface Badge {
  color: string;
  backgroundColor: string;
}

export interface AlarmEventLevelConfig {
  eventLevel: number;
  name: string;
  /** On the legacy screens. */
  color: string;
  iconSource: ImageSourcePropType;
  /** On the new screens; without one the level is grey there, under the server's name for it. */
  badge?: Badge;
}

const red = { color: '#F44336', backgroundColor: '#FFEBEE' };
const orange = { color: '#FF9800', backgroundColor: '#FFF3E0' };
const grey = { color: '#666666', backgroundColor: '#E0E0E0' };

/**
 * Keep the gravest first: `gravestFirst` takes its order from here, and `slightestFirst` is its
 * reverse.
 */
const AlarmEventLevelConfigList: readonly AlarmEventLevelConfig[] = [
  { eventLevel: 3, name: '严重', color: '#ff2222', iconSource: require('~/services/alarm/img/alarm_lvl3.png'), badge: red },
  { eventLevel: 2, name: '普通', color: '#f57711', iconSource: require('~/services/alarm/img/alarm_lvl2.png'), badge: orange },
  { eventLevel: 1, name: '轻微', color: '#e7af00', iconSource: require('~/services/alarm/img/alarm_lvl1.png'), badge: orange },
  { eventLevel: 0, name: '一般', color: '#10bff5', iconSource: require('~/services/alarm/img/alarm_lvl0.png') },
];

/**
 * Partial, because the server may send a level that is not in the table; who looks one up has to
 * expect undefined.
 */
export const AlarmEventLevelConfigs: Partial<Record<number, AlarmEventLevelConfig>> = keyBy(
  AlarmEventLevelConfigList,
  ({ eventLevel }) => eventLevel,
);

/** Those that people can narrow a list to, the gravest first. */
export const gravestFirst = AlarmEventLevelConfigList.filter(({ eventLevel }) => eventLevel > 0);
/**
 * Copied first, since `reverse` would turn `gravestFirst` itself round.
 */
export const slightestFirst = [...gravestFirst].reverse();

/**
 * Level 2 gives an orange badge named 普通. Level 0, which has no badge, and an unknown level 7 both
 * come out grey under `eventLevelName`.
 */
export function badgeOf({ eventLevel, eventLevelName }: { eventLevel: number; eventLevelName: string }) {
  const { badge, name } = AlarmEventLevelConfigs[eventLevel] ?? {};
  return badge ? { ...badge, name } : { ...grey, name: eventLevelName };
}
