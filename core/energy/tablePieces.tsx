import { Text, TextInput, View, type ViewProps } from 'react-native';

import { cellTextSize } from '~/core/figure/figureSize';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

export type CellContent = string | number | null | undefined;

interface CellProps {
  children?: CellContent;
  /** A head cell. */
  t?: boolean;
  /** In smaller letters. */
  dense?: boolean;
  /** Its share of the row's width; 1 unless given. */
  flex?: number;
  /** How wide the cell is, if that is known: a figure that is too long for it is written smaller. */
  room?: number;
  /** Makes the cell an input for a figure. */
  onChangeText?: (text: string) => void;
  /** Names the input for screen readers. */
  label?: string;
}

/** One of a row's cells. A text of more than two lines makes its whole row higher. */
export function Cell({ children, t, dense, flex, room, onChangeText, label }: CellProps) {
  const styles = useThemedStyles(tableStyles, []);
  const text = String(children ?? '');
  const { fontSize: usual } = dense ? styles.dense : styles.cell;
  const fontSize = room ? cellTextSize(text, room, usual) : usual;
  const box = [styles.cell, t && styles.head, dense && styles.dense, flex !== undefined && { flex }, fontSize < usual && { fontSize }];
  return onChangeText ? (
    <TextInput aria-label={label} keyboardType="numeric" value={text} onChangeText={onChangeText} style={box} />
  ) : (
    <Text style={box}>{text}</Text>
  );
}

export function TableBorder({ style, ...props }: ViewProps) {
  return <View {...props} style={[useThemedStyles(tableStyles, []).border, style]} />;
}

export function TableTitleRow({ data }: { data: readonly string[] }) {
  const styles = useThemedStyles(tableStyles, []);
  return (
    <View style={styles.titles}>
      {data.map((head, at) => (
        <Cell key={at} t>
          {head}
        </Cell>
      ))}
    </View>
  );
}

// Each line is drawn once: those at the top and the left by the table, all others by the cell before them.
const tableStyles = styleFactory(theme => ({
  border: { borderTopWidth: 1, borderLeftWidth: 1, borderColor: theme.fill_separator },
  titles: { flexDirection: 'row' },
  // The text is its own box, which halves the views of a table. A phone centres it by `verticalAlign`, a browser by `alignContent`.
  cell: {
    flex: 1,
    minWidth: 0,
    minHeight: 30,
    alignSelf: 'stretch',
    padding: 0,
    borderRightWidth: 1,
    borderBottomWidth: 1,
    borderColor: theme.fill_separator,
    verticalAlign: 'middle',
    alignContent: 'center',
    textAlign: 'center',
    fontSize: theme.font_size_caption_sm,
    lineHeight: 14,
    color: theme.color_text_base,
  },
  head: { backgroundColor: '#F1F1F1' },
  dense: { fontSize: theme.font_size_icontext },
}));
