/*
 * Building blocks for a bordered table: `TableBorder` frames it, `TableTitleRow` lays head cells
 * side by side, and `Cell` shows a text or, given `onChangeText`, an input whose value stays with
 * the caller. All draw on `tableStyles`.
 */
import { Text, TextInput, View, type ViewProps } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

export type CellContent = string | number | null | undefined;

interface CellProps {
  children?: CellContent;
  /** A head cell. */
  t?: boolean;
  /** In smaller letters. */
  dense?: boolean;
  /** Makes the cell an input for a figure. */
  onChangeText?: (text: string) => void;
  /** Names the input for screen readers. */
  label?: string;
}

/** One of a row's equal cells. A text of more than two lines makes its whole row higher. */
export function Cell({ children, t, dense, onChangeText, label }: CellProps) {
  const styles = useThemedStyles(tableStyles, []);
  // `??` keeps a 0 visible as '0'; only null and undefined leave the cell empty.
  const text = String(children ?? '');
  return (
    <View style={[styles.cell, t && styles.head]}>
      {onChangeText ? (
        <TextInput aria-label={label} keyboardType="numeric" value={text} onChangeText={onChangeText} style={[styles.text, styles.input]} />
      ) : (
        <Text style={[styles.text, dense && styles.dense]}>{text}</Text>
      )}
    </View>
  );
}

export function TableBorder({ style, ...props }: ViewProps) {
  // The caller's style comes last and so wins over the border.
  return <View {...props} style={[useThemedStyles(tableStyles, []).border, style]} />;
}

export function TableTitleRow({ data, dense }: { data: readonly string[]; dense?: boolean }) {
  const styles = useThemedStyles(tableStyles, []);
  return (
    <View style={styles.titles}>
      {data.map((head, at) => (
        <Cell key={at} t dense={dense}>
          {head}
        </Cell>
      ))}
    </View>
  );
}

/**
 * `flex: 1` with `minWidth: 0` keeps the columns equal however long a text is, and `stretch` draws
 * each cell's border down the whole row. Two lines of 14 and the borders make 29, within the least
 * height of 30; a third line makes the cell grow.
 */
const tableStyles = styleFactory(theme => {
  const border = { borderWidth: 0.5, borderColor: theme.fill_separator };
  return {
    border,
    titles: { flexDirection: 'row' },
    cell: { ...border, flex: 1, minWidth: 0, minHeight: 30, alignSelf: 'stretch', justifyContent: 'center' },
    head: { backgroundColor: '#F1F1F1' },
    text: { fontSize: theme.font_size_caption_sm, lineHeight: 14, color: theme.color_text_base, textAlign: 'center' },
    dense: { fontSize: theme.font_size_icontext },
    input: { flex: 1, width: '100%', padding: 0 },
  };
});
