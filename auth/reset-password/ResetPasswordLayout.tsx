import { router, Stack, useFocusEffect } from 'expo-router';
import { useCallback, type ReactNode } from 'react';
import { useForm, useFormContext } from 'react-hook-form';
import { KeyboardAwareScrollView } from 'react-native-keyboard-controller';

import { Form } from '~/core/ui/Form';

export interface ResetValues {
  phone: string;
  verificationCode: string;
  password: string;
  confirmPassword: string;
}

const defaultValues: ResetValues = { phone: '', verificationCode: '', password: '', confirmPassword: '' };

/** Holds what is typed for as long as the steps are open. */
export function ResetPasswordLayout() {
  const form = useForm({ defaultValues });
  return (
    <Form {...form}>
      <Stack screenOptions={{ headerShown: false }} />
    </Form>
  );
}

export const useResetForm = () => useFormContext<ResetValues>();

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
  const { phone } = useResetForm().getValues();
  useFocusEffect(
    useCallback(() => {
      if (!phone) router.dismissTo('/reset-password/step0');
    }, [phone]),
  );
  return phone ? <ResetStep>{children}</ResetStep> : null;
}
