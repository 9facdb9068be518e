import type { ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';

import { MomentPicker, type MomentPickerProps } from '~/core/form/MomentPicker';
import { StyleSheet } from '~/core/kit/StyleSheet';

import { StepArrow, type Stepping } from './StepArrow';

export interface StepperProps extends Stepping {
  /** Laid over the settings of the date's box: `{ limit: [] }` lets it pick beyond the latest date. */
  field?: MomentPickerProps;
  /** Stands between the arrows in place of that box. */
  children?: ReactNode;
  /** Adds a double arrow on each side, which moves by a year. */
  yearArrows?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A day, month or year between a back and a forward arrow; a press on it opens the date picker. */
export function Stepper({ field, children, yearArrows, style, ...stepping }: StepperProps) {
  const { unit, value, onValueChange, latest } = stepping;
  return (
    <View style={[styles.row, style]}>
      {yearArrows && <StepArrow direction="back" byYear {...stepping} />}
      <StepArrow direction="back" {...stepping} />
      {children ?? (
        <MomentPicker
          type={unit === 'day' ? 'date' : unit}
          value={value}
          onValueChange={onValueChange}
          limit={[null, latest]}
          icon={false}
          textStyle={styles.date}
          {...field}
          style={[styles.box, field?.style]}
        />
      )}
      <StepArrow direction="forward" {...stepping} />
      {yearArrows && <StepArrow direction="forward" byYear {...stepping} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  box: { flexGrow: 1, flexBasis: 112 },
  date: { marginEnd: 0, textAlign: 'center' },
});
