/*
 * Wraps a control so that pressing it opens a sheet with a calendar, and hands back a range once
 * it has been confirmed. The outer component holds the accepted range and whether the sheet is
 * open; the sheet's view holds a draft of its own. Taps in the calendar change just the draft, and
 * confirming checks it against the constraints, the limits and the caller's rule. A failing draft
 * stays in the sheet with its message, a passing one goes up through `onConfirm`, is stored and
 * closes the sheet.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { late } from '~/core/state/late';
import { useValueProp } from '~/core/state/useValueProp';

import { BottomSheetFooter } from '../BottomSheet';
import { Boundary } from '../Boundary';
import { Button } from '../Button';
import { Fallback, FallbackActivityIndicator } from '../Fallback';
import type { PressableProps } from '../Pressable';
import { Text } from '../Text';
import { TitledSheet } from '../TitledSheet';
import {
  endOfDay,
  getPickerBounds,
  normalizeValue,
  startOfDay,
  validateDateRange,
  type DateRange,
  type DateRangeConstraint,
  type DateRangeLimits,
  type DateRangeRule,
} from './dateRange';

// The calendar brings many languages along, so it loads with the first sheet that opens.
const RangeCalendar = late(
  () => import('./RangeCalendar'),
  <Fallback>
    <FallbackActivityIndicator />
  </Fallback>,
);

interface Rules {
  /** Tried in their order, before the limits. */
  validationConstraints?: readonly DateRangeConstraint[];
  /**
   * Asked last, when constraints and limits have nothing to object to.
   */
  validate?: DateRangeRule;
  /**
   * Called when a confirmation fails, in addition to the message that the sheet shows itself.
   */
  onValidationError?: (message: string, range: DateRange) => void;
}

interface SheetProps extends Rules {
  range: DateRange;
  limits: DateRangeLimits;
  onConfirm: (range: DateRange) => void;
}

/** Goes with the sheet, so a range that was not confirmed is dropped. */
function DateRangePickerBottomSheetView({ range, limits, validationConstraints, validate, onValidationError, onConfirm }: SheetProps) {
  // Draft and message share one state, so that a new tap, which sets a draft without a message,
  // also clears the complaint about the old one.
  const [{ edited, message }, setDraft] = useState<{ edited: DateRange; message?: string }>({ edited: range });
  // Worked out from the draft and not from the accepted range: with a longest span, the days on
  // offer move with each tap.
  const { lower, upper } = getPickerBounds(edited, limits);
  const confirm = () => {
    const failure = validateDateRange(edited, limits, validationConstraints, validate);
    if (!failure) return onConfirm(edited);
    // Keeps the draft as it was, so the user can correct it instead of starting over.
    setDraft({ edited, message: failure });
    onValidationError?.(failure, edited);
  };
  return (
    <>
      <View className="min-h-80 px-4">
        <Boundary>
          <RangeCalendar
            {...edited}
            minDate={lower && startOfDay(lower)}
            maxDate={upper && endOfDay(upper)}
            onChange={({ startDate, endDate }) => setDraft({ edited: { startDate: startDate ?? endDate, endDate: endDate ?? startDate } })}
          />
        </Boundary>
        {message && (
          <Text role="alert" className="text-center text-sm text-destructive">
            {message}
          </Text>
        )}
      </View>
      <BottomSheetFooter>
        <Button className="flex-1 rounded-full" onPress={confirm}>
          确认
        </Button>
      </BottomSheetFooter>
    </>
  );
}

export interface DateRangeSelectProps extends PressableProps, DateRangeLimits, Rules {
  title?: string;
  value?: DateRange | null;
  defaultValue?: DateRange | null;
  onValueChange?: (range: DateRange) => void;
}

/** Makes any control the trigger of a sheet that picks a range of days. */
export function DateRangeSelect(props: DateRangeSelectProps) {
  // Limits and rules are taken out here and below, so that what remains are the props of the
  // trigger alone.
  const { title = '选择日期范围', value, defaultValue, onValueChange, min, max, minimumDate, maximumDate, ...rest } = props;
  const { validationConstraints, validate, onValidationError, ...trigger } = rest;
  const [isOpen, setIsOpen] = useState(false);
  // `null` becomes an empty range while `undefined` is passed on, which keeps "given, but empty"
  // apart from "not given".
  const [held, setHeld] = useValueProp(value === null ? {} : value, defaultValue ?? {}, onValueChange);
  // Gives the same two keys whatever came in, so an absent range and an empty one yield the same
  // `key` below and do not restart the sheet.
  const range = normalizeValue(held);
  return (
    <TitledSheet open={isOpen} onOpenChange={setIsOpen} title={title} trigger={trigger}>
      <DateRangePickerBottomSheetView
        // Another range from outside replaces what is being edited.
        key={JSON.stringify(range)}
        {...{ range, validationConstraints, validate, onValidationError }}
        limits={{ min, max, minimumDate: minimumDate && startOfDay(minimumDate), maximumDate: maximumDate && endOfDay(maximumDate) }}
        onConfirm={edited => {
          setHeld(normalizeValue(edited));
          setIsOpen(false);
        }}
      />
    </TitledSheet>
  );
}
