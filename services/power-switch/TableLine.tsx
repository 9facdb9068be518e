import type { ReactNode } from 'react';
import { Text, View, type ViewStyle } from 'react-native';

import { accent, darkText, separator } from '~/core/kit/colors';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';

interface CellProps {
  /** Of the header. */
  t?: boolean;
  style?: ViewStyle;
  children: ReactNode;
}

const Cell = ({ t, style, children }: CellProps) => (
  <View role="cell" style={[styles.cell, t ? styles.header : styles.body, style ?? styles.even]}>
    {typeof children === 'string' || typeof children === 'number' ? <Text style={styles.text}>{children}</Text> : children}
  </View>
);

/** A line of the table of meters. Its children stand in the last cell, which has room for two buttons. */
export const TableLine = ({ t, cells, children }: Omit<CellProps, 'style'> & { cells: (string | number)[] }) => (
  <Row role="row" style={styles.line}>
    {cells.map((content, at) => (
      <Cell key={at} t={t}>
        {content}
      </Cell>
    ))}
    <Cell t={t} style={styles.operations}>
      {children}
    </Cell>
  </Row>
);

export const Operation = ({ title, disabled, onClick }: { title: string; disabled: boolean; onClick: () => void }) => (
  <TouchableView role="button" feedback="opacity" disabled={disabled} style={[styles.operation, disabled && styles.off]} onPress={onClick}>
    <Text style={[styles.text, styles.onBrand]}>{title}</Text>
  </TouchableView>
);

const RULE = StyleSheet.hairlineWidth;

const styles = StyleSheet.create({
  line: { alignItems: 'stretch', marginHorizontal: 8, borderStartWidth: RULE, borderColor: separator },
  cell: {
    alignItems: 'center',
    justifyContent: 'center',
    padding: 2,
    borderEndWidth: RULE,
    borderBottomWidth: RULE,
    borderColor: separator,
  },
  header: { height: 30, borderTopWidth: RULE, backgroundColor: '#F1F1F1' },
  body: { minHeight: 48 },
  even: { flex: 1 },
  operations: { width: 108, flexDirection: 'row', gap: 8 },
  text: { fontSize: 12, color: darkText, textAlign: 'center' },
  operation: { paddingVertical: 7, paddingHorizontal: 9, borderRadius: 4, backgroundColor: accent },
  off: { opacity: 0.4 },
  onBrand: { color: 'white' },
});
