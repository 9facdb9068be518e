import type { Dayjs } from 'dayjs';
import { View } from 'react-native';

import { Icon, type BrandColor } from '~/core/kit/Icon';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useTheme } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

const labels = {
  day: { back: '前一天', forward: '后一天' },
  month: { back: '上个月', forward: '下个月' },
  year: { back: '上一年', forward: '下一年' },
};

export interface Stepping {
  unit: keyof typeof labels;
  value: Dayjs;
  onValueChange: (value: Dayjs) => void;
  /** No step leads beyond the day, month or year of this date. */
  latest?: Dayjs;
  /** From a date beyond the latest, a step back is off too unless it reaches that. */
  limitsBack?: boolean;
  /** Of the arrows; the brand's unless given. */
  color?: BrandColor;
  disabledColor?: BrandColor;
}

interface StepArrowProps extends Stepping {
  direction: 'back' | 'forward';
  /** A double arrow, which moves by a whole year. */
  byYear?: boolean;
}

/** Moves a date by one unit. */
export function StepArrow({
  direction,
  byYear,
  unit,
  value,
  onValueChange,
  latest,
  limitsBack,
  color = 'primary',
  disabledColor,
}: StepArrowProps) {
  const theme = useTheme();
  const step = byYear ? 'year' : unit;
  const next = value.add(direction === 'back' ? -1 : 1, step);
  const disabled = (direction === 'forward' || !!limitsBack) && !!latest && next.isAfter(latest, unit);
  const arrow = <Icon.Arrow direction={direction} color={disabled ? (disabledColor ?? theme.color_text_disabled) : color} />;
  return (
    <TouchableView
      role="button"
      aria-label={labels[step][direction]}
      disabled={disabled}
      borderless
      onPress={() => onValueChange(next)}
      style={styles.arrow}
    >
      {arrow}
      {byYear && <View style={styles.second}>{arrow}</View>}
    </TouchableView>
  );
}

const styles = StyleSheet.create({
  arrow: { width: 44, height: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  second: { marginStart: -15 },
});
