/*
 * Runs the Android bundle in the simulated phone, without a browser, and reads the texts it shows.
 * After sign-in the tests wait for the home, then open addresses, press, write and go back as a
 * user would. At the end, the legs of the tour are walked by a guide made for the phone, each as a
 * test of its own.
 */
import { execFileSync } from 'node:child_process';

import { expect } from './app';
import { bundle } from './phone/phone';
import { accept, shows, signIn, test } from './phone/user';
import { phoneGuide } from './tour/phoneGuide';
import { legs, walk } from './tour/tour';

// The first entry is the user, the rest are the texts that this user's home has to show.
for (const [user, ...home] of [
  ['demo', '一键报修', '首页', '待办', '资讯', '我的'],
  ['demonew', '配电运维', '光伏运营', '我的'],
] as const) {
  test(`the Android bundle leads ${user} over consent and sign-in to the home`, async ({ phone }) => {
    await signIn(phone, user);
    await shows(phone, ...home);
  });
}

test('the compiler of the phone takes the bundle', () => {
  const system = process.platform === 'darwin' ? 'osx-bin' : 'linux64-bin';
  // The result is thrown away, as only acceptance counts: execFileSync throws if the compiler ends
  // with an error, and that fails the test.
  execFileSync(`node_modules/hermes-compiler/hermesc/${system}/hermesc`, ['-emit-binary', '-O0', '-w', '-out', '/dev/null', bundle()]);
});

test('the phone opens a screen by its address, and its back key leads home', async ({ phone }) => {
  await signIn(phone, 'demo');
  await shows(phone, '一键报修', '更多');
  phone.open('/PrivacyAndPermissions');
  await shows(phone, '撤回同意隐私政策');
  phone.back();
  await expect.poll(phone.texts).not.toContain('撤回同意隐私政策');
});

test('a check-in needs no more than the rough location', async ({ phone }) => {
  await signIn(phone, 'demo');
  await shows(phone, '一键报修', '更多');
  phone.open('/CheckIn');
  // The place is part of a longer text, so the texts are joined before searching. On a list,
  // toContain would demand an equal entry.
  await expect.poll(() => phone.texts().join()).toContain('江苏省苏州市');
  phone.press('签到');
  await shows(phone, '提交');
  phone.press('提交');
  await shows(phone, '今日你已签到1次');
});

test("the phone's back key asks before it leaves what was typed", async ({ phone }) => {
  await signIn(phone, 'demo');
  await shows(phone, '一键报修', '更多');
  phone.open('/Flaw');
  await shows(phone, '缺陷描述及现象');
  phone.write(0, '屋顶渗水');
  phone.back();
  await expect.poll(phone.question).toContain('是否放弃修改');
  // Staying must keep the question alive: the second press of the back key has to ask again, and
  // only 放弃 closes the screen.
  phone.answer('继续编辑');
  await shows(phone, '缺陷描述及现象');
  phone.back();
  await expect.poll(phone.question).toContain('是否放弃修改');
  phone.answer('放弃');
  await expect.poll(phone.texts).not.toContain('缺陷描述及现象');
});

for (const { name, stops, user, hasConsented } of legs) {
  test(`the phone shows ${name}`, async ({ phone }) => {
    test.slow();
    await shows(phone, '同意并进入');
    // Three starts are possible: without consent the leg begins on the consent screen, with
    // consent but no user after accepting, and with a user on the signed-in home.
    if (hasConsented) await (user ? signIn(phone, user).then(() => shows(phone, '我的')) : accept(phone));
    // The callback hands over the failures since the last call and empties the list, so none is
    // counted at two stops.
    expect(await walk(await phoneGuide(phone), stops, () => phone.failures.splice(0))).toEqual([]);
  });
}
