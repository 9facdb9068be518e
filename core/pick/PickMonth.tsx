/*
 * Shows a calendar of months or years, set up from the handed options, and completes the picker as
 * soon as a date is chosen, with no confirming step. The answer carries the calendar's `Dayjs` as
 * it came.
 */
import type { Dayjs } from 'dayjs';
import { Stack } from 'expo-router';
import { View } from 'react-native';

import { Calendar, type CalendarProps, type DateInput } from '~/core/date/Calendar';
import { useHandedParams } from '~/core/navigation/params';

import { useComplete } from './pickerAnswer';

export interface PickMonthOptions extends Partial<Pick<CalendarProps, 'dateType' | 'min' | 'max'>> {
  value?: DateInput;
  title?: string;
}

export interface PickedMonth {
  type: 'Picked';
  value: Dayjs;
}

/** Answers with a month, or with a year. */
export function PickMonth() {
  // With no handed params the screen picks a month and passes the calendar no bounds and no
  // selected date.
  const { dateType = 'month', value, min, max, title } = useHandedParams<PickMonthOptions>() ?? {};
  const complete = useComplete<PickedMonth>();
  return (
    <View style={{ flex: 1, backgroundColor: 'white' }}>
      <Stack.Screen options={{ title: title ?? (dateType === 'year' ? '选择年份' : '选择月份') }} />
      <Calendar
        dateType={dateType}
        selectedDate={value}
        min={min}
        max={max}
        onSelectedDateChagne={date => complete({ type: 'Picked', value: date })}
      />
    </View>
  );
}
