import { Text, View } from 'react-native';

import { FieldTextInput, type FieldTextInputProps } from '~/core/form/FieldTextInput';
import { useFieldInput } from '~/core/form/useFieldInput';
import { Divider } from '~/core/kit/Divider';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { textOf } from '../model/names';

interface LabelProps {
  label?: string;
  divider?: boolean;
}

/** A caption as a row of its own, and below it a text if there is one. */
export function LabelText({ label, text, divider = true }: LabelProps & { text?: string }) {
  const styles = useThemedStyles(labelStyles, []);
  return (
    <View style={styles.row}>
      {label ? <Text style={styles.label}>{label}</Text> : null}
      {text ? <Text style={[styles.text, label ? styles.below : undefined]}>{text}</Text> : null}
      {divider && <Divider style={styles.divider} />}
    </View>
  );
}

/** For a caption that is too long to stand beside its field. */
export const FieldLongLabelText = ({ name, label, divider }: LabelProps & { name: string }) => (
  <LabelText label={label} text={textOf(useFieldInput(name, { fieldName: label }).input.value)} divider={divider} />
);

export const FieldLongLabelTextEdit = ({ label, field, ...props }: FieldTextInputProps) => (
  <>
    <LabelText label={label} divider={false} />
    <FieldTextInput aria-label={label} placeholder="请输入" {...props} field={{ fieldName: label, ...field }} />
  </>
);

const labelStyles = styleFactory(theme => ({
  row: {
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: theme.h_spacing_lg,
    paddingVertical: theme.v_spacing_sm,
    backgroundColor: theme.fill_base,
  },
  label: { fontSize: theme.font_size_base, color: theme.color_text_caption },
  text: { fontSize: theme.font_size_base, color: theme.color_text_base },
  below: { marginTop: theme.v_spacing_xs },
  divider: { position: 'absolute', bottom: 0, left: theme.h_spacing_lg, right: 0 },
}));
