/*
 * Puts a cancel and a save button under a form. Both work on their surroundings: saving submits
 * the nearest form with the given texts, and cancelling closes the screen without submitting.
 */
import { View } from 'react-native';

import { useFormInstance } from '~/core/form/Form';
import { submit, type SubmitOptions } from '~/core/form/submit';
import { Button } from '~/core/kit/Button';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useClose } from '~/core/navigation/useClose';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import { ACCENT } from './looks';

/** 取消 and 保存 below the form around. */
export function SaveBar({ texts, disabled }: { texts: SubmitOptions; disabled?: boolean }) {
  const styles = useThemedStyles(barStyles, []);
  const form = useFormInstance();
  const close = useClose();
  // `isSaving` disables 保存 until the submit has ended, so one form is not sent twice; 取消 stays
  // usable meanwhile.
  const [save, isSaving] = useOneAtATime(() => submit(form, texts));
  return (
    <SafeAreaView style={styles.bar}>
      <View style={styles.buttons}>
        <Button type="plain" title="取消" style={styles.button} onPress={close} />
        <Button title="保存" color={ACCENT} disabled={disabled || isSaving} style={styles.button} onPress={() => void save()} />
      </View>
    </SafeAreaView>
  );
}

/**
 * Equal `flex` gives both buttons half of the row, whatever their titles.
 */
const barStyles = styleFactory(theme => ({
  bar: { marginTop: theme.v_spacing_sm, backgroundColor: theme.fill_base },
  buttons: { flexDirection: 'row', gap: theme.h_spacing_lg, padding: theme.h_spacing_lg },
  button: { flex: 1 },
}));
