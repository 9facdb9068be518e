import dayjs from 'dayjs';
import 'dayjs/locale/zh-cn';
import type { ComponentProps } from 'react';
import DateTimePicker, { type DateType } from 'react-native-ui-datepicker';

import { useFunc } from '~/core/tools/reactHooks';

import { DefaultLightColors } from '../colors';
import type { DateRange } from './dateRange';

const { brand, foreground } = DefaultLightColors;

const plain = { color: foreground, fontSize: 15 };
const heading = { color: foreground, fontSize: 16, fontWeight: '500' } as const;
const filled = { backgroundColor: brand, borderRadius: 8 };
const onFilled = { color: 'white' };
const arrow = { tintColor: foreground };

const styles: ComponentProps<typeof DateTimePicker>['styles'] = {
  header: { marginBottom: 8 },
  month_selector_label: heading,
  year_selector_label: heading,
  button_prev: { padding: 8 },
  button_next: { padding: 8 },
  button_prev_image: arrow,
  button_next_image: arrow,
  weekday_label: { color: DefaultLightColors['muted-foreground'], fontSize: 13 },
  day_label: plain,
  month_label: plain,
  year_label: plain,
  today_label: { color: brand, fontWeight: '600' },
  disabled_label: { opacity: 0.25 },
  range_fill: { backgroundColor: 'rgba(2, 123, 222, 0.1)' },
  selected: filled,
  selected_label: onFilled,
  range_middle: { backgroundColor: 'transparent' },
  range_middle_label: { color: brand },
  range_start_label: onFilled,
  range_end_label: onFilled,
  selected_month: filled,
  selected_month_label: onFilled,
  selected_year: filled,
  selected_year_label: onFilled,
};

interface RangeCalendarProps extends DateRange {
  minDate?: Date;
  maxDate?: Date;
  /** Either end may be missing. */
  onChange: (range: DateRange) => void;
}

const toDate = (date: DateType) => (date ? dayjs(date).toDate() : null);

/** Where the engine writes the first hour of a day as "24", the calendar takes such a time for the day after. */
const atNoon = (date?: Date | null) => date && dayjs(date).hour(12).toDate();

export default function RangeCalendar({ startDate, endDate, onChange, ...bounds }: RangeCalendarProps) {
  // The calendar goes on calling the first handler that it was given.
  const report = useFunc((range: Record<keyof DateRange, DateType>) =>
    onChange({ startDate: toDate(range.startDate), endDate: toDate(range.endDate) }),
  );
  // It makes its locale that of all dates in the app, so this has to be the app's own.
  return (
    <DateTimePicker
      {...bounds}
      startDate={atNoon(startDate)}
      endDate={atNoon(endDate)}
      mode="range"
      locale="zh-cn"
      firstDayOfWeek={1}
      containerHeight={220}
      styles={styles}
      onChange={report}
    />
  );
}
