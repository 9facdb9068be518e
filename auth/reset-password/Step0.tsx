/*
 * Draws the first step of the reset: it takes the phone number into the shared form, requests the
 * code and moves on to the next step. The button opens only for a valid number, and input and
 * button are locked while the request runs.
 */
import { useMutation } from '@tanstack/react-query';
import { router } from 'expo-router';

import { call } from '~/core/api/call';
import { useFieldValue } from '~/core/form/useFormValue';
import { notifyError } from '~/core/kit/errorNotice';
import { isValidPhone } from '~/core/tools/basics';
import { Button } from '~/core/ui/Button';

import { sendVerificationCode } from './endpoints';
import { ResetInput, ResetStep } from './ResetForm';

/** Has a code sent to the phone. */
export function Step0() {
  const phone = useFieldValue<string>('phone');
  // Only a successful request leads on. After a failure the user sees a notice and can press again
  // with the number still there.
  const { mutate, isPending } = useMutation({
    mutationFn: () => call(sendVerificationCode, { phone }),
    onSuccess: () => router.push('/reset-password/step1'),
    onError: error => notifyError(error),
  });
  return (
    <ResetStep>
      <ResetInput
        name="phone"
        field={{ rules: { required: true, type: 'phone' } }}
        readOnly={isPending}
        placeholder="请输入手机号"
        inputMode="tel"
        autoComplete="tel"
      />
      <Button disabled={isPending || !isValidPhone(phone)} pending={isPending} onPress={() => mutate()}>
        下一步
      </Button>
    </ResetStep>
  );
}
