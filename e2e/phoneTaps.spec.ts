/*
 * Checks how the app treats quick second taps on the phone. The time between taps is only
 * pretended: `after` moves the touch's timestamp, and `at` puts a touch where an earlier one lay.
 * Where nothing should happen there is nothing to poll for, so those checks follow a short real
 * wait.
 */
import { setTimeout as wait } from 'node:timers/promises';

import { expect } from './app';
import { shows, signIn, test } from './phone/user';

test('on the phone, too, a second tap presses nothing that the first has opened', async ({ phone }) => {
  await signIn(phone, 'demo');
  await shows(phone, '更多');
  const at = phone.press('更多');
  await shows(phone, '编辑');
  phone.press('编辑', { after: 250, at });
  await wait(100);
  expect(phone.texts()).not.toContain('完成');

  // A tap elsewhere goes through, however soon. Then the button there has become another.
  const edited = phone.press('编辑', { after: 250 });
  await shows(phone, '完成');
  phone.press('完成', { after: 250, at: edited });
  await wait(100);
  expect(phone.texts()).toContain('完成');
  // At 700 ms the tap counts as one of its own, though it lands on the same place as before.
  phone.press('完成', { after: 700, at: edited });
  await shows(phone, '编辑');
});

test('the second tap on an answer to the phone itself reaches no screen, wherever it lands', async ({ phone }) => {
  await signIn(phone, 'demo');
  await shows(phone, '报警');
  phone.press('报警');
  await shows(phone, '过滤');
  phone.press('确认');
  await expect.poll(phone.question).toContain('是否确认近一月内所有告警');
  phone.answer('取消');
  // Its timestamp lies 1000 ms after the last touch, so the spacing of touches does not explain
  // why it is ignored; the dialog's answer does. After the real wait the same tap works.
  phone.press('过滤');
  await wait(450);
  expect(phone.texts()).not.toContain('确认过滤');
  phone.press('过滤');
  await shows(phone, '确认过滤');
});

test('on the phone, too, a double tap turns a box once', async ({ phone }) => {
  const hasRepairs = () => phone.texts().some(text => /^BX\d/.test(text));
  await signIn(phone, 'demo');
  await shows(phone, '待办');
  phone.press('待办');
  await expect.poll(hasRepairs).toBe(true);
  const at = phone.press('抢修工单');
  await expect.poll(hasRepairs).toBe(false);
  phone.press('抢修工单', { after: 250, at });
  await wait(300);
  expect(hasRepairs()).toBe(false);
  phone.press('抢修工单', { after: 700, at });
  await expect.poll(hasRepairs).toBe(true);
});
