import dayjs from 'dayjs';
import { range } from 'es-toolkit';

import type { LoadPoints, Mode } from './endpoints';

/** A quarter of an hour, a day or a month. */
export interface LoadItem {
  key: string;
  index: number;
  /** On the chart's axis: "08:15", "5日" or "3月". */
  label: string;
  date?: string;
  /** The load of a quarter of an hour, the highest of a day or month. */
  max?: number;
  min?: number;
  avg?: number;
}

type Points = readonly (number | undefined)[];

/** From the first number in any of the lists to the last; what lies between stays, as gaps. */
function validIndexes(...lists: Points[]) {
  const known = lists.flatMap(points => points.flatMap((point, index) => (point === undefined ? [] : index)));
  return known.length ? range(Math.min(...known), Math.max(...known) + 1) : [];
}

const twoDigits = (count: number) => String(count).padStart(2, '0');

const timeAt = (index: number) => `${twoDigits(Math.floor(index / 4))}:${twoDigits((index % 4) * 15)}`;

const rangesOf = ({ maxLoadPoints: max, minLoadPoints: min, avgLoadPoints: avg }: Record<`${'max' | 'min' | 'avg'}LoadPoints`, Points>) =>
  validIndexes(max, min, avg).map(index => ({ index, max: max[index], min: min[index], avg: avg[index] }));

const parsers: Record<Mode, (reply: LoadPoints) => LoadItem[] | undefined> = {
  day: ({ dayPointsList: [day] }) =>
    day &&
    validIndexes(day.points).map(index => ({ key: `D${day.statDay}_${index}`, index, label: timeAt(index), max: day.points[index] })),
  month: ({ monthPointsList: [month] }) =>
    month &&
    rangesOf(month).map(item => {
      const day = dayjs(month.startDate).add(item.index, 'day');
      return { ...item, key: `M${month.startDate}_${item.index}`, label: day.format('D日'), date: day.format('YYYY-MM-DD') };
    }),
  year: ({ yearPointsList: [year] }) =>
    year &&
    rangesOf(year).map(item => {
      const date = dayjs(new Date(Number.parseInt(year.statYear, 10), item.index)).format('YYYY-MM');
      return { ...item, key: `Y${year.statYear}_${item.index}`, label: `${item.index + 1}月`, date };
    }),
};

export const loadItemsOf = (mode: Mode, reply?: LoadPoints) => (reply && parsers[mode](reply)) ?? [];

/** Two days side by side, each load on the row of its own time. */
function dayRows(current: LoadItem[], previous: LoadItem[]) {
  const last = Math.max(current.at(-1)?.index ?? -1, previous.at(-1)?.index ?? -1);
  const loadAt = (items: LoadItem[], at: number) => items.find(({ index }) => index === at)?.max;
  return range(Math.min(current[0]?.index ?? 0, previous[0]?.index ?? 0), last + 1).map(at => ({
    key: timeAt(at),
    current: loadAt(current, at),
    previous: loadAt(previous, at),
  }));
}

/** Days and months stand newest first. */
export const tableRowsOf = (mode: Mode, current: LoadItem[], previous: LoadItem[]): { key: string }[] =>
  mode === 'day' ? dayRows(current, previous) : [...previous, ...current].reverse();
