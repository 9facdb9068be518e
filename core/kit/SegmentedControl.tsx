/*
 * Draws a row of equally wide tabs in one frame, with the one at `selectedIndex` filled in. It
 * holds no selection: a press hands the event and the index to the caller, and the fill moves only
 * when a new `selectedIndex` comes back.
 */
import { Text, View, type GestureResponderEvent, type ViewProps, type ViewStyle } from 'react-native';

import { StyleSheet } from './StyleSheet';
import { styleFactory, useThemedStyles } from './ThemeProvider';
import { TouchableView } from './TouchableView';

export interface SegmentedControlProps extends ViewProps {
  values: readonly string[];
  selectedIndex?: number;
  onValueChange?: (event: GestureResponderEvent, index: number) => void;
}

export function SegmentedControl({ values, selectedIndex, onValueChange, style, ...props }: SegmentedControlProps) {
  const styles = useThemedStyles(segmentStyles, []);
  return (
    <View role="tablist" {...props} style={StyleSheet.compose<ViewStyle>(styles.row, style)}>
      {values.map((value, index) => {
        // Without `selectedIndex` no segment matches. Positions are compared, not texts, so two
        // segments may read the same.
        const selected = index === selectedIndex;
        return (
          <TouchableView
            key={index}
            role="tab"
            aria-selected={selected}
            onPress={event => onValueChange?.(event, index)}
            style={[styles.segment, index > 0 && styles.next, selected && styles.selected]}
          >
            <Text numberOfLines={1} style={[styles.text, selected && styles.selectedText]}>
              {value}
            </Text>
          </TouchableView>
        );
      })}
    </View>
  );
}

/**
 * The row clips its segments, so the fill of an end one follows the rounded corners. The dividers
 * are start borders on every segment but the first, which keeps them from doubling the frame or
 * each other.
 */
const segmentStyles = styleFactory(theme => ({
  row: {
    flexDirection: 'row',
    minHeight: theme.segmented_control_height,
    overflow: 'hidden',
    borderRadius: theme.radius_sm,
    borderWidth: theme.border_width_md,
    borderColor: theme.brand_primary,
    backgroundColor: theme.fill_base,
  },
  segment: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: theme.h_spacing_sm },
  next: { borderStartWidth: theme.border_width_md, borderColor: theme.brand_primary },
  selected: { backgroundColor: theme.brand_primary },
  text: { fontSize: theme.font_size_base, color: theme.brand_primary },
  selectedText: { color: theme.color_text_base_inverse },
}));
