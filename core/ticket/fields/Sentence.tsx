import { Text, TextInput, View } from 'react-native';

import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { textOf } from '../model/names';
import type { Gap } from '../model/rows';

function GapInput({ field, label, numeric, disabled }: Gap & { disabled?: boolean }) {
  const styles = useThemedStyles(sentenceStyles, []);
  const form = useFormInstance();
  return (
    <TextInput
      aria-label={label}
      editable={!disabled}
      keyboardType={numeric ? 'numeric' : undefined}
      value={textOf(useFieldValue(field))}
      onChangeText={text => form.change(field, text)}
      style={[styles.text, styles.gap, numeric ? styles.narrow : styles.wide]}
    />
  );
}

/** Lines of words, with fields of the form between them. */
export function Sentence({ lines, disabled }: { lines: readonly (readonly (string | Gap)[])[]; disabled?: boolean }) {
  const styles = useThemedStyles(sentenceStyles, []);
  return (
    <View style={styles.sentence}>
      {lines.map((line, at) => (
        <View key={at} style={styles.line}>
          {line.map(part =>
            typeof part === 'string' ? (
              <Text key={part} style={styles.text}>
                {part}
              </Text>
            ) : (
              <GapInput key={part.field} {...part} disabled={disabled} />
            ),
          )}
        </View>
      ))}
    </View>
  );
}

const sentenceStyles = styleFactory(theme => ({
  sentence: { paddingHorizontal: theme.h_spacing_lg, paddingVertical: theme.v_spacing_sm, backgroundColor: theme.fill_base },
  line: { flexDirection: 'row', alignItems: 'center', gap: 2, minHeight: 36 },
  text: { fontSize: theme.font_size_base, color: theme.color_text_base },
  gap: {
    minWidth: 0,
    paddingHorizontal: 2,
    paddingVertical: theme.v_spacing_xs,
    borderBottomWidth: theme.border_width_md,
    borderColor: theme.border_color_base,
    outlineColor: theme.brand_primary,
    textAlign: 'center',
  },
  wide: { flex: 1 },
  narrow: { width: 44 },
}));
