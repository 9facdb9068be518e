import { Text, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';

import { StyleSheet } from './StyleSheet';
import { styleFactory, useThemedStyles } from './ThemeProvider';
import { TouchableView } from './TouchableView';

export interface CellProps<Datum> {
  data?: Datum;
  /** The text of a datum that is none itself. */
  formatter?: (data: Datum | undefined) => string | undefined;
  /** A title cell. */
  t?: boolean;
  /** Lets the cell be pressed. */
  enable?: boolean;
  onPress?: (data: Datum | undefined) => void;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

/** One of a row's equal cells, as in a calendar. */
export function Cell<Datum = string>({ data, formatter, t = false, enable = false, onPress, style, textStyle }: CellProps<Datum>) {
  const styles = useThemedStyles(cellStyles, []);
  if (typeof data !== 'string' && !formatter) throw new Error('Must pass formatter when data is type of object');
  return (
    <TouchableView
      feedback="opacity"
      onPress={enable ? () => onPress?.(data) : undefined}
      style={StyleSheet.compose<ViewStyle>(styles.cell, t && styles.title, style)}
    >
      <Text style={StyleSheet.compose(styles.text, textStyle)}>{typeof data === 'string' ? data : formatter?.(data)}</Text>
    </TouchableView>
  );
}

const cellStyles = styleFactory(theme => ({
  // Neighbours lie on each other's line. Two half lines would each be rounded up to a pixel on a coarse screen.
  cell: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 30,
    marginTop: -1,
    marginStart: -1,
    borderWidth: 1,
    borderColor: theme.fill_separator,
  },
  title: { backgroundColor: '#F1F1F1' },
  text: { fontSize: theme.font_size_caption_sm, color: theme.color_text_base },
}));
