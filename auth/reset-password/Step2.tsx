import { useMutation } from '@tanstack/react-query';
import { router } from 'expo-router';
import { Controller } from 'react-hook-form';

import { call } from '~/core/api/call';
import { notifyPromise } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { Button } from '~/core/ui/Button';
import { Input } from '~/core/ui/Input';
import { Text } from '~/core/ui/Text';

import { changePassword } from './endpoints';
import { LaterStep, useResetForm, type ResetValues } from './ResetPasswordLayout';

const fields = [
  { name: 'password', placeholder: '请输入新密码' },
  { name: 'confirmPassword', placeholder: '请确认新密码' },
] as const;

/** What is wrong with the new password, one line for each field. */
export function checkPassword({ password, confirmPassword }: Pick<ResetValues, 'password' | 'confirmPassword'>) {
  const problems: string[] = [];
  if (!password.trim()) problems.push('新密码 必填');
  else if (password.length < 6) problems.push('新密码 长度必须大于6');
  else if (password.length > 20) problems.push('新密码 长度必须小于20');
  if (!confirmPassword.trim()) problems.push('确认密码 必填');
  else if (confirmPassword !== password) problems.push('确认密码不一致');
  return problems.join('\n');
}

/** Takes the new password and leads back to sign-in. */
export function Step2() {
  const { control, getValues } = useResetForm();
  const { mutateAsync, isPending } = useMutation({
    mutationFn: async () => {
      const { phone, password, verificationCode } = getValues();
      await call(changePassword, { phone, password, valcode: verificationCode });
      router.dismissTo('/(auth)/sign-in');
    },
  });
  const submit = () => {
    const problems = checkPassword(getValues());
    if (problems) Messager.error(problems);
    else void notifyPromise(mutateAsync(), { successText: '密码修改成功，请使用新密码登录' });
  };
  return (
    <LaterStep>
      {fields.map(({ name, placeholder }) => (
        <Controller
          key={name}
          control={control}
          name={name}
          render={({ field }) => (
            <Input {...field} readOnly={isPending} placeholder={placeholder} secureTextEntry autoComplete="new-password" />
          )}
        />
      ))}
      <Text className="text-sm text-muted-foreground">*密码为6-20位字母、数字、字符</Text>
      <Button disabled={isPending} pending={isPending} onPress={submit}>
        下一步
      </Button>
    </LaterStep>
  );
}
