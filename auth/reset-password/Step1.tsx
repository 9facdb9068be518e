/*
 * Draws the second step of the reset: it shows the number the code went to, checks the typed code
 * with the back end and then opens the step for the new password. The code stays in the shared
 * form, because the final change sends it again. A separate button requests a new code and keeps
 * its own pending state and countdown, so it does not lock the check.
 */
import { useMutation } from '@tanstack/react-query';
import { router } from 'expo-router';
import { View } from 'react-native';

import { call } from '~/core/api/call';
import { useFieldValue } from '~/core/form/useFormValue';
import { notifyError } from '~/core/kit/errorNotice';
import { useTheme } from '~/core/kit/Provider';
import { useCountdown } from '~/core/state/useCountdown';
import { Button } from '~/core/ui/Button';
import { Text } from '~/core/ui/Text';

import { sendVerificationCode, verifyVerificationCode } from './endpoints';
import { LaterStep, ResetInput } from './ResetForm';

/** Checks the code that was sent. */
export function Step1() {
  const phone = useFieldValue<string>('phone');
  const code = useFieldValue<string>('verificationCode');
  const { brand_important } = useTheme();
  const { mutate, isPending } = useMutation({
    // An empty field is sent as undefined and not as an empty string.
    mutationFn: () => call(verifyVerificationCode, { phone, valcode: code || undefined }),
    onSuccess: () => router.push('/reset-password/step2'),
    onError: error => notifyError(error),
  });
  return (
    <LaterStep>
      <Text>
        短信验证码已发送至手机<Text style={{ color: brand_important }}>{phone}</Text>
      </Text>
      <View className="flex-row items-center rounded-md border border-input">
        <ResetInput
          name="verificationCode"
          readOnly={isPending}
          placeholder="请输入验证码"
          inputMode="numeric"
          autoComplete="one-time-code"
          className="min-w-0 flex-1 border-0"
        />
        <ResendVerificationCode phone={phone} />
      </View>
      <Button disabled={isPending} pending={isPending} onPress={() => mutate()}>
        下一步
      </Button>
    </LaterStep>
  );
}

function ResendVerificationCode({ phone }: { phone: string }) {
  // Starts when the step opens, since the first step has just had a code sent, and starts over
  // after each successful resend. A failed one leaves the countdown at zero, so the button can be
  // pressed again at once.
  const [remaining, restart] = useCountdown(60_000);
  const { mutate, isPending } = useMutation({
    mutationFn: () => call(sendVerificationCode, { phone }),
    onSuccess: restart,
    onError: error => notifyError(error),
  });
  return (
    <Button variant="link" size="sm" disabled={isPending || remaining > 0} pending={isPending} onPress={() => mutate()}>
      {remaining > 0 ? `${Math.round(remaining / 1000)}秒后可重新发送` : '重新发送验证码'}
    </Button>
  );
}
