import dayjs, { type Dayjs } from 'dayjs';
import type { StyleProp, ViewStyle } from 'react-native';

import { Messager } from '~/core/kit/Messager';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import calendar from '~/services/img/ic_schedule.png';

import { Stepper } from './Stepper';

export interface MonthRowProps {
  value: Dayjs;
  onValueChange: (month: Dayjs) => void;
  /** A month after the present one is refused, with a warning. */
  noFuture?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The month that a list is about, as a row above it. */
export function MonthRow({ value, onValueChange, noFuture, style }: MonthRowProps) {
  const styles = useThemedStyles(rowStyles, []);
  const change = (month: Dayjs) => {
    if (noFuture && month.isAfter(dayjs(), 'month')) Messager.warn('不能选择未来的时间');
    else onValueChange(month);
  };
  return (
    <Stepper
      unit="month"
      value={value}
      onValueChange={change}
      field={{ leftImage: calendar, leftImageStyle: styles.picture, textStyle: styles.month }}
      style={[styles.row, style]}
    />
  );
}

const PICTURE = 22;

const rowStyles = styleFactory(theme => ({
  row: { paddingHorizontal: theme.h_spacing_sm, paddingVertical: theme.v_spacing_xs, backgroundColor: theme.fill_base },
  picture: { width: PICTURE, height: PICTURE },
  month: { marginEnd: PICTURE, textAlign: 'center' },
}));
