/*
 * Holds the form that all steps of the password reset share, and the parts they are built from.
 * The form wraps the stack, so phone, code and new password survive the moves between steps and
 * are sent together at the end. Steps read and write it by field name; later ones send the user
 * back to the first while the phone is empty.
 */
import { router, Stack, useFocusEffect } from 'expo-router';
import { useCallback, type ReactNode } from 'react';

import { call } from '~/core/api/call';
import { KeyboardAwareScrollView } from '~/core/device/keyboard';
import { UnknownOutcomeError } from '~/core/errors/errors';
import { asNoticeError } from '~/core/errors/errorWording';
import { Form } from '~/core/form/Form';
import { useFieldInput, type FieldOptions } from '~/core/form/useFieldInput';
import { useFieldValue } from '~/core/form/useFormValue';
import { useScreenForm } from '~/core/form/useScreenForm';
import { Input, type InputProps } from '~/core/ui/Input';

import { changePassword } from './endpoints';

const initialValues = { phone: '', verificationCode: '', password: '', confirmPassword: '' };

const signInAnew = () => router.dismissTo('/(auth)/sign-in');

/** Holds what is typed for as long as the steps are open. */
export function ResetForm() {
  const form = useScreenForm({
    initialValues,
    keeps: false,
    async onSubmit({ phone, password, verificationCode }) {
      try {
        await call(changePassword, { phone, password, valcode: verificationCode });
      } catch (error) {
        // Any other error means the change was refused or failed, so it goes on to the form and
        // the user stays on the step.
        if (!(error instanceof UnknownOutcomeError)) throw error;
        // Only a sign-in tells.
        signInAnew();
        // Thrown although the page has moved on, so that the submit does not pass for a success.
        throw asNoticeError(error, '密码修改结果未知，请先用新密码登录');
      }
      signInAnew();
    },
  });
  return (
    <Form form={form}>
      <Stack screenOptions={{ headerShown: false }} />
    </Form>
  );
}

export const ResetStep = ({ children }: { children: ReactNode }) => (
  <KeyboardAwareScrollView
    bottomOffset={16}
    keyboardShouldPersistTaps="handled"
    style={{ backgroundColor: 'white' }}
    contentContainerStyle={{ padding: 24, gap: 16 }}
  >
    {children}
  </KeyboardAwareScrollView>
);

/** A later step is of no use before the first one, as after a reload of the page. */
export function LaterStep({ children }: { children: ReactNode }) {
  // An empty phone is the initial value and stands for a first step not done.
  const isReached = useFieldValue('phone') !== '';
  // Bound to the focus, so a step lying covered in the stack does not navigate; only the one in
  // front does.
  useFocusEffect(
    useCallback(() => {
      if (!isReached) router.dismissTo('/reset-password/step0');
    }, [isReached]),
  );
  return isReached ? <ResetStep>{children}</ResetStep> : null;
}

interface ResetInputProps extends Omit<InputProps, 'value' | 'onChange'> {
  name: keyof typeof initialValues;
  field?: FieldOptions;
}

/** What is wrong with it shows when the form is sent. */
export function ResetInput({ name, field, ...props }: ResetInputProps) {
  // The caller's options come last and can override the hidden hint.
  const { input } = useFieldInput(name, { hint: false, ...field });
  return <Input {...props} value={input.value as string} onChangeText={input.onChange} onBlur={input.onBlur} />;
}
