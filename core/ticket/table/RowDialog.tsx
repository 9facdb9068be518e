import { Pressable, Text, TextInput, View } from 'react-native';

import { usePanel } from '~/core/device/back';
import { Form, useFormInstance } from '~/core/form/Form';
import type { FormInstance } from '~/core/form/FormInstance';
import { isEmpty } from '~/core/form/isEmpty';
import { useFieldInput } from '~/core/form/useFieldInput';
import type { KeptFor } from '~/core/form/useKeptEdits';
import { useScreenForm } from '~/core/form/useScreenForm';
import { AutoOffsetKeyboardAvoidingView } from '~/core/kit/AutoOffsetKeyboardAvoidingView';
import { Button } from '~/core/kit/Button';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Messager } from '~/core/kit/Messager';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';

import { textOf } from '../model/names';
import type { DialogInput, RowTable } from '../model/RowTable';
import type { TicketRecord } from '../model/TicketKind';

interface DialogFieldProps extends DialogInput {
  autoFocus: boolean;
}

function DialogField({ label, field, hint, ...looks }: DialogFieldProps) {
  const theme = useTheme();
  const styles = useThemedStyles(dialogStyles, []);
  const form = useFormInstance();
  const { value } = useFieldInput(field, { fieldName: label }).input;
  return (
    <View>
      <Text style={styles.label}>{label}</Text>
      <TextInput
        {...looks}
        aria-label={label}
        placeholderTextColor={theme.color_text_placeholder}
        value={textOf(value)}
        onChangeText={text => form.change(field, text)}
        style={[styles.input, looks.multiline && styles.tall, looks.readOnly && styles.locked]}
      />
      <Text style={styles.hint}>{isEmpty(value) ? hint : ''}</Text>
    </View>
  );
}

interface RowDialogProps {
  row: TicketRecord;
  keeps: KeptFor;
  inputs: readonly DialogInput[];
  rules?: NonNullable<RowTable['dialog']>['rules'];
  /** It is closed by "取消" or a tap beside it, in place of a cross. */
  cancels?: boolean;
  /** Submits the form, which holds the row. */
  onSave: (form: FormInstance<TicketRecord>) => void;
  onClose: () => void;
}

/** Edits a copy of one row. Its owner closes it once that has been saved. */
export function RowDialog({ row, keeps, inputs, rules = [], cancels, onSave, onClose }: RowDialogProps) {
  const styles = useThemedStyles(dialogStyles, []);
  const form = useScreenForm<TicketRecord>({ initialValues: row, keeps, asksToLeave: false, uncover: onClose });

  const save = () => {
    const { values } = form.getState();
    const [, message] = rules.find(([field]) => isEmpty(values[field])) ?? [];
    if (message) Messager.error(message);
    else onSave(form);
  };
  const giveUp = () => {
    // The back key passes the overlay, and a save that then fails would lose the text.
    if (form.getState().submitting) return;
    form.letGo();
    onClose();
  };
  usePanel(true, giveUp);

  const first = inputs.findIndex(({ readOnly }) => !readOnly);
  return (
    <Form form={form}>
      <AutoOffsetKeyboardAvoidingView behavior="padding" style={styles.mask}>
        <Pressable accessible={false} tabIndex={-1} style={StyleSheet.absoluteFill} onPress={cancels ? giveUp : undefined} />
        <View role="dialog" aria-modal style={styles.card}>
          {!cancels && (
            <Pressable role="button" aria-label="关闭" hitSlop={12} style={styles.cross} onPress={giveUp}>
              <LegacyIonicons name="ios-close" size={40} color="#B2B2B2" />
            </Pressable>
          )}
          {inputs.map((input, at) => (
            <DialogField key={input.field} {...input} autoFocus={at === first} />
          ))}
          <View style={styles.buttons}>
            {cancels && <Button type="plain" title="取消" style={styles.button} onPress={giveUp} />}
            <Button title="确定" style={styles.button} onPress={save} />
          </View>
        </View>
      </AutoOffsetKeyboardAvoidingView>
    </Form>
  );
}

const dialogStyles = styleFactory(theme => ({
  mask: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0,0,0,0.4)' },
  card: { width: '85%', maxWidth: 420, padding: theme.h_spacing_lg, borderRadius: theme.radius_lg, backgroundColor: theme.fill_base },
  cross: { alignSelf: 'flex-end', marginTop: -theme.v_spacing_md, marginBottom: -theme.v_spacing_xs },
  label: { marginBottom: theme.v_spacing_xs, fontSize: theme.font_size_base, color: theme.color_text_caption },
  input: {
    minHeight: 38,
    padding: theme.h_spacing_sm,
    borderWidth: theme.border_width_md,
    borderColor: theme.border_color_base,
    borderRadius: theme.radius_sm,
    outlineColor: theme.brand_primary,
    fontSize: theme.font_size_base,
    color: theme.color_text_base,
  },
  tall: { height: 120, textAlignVertical: 'top' },
  locked: { height: 72, backgroundColor: theme.fill_grey, color: theme.color_text_secondary },
  hint: { minHeight: 20, marginTop: 2, fontSize: theme.font_size_caption_sm, color: theme.brand_error },
  buttons: { flexDirection: 'row', gap: theme.h_spacing_md, marginTop: theme.v_spacing_xs },
  button: { flex: 1 },
}));
