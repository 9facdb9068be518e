import dayjs, { type Dayjs } from 'dayjs';
import { LinearGradient } from 'expo-linear-gradient';
import { useCallback, useEffect, useRef, useState } from 'react';
import { Animated, Keyboard, Platform, Pressable, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useLayer } from '~/core/device/back';
import { Button } from '~/core/kit/Button';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';

import { findDate, dateKindOf, wantedFrom, type ShownPart } from './dateParts';
import { DateWheel, MARGIN_ROWS, ROW_HEIGHT } from './DateWheel';
import type { PickDateRequest } from './PickDateTimeProvider';

const HEIGHT = ROW_HEIGHT * 5 + 120;
const valid = (date?: Dayjs | null) => (date?.isValid() ? date : undefined);

/** Wheels for the parts of a date, in a sheet at the lower edge of the screen. */
export function DateSheet({ type, withSeconds, value, min, max, onPicked, onClosed }: PickDateRequest & { onClosed: () => void }) {
  const theme = useTheme();
  const styles = useThemedStyles(sheetStyles, []);
  const { bottom } = useSafeAreaInsets();
  const { title, shown } = dateKindOf(type, withSeconds);
  const [wanted, setWanted] = useState(() => wantedFrom(valid(value) ?? dayjs(), shown));
  const change = useCallback((part: ShownPart, to: number) => setWanted(known => ({ ...known, [part]: to })), []);
  const { date, choices } = findDate(wanted, { min: valid(min), max: valid(max) });

  const [isOpen, setIsOpen] = useState(true);
  const [progress] = useState(() => new Animated.Value(0));
  const isUp = useRef(false);
  useLayer(isOpen, () => setIsOpen(false));
  useEffect(() => Keyboard.dismiss(), []);
  useEffect(() => {
    const slide = Animated.timing(progress, { toValue: isOpen ? 1 : 0, duration: 220, useNativeDriver: Platform.OS !== 'web' });
    slide.start(({ finished }) => {
      isUp.current = isOpen;
      if (finished && !isOpen) onClosed();
    });
    return () => slide.stop();
  }, [isOpen]); // oxlint-disable-line react/exhaustive-deps

  const confirm = () => {
    if (!isOpen) return;
    setIsOpen(false);
    onPicked?.(date);
  };
  return (
    <View style={styles.layer} pointerEvents={isOpen ? 'auto' : 'none'}>
      <Animated.View style={[styles.mask, { opacity: progress }]}>
        {/* The second tap of a double one must not close what the first has opened. */}
        <Pressable accessible={false} tabIndex={-1} style={styles.layer} onPress={() => isUp.current && setIsOpen(false)} />
      </Animated.View>
      <Animated.View
        role="dialog"
        aria-modal
        aria-label={title}
        style={[
          styles.sheet,
          { paddingBottom: bottom, transform: [{ translateY: progress.interpolate({ inputRange: [0, 1], outputRange: [HEIGHT, 0] }) }] },
        ]}
      >
        <View style={styles.bar}>
          <Button type="clear" color={theme.color_text_caption} title="取消" onPress={() => setIsOpen(false)} />
          <Text style={styles.title}>{title}</Text>
          <Button type="clear" title="确定" onPress={confirm} />
        </View>
        <View style={styles.wheels}>
          <View style={styles.middle} />
          {shown.map(part => (
            <DateWheel key={part} part={part} {...choices[part]} onChange={change} />
          ))}
          <LinearGradient pointerEvents="none" colors={['white', 'rgba(255,255,255,0.4)']} style={[styles.shade, { top: 0 }]} />
          <LinearGradient pointerEvents="none" colors={['rgba(255,255,255,0.4)', 'white']} style={[styles.shade, { bottom: 0 }]} />
        </View>
      </Animated.View>
    </View>
  );
}

const sheetStyles = styleFactory(theme => ({
  layer: StyleSheet.absoluteFill,
  mask: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0,0,0,0.5)' },
  sheet: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    backgroundColor: 'white',
    borderTopLeftRadius: 12,
    borderTopRightRadius: 12,
  },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: theme.h_spacing_sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderColor: theme.border_color_base,
  },
  title: { fontSize: theme.font_size_heading, fontWeight: '500', color: theme.color_text_base },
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
