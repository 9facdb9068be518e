import { Text, TextInput, View, type TextInputProps } from 'react-native';

import { useFieldInput } from '~/core/form/useFieldInput';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { labelsOf } from './grid/cells';
import { Grid } from './grid/Grid';
import type { ReadingTable } from './reportTypes';

/** The tables that a tester fills in, each under its caption. */
export function ReadingTables({ tables }: { tables: readonly ReadingTable[] }) {
  const styles = useThemedStyles(tableStyles, []);
  return (
    <View style={styles.panel}>
      {tables.map((table, at) => (
        <Table key={at} {...table} />
      ))}
    </View>
  );
}

function Table({ caption, rows }: ReadingTable) {
  const styles = useThemedStyles(tableStyles, []);
  const labels = labelsOf(rows);
  return (
    <>
      <Text style={styles.caption}>
        {caption.map((piece, nth) => (
          <Text key={nth} style={nth % 2 === 1 && styles.stressed}>
            {piece}
          </Text>
        ))}
      </Text>
      <Grid rows={rows} looks="input" drawValue={(name, style) => <CellInput name={name} aria-label={labels.get(name)} style={style} />} />
    </>
  );
}

function CellInput({ name, style, ...props }: TextInputProps & { name: string }) {
  const { value, onChange, onBlur } = useFieldInput(name).input;
  return (
    <TextInput {...props} testID={name} style={[style, cell.input]} value={String(value ?? '')} onChangeText={onChange} onBlur={onBlur} />
  );
}

const cell = StyleSheet.create({ input: { flex: 1, width: '100%', padding: 0 } });

const tableStyles = styleFactory(theme => ({
  panel: { paddingHorizontal: theme.h_spacing_lg, paddingBottom: theme.v_spacing_lg, backgroundColor: theme.fill_base },
  caption: {
    marginTop: theme.v_spacing_lg,
    marginBottom: theme.v_spacing_sm,
    fontSize: theme.font_size_base,
    color: theme.color_text_base,
  },
  stressed: { color: theme.brand_primary },
}));
