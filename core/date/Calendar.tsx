/*
 * Lets somebody pick a month or a year from twelve cells. A reducer holds the target date and the
 * stack of hoisted panels; title, cells and arrows are worked out from these at each render. A tap
 * on a cell sends its date to the reducer, which also takes the top panel off the stack, and on
 * the base panel the caller gets the date too. The selection itself stays with the caller: a pick
 * is marked once it comes back as `selectedDate`.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { useMemo, useReducer } from 'react';
import { Text, View } from 'react-native';

import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView, type TouchableViewProps } from '~/core/kit/TouchableView';

import { calendarReducer, cellsOf, panelOf, type DateType } from './calendarPanels';

export type DateInput = Dayjs | Date | string | null;

/** Any form of a date as one of the date library; what is no date counts as none. */
export const useDateValue = (value?: DateInput) =>
  useMemo(() => {
    // `dayjs(undefined)` is the present moment, so a missing value must be held back here or it
    // would count as today.
    const date = value ? dayjs(value) : undefined;
    return date?.isValid() ? date : undefined;
  }, [value]);

export interface CalendarProps {
  /** The base panel: a tap on one of its cells picks. */
  dateType: DateType;
  selectedDate?: DateInput;
  /** Where the panel opens without a selected date; today unless given. */
  initialDate?: DateInput;
  /**
   * Compared in the unit of the cells: with 2024-03-15 the cell of March 2024 can still be picked.
   */
  min?: DateInput;
  max?: DateInput;
  /**
   * Gets the target date moved to the tapped month or year, not the first day of it: from
   * 2024-05-31 a tap on 02 gives 2024-02-29.
   */
  onSelectedDateChagne?: (date: Dayjs) => void;
}

/** Picks a month or a year: the title leads to longer spans of time, and a cell of these back down. */
export function Calendar({ dateType, selectedDate, initialDate, min, max, onSelectedDateChagne }: CalendarProps) {
  const styles = useThemedStyles(calendarStyles, []);
  const selected = useDateValue(selectedDate);
  const initial = useDateValue(initialDate);
  const limits = { min: useDateValue(min), max: useDateValue(max) };
  // The starting state is read on the first render only. A selected date that changes later moves
  // the mark, not the panel.
  const [{ targetDate, dateTypeStack }, dispatch] = useReducer(calendarReducer, {
    targetDate: selected ?? initial ?? dayjs(),
    dateTypeStack: [],
  });
  const shown = dateTypeStack.at(-1) ?? dateType;
  const isBase = dateTypeStack.length === 0;
  const { title, above, years } = panelOf(shown);
  // The panel sets the stride: one year on months, ten on years, a hundred on decades. The limits
  // do not hold the arrows back.
  const step = (backward: boolean) => () => dispatch({ type: 'date-forward', panel: shown, backward });

  return (
    <View>
      <View style={styles.header}>
        <DateForward backward aria-label={`${years}年前`} onPress={step(true)} />
        <TouchableView
          role={above && 'button'}
          onPress={above && (() => dispatch({ type: 'type-hoisting', to: above }))}
          style={styles.title}
        >
          <Text style={styles.titleText}>{title(targetDate)}</Text>
        </TouchableView>
        <DateForward aria-label={`${years}年后`} onPress={step(false)} />
      </View>
      <View style={styles.cells}>
        {cellsOf(shown, targetDate, limits).map(({ date, label, overflow, disabled }) => {
          // Compared by the base unit, so 2024-05-01 marks the cell that holds 2024-05-31.
          const isSelected = isBase && selected !== undefined && date.isSame(selected, dateType);
          return (
            <TouchableView
              key={label}
              role="button"
              aria-selected={isSelected}
              disabled={disabled}
              onPress={() => {
                // On the base panel the stack is empty already, so this only moves the target:
                // 2030, tapped on 2020-2029, turns to 2030-2039.
                dispatch({ type: 'select-date', date });
                // `isBase` belongs to the render that drew the cell, so the tap that leads back
                // down to the base panel does not pick as well.
                if (isBase) onSelectedDateChagne?.(date);
              }}
              style={[styles.cell, disabled && styles.disabledCell]}
            >
              <View style={[styles.label, isSelected && styles.selectedLabel]}>
                <Text style={[styles.text, overflow && styles.overflow, disabled && styles.disabled, isSelected && styles.selected]}>
                  {label}
                </Text>
              </View>
            </TouchableView>
          );
        })}
      </View>
    </View>
  );
}

export function DateForward({ backward = false, ...props }: TouchableViewProps & { backward?: boolean }) {
  const theme = useTheme();
  return (
    <TouchableView role="button" borderless hitSlop={{ left: 12, right: 12, top: 8, bottom: 8 }} {...props}>
      <LegacyIonicons name={backward ? 'ios-arrow-back' : 'ios-arrow-forward'} size={24} color={theme.color_icon_base} />
    </TouchableView>
  );
}

/**
 * Three cells take 99.999% of the width, so they fit in a row and twelve make four rows.
 */
const calendarStyles = styleFactory(theme => ({
  header: {
    height: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: theme.h_spacing_lg + theme.h_spacing_sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: theme.border_color_base,
  },
  title: { minHeight: 44, justifyContent: 'center', paddingHorizontal: theme.h_spacing_lg },
  titleText: { fontSize: theme.font_size_heading, fontWeight: '500', color: theme.color_text_base },
  cells: { flexDirection: 'row', flexWrap: 'wrap' },
  cell: { width: '33.333%', alignItems: 'center', paddingVertical: 8 },
  disabledCell: { backgroundColor: theme.fill_disabled },
  label: { height: 28, minWidth: 72, alignItems: 'center', justifyContent: 'center', borderRadius: theme.radius_sm },
  selectedLabel: { backgroundColor: theme.brand_primary },
  text: { fontSize: theme.font_size_base, color: theme.color_text_base },
  overflow: { color: theme.color_text_secondary },
  disabled: { color: theme.color_text_disabled },
  selected: { color: 'white' },
}));
