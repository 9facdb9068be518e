import { use } from 'react';
import { Text, TextInput, View } from 'react-native';

import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { useFieldInput } from '~/core/form/useFieldInput';
import { useFormValue } from '~/core/form/useFormValue';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

const columns = [
  { heading: '时间', field: 'month', flex: 1 },
  { heading: '尖峰电量', field: 'contractEpowerJf', flex: 2 },
  { heading: '高峰电量', field: 'contractEpowerGf', flex: 2 },
  { heading: '低谷电量', field: 'contractEpowerDg', flex: 2 },
  { heading: '总电量', field: 'contractEpower', flex: 2 },
];

/** The quantities of a contract month by month, every cell to be typed into. */
export function PlanTable() {
  const styles = useThemedStyles(tableStyles, []);
  const length = useFormValue<number>(({ detail1Obj }) => detail1Obj?.length ?? 0);
  return (
    <View style={styles.table}>
      <View style={[styles.row, styles.head]}>
        {columns.map(({ heading, flex }) => (
          <View key={heading} style={[styles.cell, { flex }]}>
            <Text style={styles.text}>{heading}</Text>
          </View>
        ))}
      </View>
      {Array.from({ length }, (_, at) => (
        <View key={at} style={styles.row}>
          {columns.map(({ heading, field, flex }) => (
            <View key={field} style={[styles.cell, { flex }]}>
              <CellInput name={`detail1Obj.${at}.${field}`} label={`第${at + 1}行${heading}`} />
            </View>
          ))}
        </View>
      ))}
    </View>
  );
}

function CellInput({ name, label }: { name: string; label: string }) {
  const styles = useThemedStyles(tableStyles, []);
  const { input } = useFieldInput(name, { fieldName: label });
  return (
    <TextInput
      aria-label={label}
      editable={!use(FormReadOnlyContext)}
      keyboardType="numeric"
      value={String(input.value ?? '')}
      style={[styles.text, styles.input]}
      onChangeText={input.onChange}
      onFocus={input.onFocus}
      onBlur={input.onBlur}
    />
  );
}

const tableStyles = styleFactory(theme => {
  const [line, borderColor] = [theme.border_width_sm, theme.fill_separator];
  return {
    table: { margin: theme.h_spacing_md, marginTop: 0, borderTopWidth: line, borderStartWidth: line, borderColor },
    row: { flexDirection: 'row', minHeight: 38 },
    head: { backgroundColor: theme.fill_grey },
    cell: { minWidth: 0, justifyContent: 'center', borderBottomWidth: line, borderEndWidth: line, borderColor },
    text: { fontSize: theme.font_size_base - 1, textAlign: 'center', color: theme.color_text_base },
    input: { flexGrow: 1, width: '100%', padding: 0, outlineColor: theme.brand_primary },
  };
});
