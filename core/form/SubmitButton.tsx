import type { ViewStyle } from 'react-native';

import { Button, type ButtonProps } from '~/core/kit/Button';
import { notifyPromise } from '~/core/kit/errorNotice';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useIsShown } from '~/core/tools/reactHooks';

import { useFormInstance } from './Form';
import { useFormStateExternal } from './FormSpyExternal';
import { waitForUploads } from './submit';

export interface FootAction {
  title: string;
  /** The word in the toasts; the title unless given. */
  operation?: string;
  /** Values that no row shows, by which the service knows this button. */
  sets?: Readonly<Record<string, unknown>>;
}

const watched = { subscription: { submitting: true } };

/** The wide button at the foot of a form. Unlike those of the header it sends an unchanged form, and for a broken rule scrolls to its row. */
export function SubmitButton({
  title,
  operation = title,
  sets = {},
  style,
  disabled,
  ...looks
}: FootAction & Pick<ButtonProps, 'type' | 'style' | 'disabled'>) {
  const styles = useThemedStyles(footStyles, []);
  const form = useFormInstance();
  const isSending = useFormStateExternal(form, watched)?.submitting;
  const isShown = useIsShown();
  const [press, isPressed] = useOneAtATime(async () => {
    // A photo that is required may still be on its way.
    if (!(await waitForUploads(form, isShown)) || form.getState().submitting) return;
    for (const [name, value] of Object.entries(sets)) form.preset(name, value);
    const submission = form.submit();
    if (submission) await notifyPromise(submission, operation);
    else form.revealError();
  });
  return (
    <Button
      {...looks}
      title={title}
      loading={isPressed}
      disabled={disabled || isPressed || isSending}
      style={StyleSheet.compose<ViewStyle>(styles.button, style)}
      onPress={() => void press()}
    />
  );
}

const footStyles = styleFactory(theme => ({ button: { marginHorizontal: theme.h_spacing_lg, marginVertical: theme.v_spacing_md } }));
