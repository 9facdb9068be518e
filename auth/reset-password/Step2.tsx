/*
 * Draws the two fields for a new password and submits the form that holds them. Both inputs write
 * under their `name` into the surrounding form, whose instance the button's press submits. While
 * that runs, the form's submitting state makes the fields read-only and disables the button.
 */
import { useFormInstance } from '~/core/form/Form';
import { useFormStateExternal } from '~/core/form/FormSpyExternal';
import { submit } from '~/core/form/submit';
import type { FieldOptions } from '~/core/form/useFieldInput';
import { Button } from '~/core/ui/Button';
import { Text } from '~/core/ui/Text';

import { LaterStep, ResetInput } from './ResetForm';

const password: FieldOptions = { rules: { required: true, range: [6, 20] }, fieldName: '新密码' };
const confirmPassword: FieldOptions = {
  rules: { required: true },
  fieldName: '确认密码',
  // `undefined` lets the value pass: 'abc123' against 'abc124' gives the message, equal values
  // give nothing.
  validate: (value, values) => (value === values.password ? undefined : '确认密码不一致'),
};

/**
 * Declared outside the component, so each render hands over the same object.
 */
const submitting = { submitting: true };
const masked = { secureTextEntry: true, autoComplete: 'new-password' } as const;

/** Takes the new password and leads back to sign-in. */
export function Step2() {
  const form = useFormInstance();
  const isSending = useFormStateExternal(form, { subscription: submitting })?.submitting;
  const send = () => void submit(form, { successText: '密码修改成功，请使用新密码登录' });
  return (
    <LaterStep>
      <ResetInput {...masked} readOnly={isSending} name="password" field={password} placeholder="请输入新密码" />
      <ResetInput {...masked} readOnly={isSending} name="confirmPassword" field={confirmPassword} placeholder="请确认新密码" />
      <Text className="text-sm text-muted-foreground">*密码为6-20位字母、数字、字符</Text>
      <Button disabled={isSending} pending={isSending} onPress={send}>
        下一步
      </Button>
    </LaterStep>
  );
}
