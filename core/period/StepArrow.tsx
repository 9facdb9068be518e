import type { Dayjs } from 'dayjs';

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
  /** Of the arrows; the brand's unless given. */
  color?: BrandColor;
  disabledColor?: BrandColor;
}

/** Moves a date by one unit. */
export function StepArrow({
  direction,
  unit,
  value,
  onValueChange,
  latest,
  color = 'primary',
  disabledColor,
}: Stepping & { direction: 'back' | 'forward' }) {
  const theme = useTheme();
  const next = value.add(direction === 'back' ? -1 : 1, unit);
  const disabled = direction === 'forward' && !!latest && next.isAfter(latest, unit);
  return (
    <TouchableView
      role="button"
      aria-label={labels[unit][direction]}
      disabled={disabled}
      borderless
      onPress={() => onValueChange(next)}
      style={styles.arrow}
    >
      <Icon.Arrow direction={direction} color={disabled ? (disabledColor ?? theme.color_text_disabled) : color} />
    </TouchableView>
  );
}

const styles = StyleSheet.create({
  arrow: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
