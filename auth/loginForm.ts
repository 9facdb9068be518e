import type { FieldErrors, Resolver } from 'react-hook-form';

import { getUserAccessibleErrorMessage } from '~/core/errors/userAccessible';
import { queryClient } from '~/core/query/queryClient';
import { queryIsmfaEnabled } from '~/core/session/queries';

export interface LoginValues {
  username: string;
  password: string;
  agree: boolean;
  mfa: string;
}

export const noLogin: LoginValues = { username: '', password: '', agree: false, mfa: '' };

export const reasonOf = (error: unknown) => getUserAccessibleErrorMessage(error) || '登录失败';

const required: Partial<Record<keyof LoginValues, string>> = {
  username: '请输入用户名',
  password: '请输入密码',
  agree: '请阅读并同意以上协议',
};

/** Why a code is missing, if one is. An account whose status can't be learnt must not pass for one without a code. */
async function checkMfa({ username, mfa }: LoginValues) {
  if (!username || mfa) return undefined;
  try {
    const isNeeded = await queryClient.fetchQuery(queryIsmfaEnabled(username));
    return isNeeded ? { type: 'required', message: '该用户已开启MFA动态验证，请输入动态验证码' } : undefined;
  } catch (error) {
    return { type: UNKNOWN_MFA, message: reasonOf(error) };
  }
}

/** The error of `mfa` when it could not be found out whether a code is needed. */
export const UNKNOWN_MFA = 'unknown';

export const resolveLogin: Resolver<LoginValues> = async values => {
  const errors: FieldErrors<LoginValues> = {};
  for (const [field, message] of Object.entries(required)) {
    if (!values[field as keyof LoginValues]) errors[field as keyof LoginValues] = { type: 'required', message };
  }
  const mfa = values.agree ? await checkMfa(values) : undefined;
  if (mfa) errors.mfa = mfa;
  return Object.keys(errors).length ? { values: {}, errors } : { values, errors: {} };
};
