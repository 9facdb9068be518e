/*
 * Draws one filter chip that is filled with its colour while chosen, with an optional number at
 * its corner. It holds no state: the parent says whether it is chosen and reacts to the press.
 */
import { Text, View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

interface FlowChipProps {
  text: string;
  color: string;
  isChosen: boolean;
  /** Nothing shows for none. */
  count?: number;
  /**
   * Colours only the number's background; the chip itself uses color.
   */
  countColor?: string;
  onPress: () => void;
}

/** Chooses a kind of tasks, and tells their number. */
export function FlowChip({ text, color, isChosen, count, countColor, onPress }: FlowChipProps) {
  const styles = useThemedStyles(chipStyles, []);
  // The number lies outside the touchable, so it is not clipped or pressed with the chip. A count
  // of 0 gives null here, whereas && would leave a bare 0 in the View, which React Native does not
  // allow.
  return (
    <View style={styles.cell}>
      <TouchableView
        role="checkbox"
        aria-checked={isChosen}
        feedback="opacity"
        hitSlop={{ top: 4, bottom: 4 }}
        onPress={onPress}
        style={[styles.chip, isChosen && { backgroundColor: color, borderColor: color }]}
      >
        <Text numberOfLines={1} maxFontSizeMultiplier={1.1} style={[styles.text, isChosen && styles.chosen]}>
          {text}
        </Text>
      </TouchableView>
      {count ? <Text style={[styles.count, { backgroundColor: countColor }]}>{count}</Text> : null}
    </View>
  );
}

/**
 * Four cells fill a row. The chip's height is fixed at 30, which is why its text may grow by only
 * a tenth; the hit slop brings the touch height to 38. The number ignores touches, so a tap on it
 * still reaches the chip below.
 */
const chipStyles = styleFactory(theme => ({
  cell: { width: '25%', padding: theme.v_spacing_xs },
  chip: {
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: theme.border_width_sm,
    borderColor: theme.border_color_base,
    borderRadius: 15,
    backgroundColor: theme.fill_base,
  },
  text: { fontSize: theme.font_size_caption_sm, color: theme.color_text_caption },
  chosen: { color: 'white' },
  count: {
    position: 'absolute',
    // Above the text, which reaches below it on a narrow screen.
    top: -3,
    right: 0,
    minWidth: 18,
    height: 16,
    paddingHorizontal: 4,
    borderRadius: 8,
    overflow: 'hidden',
    textAlign: 'center',
    fontSize: 10,
    fontWeight: '700',
    lineHeight: 16,
    color: 'white',
    pointerEvents: 'none',
  },
}));
