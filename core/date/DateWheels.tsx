/*
 * Keeps the date that a set of wheels stands at and draws the wheels. The state holds what was
 * asked for, unbounded; each render derives from it the nearest real date and the range of each
 * wheel. A turned wheel reports its part through `onChange`, which changes that part alone, and
 * the new ranges flow back down.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { LinearGradient } from 'expo-linear-gradient';
import { useCallback, useState } from 'react';
import { View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { dateKindOf, findDate, wantedFrom, type ShownPart } from './dateParts';
import { DateWheel, MARGIN_ROWS, ROW_HEIGHT } from './DateWheel';
import type { PickDateRequest } from './PickDateTimeProvider';

const valid = (date?: Dayjs | null) => (date?.isValid() ? date : undefined);

/** The date that the wheels stand at, and their properties. They start at the request's value, moved into its bounds. */
export function useDateWheels({ type, withSeconds, value, min, max }: PickDateRequest) {
  const { shown } = dateKindOf(type, withSeconds);
  // Later changes of `value` are not taken up, while `min` and `max` count at each render.
  const [wanted, setWanted] = useState(() => wantedFrom(valid(value) ?? dayjs(), shown));
  // Stays the same function for good, and `choices` are spread into plain numbers, so a memoized
  // wheel renders again only when its own numbers change.
  const onChange = useCallback((part: ShownPart, to: number) => setWanted(known => ({ ...known, [part]: to })), []);
  const { date, choices } = findDate(wanted, { min: valid(min), max: valid(max) });
  // With a `value` of 2024-01-31 10:20 and wheels for a date, `date` is at 00:00; as year, month
  // and day agree, the caller gets 10:20 back.
  const isUnturned = value && shown.every(part => date.get(part) === value.get(part));
  return [isUnturned ? value : date, { shown, choices, onChange }] as const;
}

/** A wheel for each part of a date. */
export function DateWheels({ shown, choices, onChange }: ReturnType<typeof useDateWheels>[1]) {
  const styles = useThemedStyles(wheelsStyles, []);
  return (
    <View style={styles.wheels}>
      <View style={styles.middle} />
      {shown.map(part => (
        <DateWheel key={part} part={part} {...choices[part]} onChange={onChange} />
      ))}
      <LinearGradient pointerEvents="none" colors={['white', 'rgba(255,255,255,0.4)']} style={[styles.shade, { top: 0 }]} />
      <LinearGradient pointerEvents="none" colors={['rgba(255,255,255,0.4)', 'white']} style={[styles.shade, { bottom: 0 }]} />
    </View>
  );
}

/**
 * The band lies 88 from the top and the shades are 88 high, which leaves the middle row clear.
 * Vertical padding here would shift the rows off the band.
 */
const wheelsStyles = styleFactory(theme => ({
  wheels: {
    flexDirection: 'row',
    alignSelf: 'center',
    width: '100%',
    maxWidth: 480,
    marginVertical: theme.v_spacing_sm,
    paddingHorizontal: theme.h_spacing_md,
  },
  middle: {
    position: 'absolute',
    top: MARGIN_ROWS * ROW_HEIGHT,
    left: theme.h_spacing_md,
    right: theme.h_spacing_md,
    height: ROW_HEIGHT,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_grey,
  },
  shade: { position: 'absolute', left: 0, right: 0, height: MARGIN_ROWS * ROW_HEIGHT },
}));
