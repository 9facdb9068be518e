import { sumBy } from 'es-toolkit';
import type { ReactNode } from 'react';
import { Text, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { spelledOut, type Band, type GridRow, type Line } from './cells';

interface GridProps<Value> {
  rows: readonly GridRow<Value>[];
  /** Roomy cells to type in, or the close ones of a printed page. */
  looks: 'input' | 'document';
  drawValue: (value: Value, textStyle: StyleProp<TextStyle>) => ReactNode;
  style?: StyleProp<ViewStyle>;
}

const sharesOf = (line: Line<unknown> = []) => sumBy(line, cell => spelledOut(cell).share ?? 1);

/** Not `flex`, under which the borders take their room first, and the columns of unlike lines no longer meet. */
const widthOf = (share: number, all: number) => ({ width: `${(100 * share) / all}%` as const });

/** A ruled table of titles and values. */
export function Grid<Value>({ rows, looks, drawValue, style }: GridProps<Value>) {
  const styles = useThemedStyles(gridStyles, []);
  const text = [styles.text, styles[`${looks}Text`]];

  function drawLine(line: Line<Value>, key: number) {
    return (
      <View key={key} style={styles.line}>
        {line.map(spelledOut).map((cell, at) => {
          const box = [styles.cell, styles[looks], widthOf(cell.share ?? 1, sharesOf(line))];
          return 'title' in cell ? (
            <View key={at} style={[box, styles.title, cell.mergesDown && styles.merged]}>
              <Text style={text}>{cell.title}</Text>
            </View>
          ) : (
            <View key={at} style={box}>
              {drawValue(cell.value, text)}
            </View>
          );
        })}
      </View>
    );
  }

  const drawBand = ({ side, share, lines }: Band<Value>, key: number) => (
    <View key={key} style={styles.line}>
      <View style={[styles.cell, styles.title, widthOf(share, share + sharesOf(lines[0]))]}>
        <Text aria-label={side} style={text}>
          {[...side].join('\n')}
        </Text>
      </View>
      <View style={styles.band}>{lines.map(drawLine)}</View>
    </View>
  );

  return <View style={[styles.grid, style]}>{rows.map((row, at) => ('side' in row ? drawBand(row, at) : drawLine(row, at)))}</View>;
}

const RULE = '#E5E5E5';
const SHADE = '#F1F1F1';

const gridStyles = styleFactory(theme => ({
  grid: { borderLeftWidth: theme.border_width_sm, borderTopWidth: theme.border_width_sm, borderColor: RULE },
  line: { flexDirection: 'row' },
  band: { flex: 1 },
  cell: {
    justifyContent: 'center',
    paddingHorizontal: 2,
    borderRightWidth: theme.border_width_sm,
    borderBottomWidth: theme.border_width_sm,
    borderColor: RULE,
    backgroundColor: theme.fill_base,
  },
  input: { minHeight: 42 },
  document: { minHeight: 33, paddingVertical: theme.v_spacing_sm },
  title: { backgroundColor: SHADE },
  merged: { borderBottomColor: SHADE },
  text: { textAlign: 'center', color: theme.color_text_base },
  inputText: { fontSize: theme.font_size_base - 1 },
  documentText: { fontSize: theme.font_size_caption_sm },
}));
