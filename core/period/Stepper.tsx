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
  style?: StyleProp<ViewStyle>;
}

/** A day, month or year between a back and a forward arrow; a press on it opens the date picker. */
export function Stepper({ field, children, style, ...stepping }: StepperProps) {
  const { unit, value, onValueChange, latest } = stepping;
  return (
    <View style={[styles.row, style]}>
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
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  box: { flexGrow: 1, flexBasis: 112 },
  date: { marginEnd: 0, textAlign: 'center' },
});
