/*
 * Draws a calendar of days or months, coloured by whether each kept to its quota, under a legend
 * of the two verdicts. The cells come ready and in order from the caller, and are only cut into
 * rows here. Whether a cell has a verdict decides both its colours and whether it can be pressed.
 * The selection belongs to the caller, which gets the pressed cell back and passes it in again as
 * the current one.
 */
import { chunk } from 'es-toolkit';
import { memo } from 'react';
import { Text, View, type TextStyle } from 'react-native';

import { Cell } from '~/core/kit/Cell';
import { background, darkText, lightText } from '~/core/kit/colors';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';

import { Title } from '../layout';
import type { QuotaCell } from './endpoints';

/**
 * Sunday comes first to match the order of the data, and the length also sets how many days fill a
 * row.
 */
const WEEKDAYS = ['日', '一', '二', '三', '四', '五', '六'];
const MONTHS_IN_ROW = 4;

/** By a cell's type. The others are the future (3), and what has nothing to assess (4). */
const VERDICTS = new Map([
  ['1', { name: '正常', backgroundColor: '#52CC52' }],
  ['2', { name: '超标', backgroundColor: '#FF6666' }],
]);

/**
 * The caller uses the same test to pick its default cell, so the default is one that could have
 * been pressed.
 */
export const isAssessed = ({ type }: QuotaCell) => VERDICTS.has(type);

/**
 * Cells of type 4 are paler than the other cells without a verdict, future ones included.
 */
const lookOf = (cell: QuotaCell): TextStyle =>
  isAssessed(cell)
    ? { color: 'white', backgroundColor: VERDICTS.get(cell.type)?.backgroundColor }
    : { color: cell.type === '4' ? lightText : darkText };

interface Props {
  /** Days from a Sunday on, or months. */
  data: readonly QuotaCell[];
  dateType: 'month' | 'year';
  /**
   * Must be the very object from data, as it is matched by identity; an equal copy would mark no
   * cell.
   */
  currentCell?: QuotaCell;
  onCellPress: (cell: QuotaCell) => void;
}

/** Which days or months kept to their quota. */
export const DateTable = memo(function DateTable({ data, dateType, currentCell, onCellPress }: Props) {
  // Nothing is shifted to fit the weekdays, so the data must include whatever cells stand before
  // the first of the month. 35 cells make five weeks, and 12 months make three rows of four. A
  // cell whose v is 0 or empty is drawn blank but keeps its place.
  return (
    <>
      <Title text="能耗定额">
        <Row style={styles.legend}>
          {[...VERDICTS.values()].map(({ name, backgroundColor }) => (
            <Row key={name}>
              <View style={[styles.swatch, { backgroundColor }]} />
              <Text style={styles.verdict}>{name}</Text>
            </Row>
          ))}
        </Row>
      </Title>
      <View>
        {dateType === 'month' && (
          <Row>
            {WEEKDAYS.map(day => (
              <Cell key={day} t data={day} />
            ))}
          </Row>
        )}
        {chunk(data, dateType === 'month' ? WEEKDAYS.length : MONTHS_IN_ROW).map((cells, row) => (
          <Row key={row}>
            {cells.map((cell, column) => (
              <Cell
                key={column}
                data={String(cell.v || '')}
                enable={isAssessed(cell)}
                onPress={() => onCellPress(cell)}
                style={[styles.cell, cell === currentCell && styles.current]}
                textStyle={[styles.text, lookOf(cell)]}
              />
            ))}
          </Row>
        ))}
      </View>
    </>
  );
});

const styles = StyleSheet.create({
  legend: { gap: 12 },
  swatch: { width: 10, height: 10, marginEnd: 4, borderRadius: 2 },
  verdict: { fontSize: 12, color: darkText },
  cell: { minHeight: 34 },
  current: { backgroundColor: background },
  text: { minWidth: 22, paddingHorizontal: 4, overflow: 'hidden', borderRadius: 11, lineHeight: 22, textAlign: 'center' },
});
