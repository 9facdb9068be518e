import { useMutation } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useController } from 'react-hook-form';

import { call } from '~/core/api/call';
import { notifyError } from '~/core/kit/errorNotice';
import { isValidPhone } from '~/core/store/basics';
import { Button } from '~/core/ui/Button';
import { Input } from '~/core/ui/Input';

import { sendVerificationCode } from './endpoints';
import { ResetStep, useResetForm } from './ResetPasswordLayout';

/** Has a code sent to the phone. */
export function Step0() {
  const { field } = useController({ control: useResetForm().control, name: 'phone' });
  const { mutate, isPending } = useMutation({
    mutationFn: () => call(sendVerificationCode, { phone: field.value }),
    onSuccess: () => router.push('/reset-password/step1'),
    onError: error => notifyError(error),
  });
  return (
    <ResetStep>
      <Input {...field} readOnly={isPending} placeholder="请输入手机号" inputMode="tel" autoComplete="tel" maxLength={11} />
      <Button disabled={isPending || !isValidPhone(field.value)} pending={isPending} onPress={() => mutate()}>
        下一步
      </Button>
    </ResetStep>
  );
}
