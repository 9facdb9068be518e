import { execFileSync } from 'node:child_process';
import { readdirSync, readFileSync } from 'node:fs';

import { expect, test as base } from './app';
import { bundle, startPhone } from './phone/phone';

type Phone = ReturnType<typeof startPhone>;

const test = base.extend<{ phone: Phone }>({
  phone: async ({ backEnd }, provide) => {
    const phone = startPhone(backEnd);
    await provide(phone);
    phone.close();
    expect(phone.failures).toEqual([]);
  },
});

const shows = (phone: Phone, ...texts: string[]) => expect.poll(phone.texts).toEqual(expect.arrayContaining(texts));

async function signIn(phone: Phone, user: string) {
  await shows(phone, '同意并进入');
  phone.press('同意并进入');
  await shows(phone, '账号', '密码');
  phone.write(0, user);
  phone.write(1, 'demo1234');
  phone.press('同意以上协议');
  await expect.poll(() => phone.find('同意以上协议').props.accessibilityState).toMatchObject({ checked: true });
  phone.press('登录');
}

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
  execFileSync(`node_modules/hermes-compiler/hermesc/${system}/hermesc`, ['-emit-binary', '-O0', '-w', '-out', '/dev/null', bundle()]);
});

/** The screens that stand in the bundle, by the names under which others open them. */
const built = readdirSync('routes/(app)/(legacy)', { encoding: 'utf8' })
  .filter(file => /^[A-Z]\w*\.tsx$/.test(file) && !readFileSync(`routes/(app)/(legacy)/${file}`, 'utf8').includes('Placeholder'))
  .map(file => file.replace('.tsx', ''));

test('the phone opens every screen by its address, and goes back', async ({ phone }) => {
  await signIn(phone, 'demo');
  await shows(phone, '一键报修', '更多');
  const count = () => phone.views().filter(({ name }) => name === 'RNSScreen').length;
  const atHome = count();
  for (const name of built) {
    phone.open(`/${name}`);
    await expect.poll(count, name).toBeGreaterThan(atHome);
    expect(phone.failures, name).toEqual([]);
    phone.back();
    await expect.poll(count, `back from ${name}`).toBe(atHome);
  }
});
