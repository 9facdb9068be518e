/*
 * Watches the name in the sign-in form, asks whether that account needs a code, and draws the
 * input for it if so. The answer lives in the query cache under the name, where the form's check
 * and the submit look as well.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useWatch, type Control } from 'react-hook-form';

import { queryIsmfaEnabled } from '~/core/session/queries';
import { FormField } from '~/core/ui/FormField';
import { FormControl } from '~/core/ui/FormItem';
import { Input } from '~/core/ui/Input';

import type { LoginValues } from './loginForm';
import { LoginItem } from './LoginItem';

/** Shown while the named account asks for a code. Nothing is asked for a name that is still being typed. */
export function MFAInputField({ control, isNaming }: { control: Control<LoginValues>; isNaming: boolean }) {
  const username = useWatch({ control, name: 'username' });
  const isNamed = username.trim() !== '';
  // Until the answer for a new name is in, the one for the last name stands, so the field doesn't
  // vanish and come back with each edit.
  const { data: isNeeded } = useQuery({
    ...queryIsmfaEnabled(username),
    enabled: isNamed && !isNaming,
    placeholderData: keepPreviousData,
  });
  // A blank name is tested on its own, since the kept answer may still say yes.
  if (!isNamed || !isNeeded) return null;
  return (
    <FormField
      control={control}
      name="mfa"
      render={({ field }) => (
        <LoginItem label="MFA 动态安全码">
          <FormControl focusable>
            <Input {...field} returnKeyType="next" inputMode="numeric" autoComplete="one-time-code" placeholder="请输入动态验证码" />
          </FormControl>
        </LoginItem>
      )}
    />
  );
}
