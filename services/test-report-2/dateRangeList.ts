import type { Dayjs } from 'dayjs';

import type { TestDays } from './endpoints';

const monthOf = (day: Dayjs) => [day.startOf('month'), day.endOf('month')];

export const dateRangeList: { key: string; title: string; around: (today: Dayjs) => Dayjs[] }[] = [
  { key: 'this-month', title: '本月', around: monthOf },
  { key: 'last-month', title: '上月', around: today => monthOf(today.subtract(1, 'month')) },
  { key: 'last-7-day', title: '近7日', around: today => [today.subtract(6, 'day'), today] },
  { key: 'yesterday', title: '昨日', around: today => [today.subtract(1, 'day')] },
  { key: 'today', title: '今日', around: today => [today] },
];

/** Without a range, all days. */
export function daysOf(range: string | undefined, today: Dayjs): TestDays {
  const days = dateRangeList.find(({ key }) => key === range)?.around(today) ?? [];
  const [syrq = '', syrqend = syrq] = days.map(day => day.format('YYYY-MM-DD'));
  return { syrq, syrqend };
}
