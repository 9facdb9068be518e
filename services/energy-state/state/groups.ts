import dayjs from 'dayjs';

import type { DailyLoad, LoadCurveGroup, LoadPoint, LoadStatisticsGroup } from './records';

const DAY = 86_400_000;

/** Among rising times, the place of the first that is not earlier than `start`. */
function placeOf(times: readonly number[], start: dayjs.Dayjs) {
  const place = times.findIndex(time => time >= start.valueOf());
  return place < 0 ? times.length : place;
}

export function dayGroups(points: readonly LoadPoint[], now = dayjs()): LoadCurveGroup[] {
  const times = points.map(([time]) => time);
  const midnight = now.startOf('day');
  const today = placeOf(times, midnight);
  return [
    { range: [placeOf(times, midnight.subtract(1, 'day')), today], name: '昨日', todayOffset: DAY },
    { range: [today, times.length], name: '今日', todayOffset: 0 },
  ];
}

/** From the month of the oldest record to the present one, which is always there. */
export function monthGroups(records: readonly DailyLoad[], now = dayjs()): LoadStatisticsGroup[] {
  const times = records.map(({ date }) => date);
  const groups: LoadStatisticsGroup[] = [];
  let [month, end] = [now.startOf('month'), times.length];
  do {
    const first = placeOf(times, month);
    groups.unshift({ range: [first, end], name: month.format(month.year() === now.year() ? 'M月' : 'YYYY年M月') });
    [month, end] = [month.subtract(1, 'month'), first];
  } while (end > 0);
  return groups;
}
