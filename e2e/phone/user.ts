/*
 * Gives each test a phone of its own, and the first steps on it: accepting the terms, then signing
 * in. Once the test is over the phone is closed, and any failure it has collected fails the test,
 * even if the test's own checks passed.
 */
import { expect, test as base } from '../app';
import { type Phone, startPhone } from './phone';

export const test = base.extend<{ phone: Phone }>({
  phone: async ({ backEnd }, provide) => {
    const phone = startPhone(backEnd);
    await provide(phone);
    phone.close();
    expect(phone.failures).toEqual([]);
  },
});

/**
 * Polls, since drawings come in later turns. Neither the order of the texts nor others beside them
 * matter.
 */
export const shows = (phone: Phone, ...texts: string[]) => expect.poll(phone.texts).toEqual(expect.arrayContaining(texts));

export async function accept(phone: Phone) {
  await shows(phone, '同意并进入');
  phone.press('同意并进入');
  await shows(phone, '账号', '密码');
}

export async function signIn(phone: Phone, user: string) {
  await accept(phone);
  phone.write(0, user);
  phone.write(1, 'demo1234');
  phone.press('同意以上协议');
  // The tick must be drawn before the next press, which otherwise could still meet the form
  // without consent.
  await expect.poll(() => phone.find('同意以上协议').props.accessibilityState).toMatchObject({ checked: true });
  phone.press('登录');
}
