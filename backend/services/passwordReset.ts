/*
 * Resets a password by phone number in three calls. Nothing is remembered from one call to the
 * next, so the last one has to bring phone, code and password together and checks the code again.
 */
import { z } from 'zod';

import type { Handler } from '../answer';
import { rest } from '../rest';
import { CODE, setPassword } from '../world/accounts';
import { findUserByMobile } from '../world/organisations';

const done = { status: 1, msg: '操作成功' };
const failed = (msg: string) => ({ status: 0, msg });

/** By the request's `type`: a text message with a code, the check of that code, the new password. */
const steps: Record<string, Handler> = {
  createchangepsdvalcode: ({ text }) => (findUserByMobile(text('phone')) ? done : failed('该手机号未注册')),
  valValcode: ({ args }) => (args.valcode === CODE ? done : failed('验证码错误')),
  changepsd: ({ args, read }) => {
    const { phone, password } = read({ phone: z.string(), password: z.string().min(6).max(20) });
    const user = findUserByMobile(phone);
    // An unknown number gets the same answer as a wrong code.
    if (!user || args.valcode !== CODE) return failed('验证码错误');
    setPassword(user, password);
    return done;
  },
};

export default () => {
  rest.on('rest-service/newenergy/register', steps, { open: true });
};
