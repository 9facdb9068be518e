/*
 * Shows a catalogue of energy-saving techniques as three dependent columns, with the description
 * of the selected technique beside them. The one piece of state is a path of row numbers, from
 * which the second and third columns and the description are looked up anew on each render. A
 * button leads on to the evaluation screen.
 */
import { range } from 'es-toolkit';
import { useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { Cell } from '~/core/kit/Cell';
import { darkText, separator } from '~/core/kit/colors';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useNavigation } from '~/core/navigation/navigation';
import { withAuthCheck } from '~/core/people/withAuthCheck';

import { techTypeList } from './techTypeList';

const HEADS = ['节能技术类别', '节能对象', '具体节能技术', '节能技术描述'];
/**
 * The grid has this many rows whatever the lists hold. Shorter lists are filled up with blank
 * cells that are not enabled, and an entry past the twelfth would not be drawn.
 */
const ROWS = 12;

function Catalogue() {
  const { navigate } = useNavigation();
  // The selected row of each column; those after the last that was tapped start at their first.
  const [path, setPath] = useState<number[]>([]);
  const selectedIn = (column: number) => path[column] ?? 0;
  // The path is cut at the tapped column, so later columns fall back to row 0. From [2, 3, 1], a
  // tap on row 4 of column 1 gives [2, 4]. A tap on the row already selected changes nothing,
  // which keeps the choice in the columns after it.
  const select = (column: number, row: number) => row !== selectedIn(column) && setPath([...range(column).map(selectedIn), row]);

  // Each lookup depends on the one before. The indexes stay within their lists because a change to
  // the left drops those to the right, but row 0 must exist: a type needs at least one target.
  const { targets } = techTypeList[selectedIn(0)]!;
  const { techniques } = targets[selectedIn(1)]!;
  return (
    <View style={styles.screen}>
      <Row>
        {HEADS.map(head => (
          <Cell key={head} t data={head} style={styles.cell} />
        ))}
      </Row>
      <ScrollView contentContainerStyle={styles.table}>
        <View style={styles.choices}>
          {range(ROWS).map(row => (
            <Row key={row} style={styles.row}>
              {[techTypeList, targets, techniques].map((entries, column) => (
                <Cell
                  key={column}
                  data={entries[row]?.name ?? ''}
                  t={row === selectedIn(column)}
                  enable={row < entries.length}
                  onPress={() => select(column, row)}
                  style={styles.cell}
                  textStyle={styles.text}
                />
              ))}
            </Row>
          ))}
        </View>
        <View style={styles.detail}>
          <Text style={[styles.text, styles.paragraph]}>{techniques[selectedIn(2)]?.detail}</Text>
        </View>
      </ScrollView>
      <Button title="测一测" onPress={() => navigate('EnergyUsageEvaluation')} style={styles.button} />
    </View>
  );
}

export const EnergyConservation = withAuthCheck(Catalogue, 'architectureConservation');

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: 'white' },
  table: { flexGrow: 1, flexDirection: 'row' },
  choices: { width: '75%' },
  row: { flexGrow: 1, alignItems: 'stretch' },
  cell: { minHeight: 36 },
  text: { paddingHorizontal: 2, fontSize: 12, color: darkText, textAlign: 'center' },
  detail: { width: '25%', justifyContent: 'center', padding: 4, borderEndWidth: 1, borderBottomWidth: 1, borderColor: separator },
  paragraph: { lineHeight: 19 },
  button: { height: 50, margin: 12 },
});
