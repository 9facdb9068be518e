/*
 * Draws a bar of tabs whose selection belongs to the parent: a press reports the index, and the
 * line moves once the parent passes that index back. The bar's measured width gives the width of
 * one button, from which the line's length and place follow.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, Platform, Text, View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

interface ButtonGroupProps {
  /**
   * The labels serve as keys too, so they must differ.
   */
  buttons: readonly string[];
  index: number;
  onIndexChange: (index: number) => void;
}

const UNDERLINE_INSET = 20;

/** A bar of buttons of equal width, with a line that slides under the selected one. */
export function ButtonGroup({ buttons, index, onIndexChange }: ButtonGroupProps) {
  const styles = useThemedStyles(barStyles, []);
  const [width, setWidth] = useState(0);
  // Holds the place in buttons, not in pixels, so a new layout width moves the line without a new
  // animation. With buttons 120 wide, index 1 shifts it by 120 and it is 120 - 2 * 20 = 80 long.
  // Before the first layout the width is 0 and Math.max keeps the length from going negative.
  const [position] = useState(() => new Animated.Value(index));
  useEffect(() => {
    const slide = Animated.timing(position, { toValue: index, duration: 300, easing: Easing.ease, useNativeDriver: Platform.OS !== 'web' });
    slide.start();
    return slide.stop;
  }, [position, index]);

  return (
    <View role="tablist" style={styles.bar} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width / buttons.length)}>
      {buttons.map((label, at) => (
        <TouchableView key={label} role="tab" aria-selected={at === index} onPress={() => onIndexChange(at)} style={styles.button}>
          <Text style={[styles.label, at === index && styles.selected]}>{label}</Text>
        </TouchableView>
      ))}
      <Animated.View
        style={[
          styles.underline,
          { width: Math.max(width - 2 * UNDERLINE_INSET, 0), transform: [{ translateX: Animated.multiply(position, width) }] },
        ]}
      />
    </View>
  );
}

const barStyles = styleFactory(theme => ({
  bar: { flexDirection: 'row', backgroundColor: theme.fill_base },
  button: { flex: 1, height: theme.button_height, alignItems: 'center', justifyContent: 'center' },
  label: { fontSize: theme.font_size_caption, color: theme.color_text_secondary },
  selected: { color: theme.brand_primary },
  underline: { position: 'absolute', bottom: 0, left: UNDERLINE_INSET, height: 2, backgroundColor: theme.brand_primary },
}));
