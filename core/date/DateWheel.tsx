import { clamp } from 'es-toolkit';
import { memo, useDeferredValue, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { Platform, ScrollView, Text, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import type { ShownPart } from './dateParts';

export const ROW_HEIGHT = 44;
/** Rows above and below the chosen one. */
export const MARGIN_ROWS = 2;
const NEAR_ROWS = 4;

const looks: Record<ShownPart, { unit: string; text?: (value: number) => string }> = {
  year: { unit: '年' },
  month: { unit: '月', text: value => String(value + 1) },
  date: { unit: '日' },
  hour: { unit: '时', text: value => String(value).padStart(2, '0') },
  minute: { unit: '分', text: value => String(value).padStart(2, '0') },
  second: { unit: '秒', text: value => String(value).padStart(2, '0') },
};

interface DateWheelProps {
  part: ShownPart;
  first: number;
  last: number;
  value: number;
  onChange: (part: ShownPart, value: number) => void;
}

/** One part of a date: the row that stands in the middle is chosen, also while the wheel still turns. */
export const DateWheel = memo(function DateWheel({ part, first, last, value, onChange }: DateWheelProps) {
  const styles = useThemedStyles(wheelStyles, []);
  const wheel = useRef<ScrollView>(null);
  const position = useRef(0);
  const { unit, text = String } = looks[part];
  // On the phone another offset would turn the wheel against the thumb.
  const [start] = useState({ x: 0, y: (value - first) * ROW_HEIGHT });

  // Bounds that move, and a value that they push, turn the wheel; its own turning is there already.
  useLayoutEffect(() => {
    const wanted = value - first;
    if (position.current !== wanted) wheel.current?.scrollTo({ y: wanted * ROW_HEIGHT, animated: false });
    position.current = wanted;
  }, [first, value]);

  const turn = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const reached = clamp(Math.round(nativeEvent.contentOffset.y / ROW_HEIGHT), 0, last - first);
    if (reached === position.current) return;
    position.current = reached;
    onChange(part, first + reached);
  };

  // The sheet opens with the rows in sight; the others, hundreds in all, follow when there is time.
  const isComplete = useDeferredValue(true, false);
  const from = isComplete ? first : Math.max(first, value - NEAR_ROWS);
  const to = isComplete ? last : Math.min(last, value + NEAR_ROWS);
  const rows = useMemo(
    () =>
      Array.from({ length: to - from + 1 }, (_, index) => (
        <Text
          key={from + index}
          // A phone set to large letters would stretch the rows' lines beyond their height.
          allowFontScaling={false}
          style={styles.row}
          onPress={() => wheel.current?.scrollTo({ y: (from - first + index) * ROW_HEIGHT, animated: true })}
        >
          {text(from + index)}
          {unit}
        </Text>
      )),
    [first, from, to, styles, text, unit],
  );

  return (
    <ScrollView
      ref={wheel}
      role="spinbutton"
      aria-label={unit}
      aria-valuenow={value}
      aria-valuetext={`${text(value)}${unit}`}
      tabIndex={0}
      contentOffset={start}
      onScroll={turn}
      scrollEventThrottle={16}
      snapToInterval={ROW_HEIGHT}
      showsVerticalScrollIndicator={false}
      nestedScrollEnabled
      style={[styles.wheel, part === 'year' && styles.wide]}
      contentContainerStyle={{
        paddingTop: (MARGIN_ROWS + from - first) * ROW_HEIGHT,
        paddingBottom: (MARGIN_ROWS + last - to) * ROW_HEIGHT,
      }}
    >
      {rows}
    </ScrollView>
  );
});

/** What `snapToInterval` does on the phone. */
const inBrowser = (style: Record<string, string>) => (Platform.OS === 'web' ? (style as object) : {});

const wheelStyles = styleFactory(theme => ({
  wheel: { flexBasis: 0, height: ROW_HEIGHT * (2 * MARGIN_ROWS + 1), ...inBrowser({ scrollSnapType: 'y mandatory' }) },
  wide: { flexGrow: 1.5 },
  row: {
    height: ROW_HEIGHT,
    lineHeight: ROW_HEIGHT,
    textAlign: 'center',
    fontSize: theme.font_size_heading,
    color: theme.color_text_base,
    ...inBrowser({ scrollSnapAlign: 'center', userSelect: 'none', cursor: 'pointer' }),
  },
}));
