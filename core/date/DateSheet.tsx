/*
 * Slides a sheet of date wheels in over a dimmed screen and reports the date they stand at.
 * `isOpen` drives it: the buttons and the mask only clear that flag, an effect then runs the
 * slide, and `onClosed` follows when the slide out has ended, so the parent can unmount the sheet
 * without cutting it short. Confirming hands over the date as well.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Keyboard, Platform, Pressable, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useLayer } from '~/core/device/back';
import { Button } from '~/core/kit/Button';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';

import { dateKindOf } from './dateParts';
import { ROW_HEIGHT } from './DateWheel';
import { DateWheels, useDateWheels } from './DateWheels';
import type { PickDateRequest } from './PickDateTimeProvider';

/**
 * How far down the sheet starts, 44 * 5 + 120 = 340, and not its real height. A sheet taller than
 * this would still show its upper edge when slid out.
 */
const HEIGHT = ROW_HEIGHT * 5 + 120;

/** Wheels for the parts of a date, in a sheet at the lower edge of the screen. */
export function DateSheet({ onPicked, onClosed, ...request }: PickDateRequest & { onClosed: () => void }) {
  const theme = useTheme();
  const styles = useThemedStyles(sheetStyles, []);
  const { bottom } = useSafeAreaInsets();
  const { title } = dateKindOf(request.type);
  const [date, wheels] = useDateWheels(request);

  const [isOpen, setIsOpen] = useState(true);
  // One value moves both mask and sheet: at 0.5 the mask has half its opacity and the sheet stands
  // 170 below its place.
  const [progress] = useState(() => new Animated.Value(0));
  const isUp = useRef(false);
  useLayer(isOpen, () => setIsOpen(false));
  useEffect(() => Keyboard.dismiss(), []);
  useEffect(() => {
    const slide = Animated.timing(progress, { toValue: isOpen ? 1 : 0, duration: 220, useNativeDriver: Platform.OS !== 'web' });
    slide.start(({ finished }) => {
      isUp.current = isOpen;
      // A slide that was stopped reports `finished` as false. So a sheet that is unmounted
      // halfway, as when a new request replaces it, does not call `onClosed` and close its
      // successor.
      if (finished && !isOpen) onClosed();
    });
    // `onClosed` may be a new function at each render; as a dependency it would restart the slide
    // every time.
    return () => slide.stop();
  }, [isOpen]); // oxlint-disable-line react/exhaustive-deps

  const confirm = () => {
    // Until the slide out ends the button is still mounted, and a second tap must not report the
    // date twice.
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
        <DateWheels {...wheels} />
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
}));
