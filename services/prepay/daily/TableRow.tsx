import { Fragment } from 'react';
import { Text, View } from 'react-native';

import { accent } from '~/core/kit/colors';
import { Divider } from '~/core/kit/Divider';
import { StyleSheet } from '~/core/kit/StyleSheet';

interface TableRowProps {
  values: readonly string[];
  /** Each cell's share of the width. */
  weights: readonly number[];
  header?: boolean;
  fillbackground?: boolean;
}

export const TableRow = ({ values, weights, header, fillbackground }: TableRowProps) => (
  <View role="row" style={[styles.row, fillbackground && styles.shaded, header && styles.header]}>
    {values.map((value, at) => (
      <Fragment key={at}>
        {at > 0 && <Divider vertical />}
        <View role="cell" style={[styles.cell, { flex: weights[at] }]}>
          <Text numberOfLines={1} allowFontScaling={false} style={header ? styles.title : styles.text}>
            {value}
          </Text>
        </View>
      </Fragment>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', height: 30, backgroundColor: 'white' },
  shaded: { backgroundColor: '#EFF6FD' },
  header: { backgroundColor: accent },
  cell: { alignItems: 'center', justifyContent: 'center' },
  // Six titles with their full-width brackets must fit a narrow phone.
  title: { fontSize: 12, letterSpacing: -0.8, color: 'white' },
  text: { fontSize: 11, color: '#666666' },
});
