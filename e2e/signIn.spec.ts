import { accept, expect, fillIn, signIn, submit, test } from './app';

test('each generation has its home, and a reload stays signed in', async ({ page }) => {
  await signIn(page, 'demo');
  await expect(page.getByRole('tab', { name: '待办' })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('tab', { name: '待办' })).toBeVisible();
});

test('an organisation with the new screens lands on theirs', async ({ page }) => {
  await signIn(page, 'demonew');
  await expect(page.getByRole('tab', { name: '应用中心' })).toBeVisible();
});

test('a refused sign-in says why and keeps what was typed', async ({ page, fault }) => {
  await accept(page);
  await fillIn(page, 'demo', 'wrong');
  await submit(page);
  await expect(page.getByText(/密码/).last()).toBeVisible();
  await expect(page.getByPlaceholder('用户名/手机号')).toHaveValue('demo');

  await page.locator('input[type=password]').fill('demo1234');
  await fault({ match: 'security', drop: true });
  await submit(page);
  await expect(page.getByText(/网络异常/).first()).toBeVisible();
});

test('without a tick at the agreement nothing is sent', async ({ page }) => {
  await accept(page);
  await fillIn(page, 'demo');
  await page.getByRole('checkbox').click();
  let sent = 0;
  page.on('request', request => (sent += request.url().includes('logon') ? 1 : 0));
  await submit(page);
  await expect(page.getByText(/同意/).first()).toBeVisible();
  expect(sent).toBe(0);
});

test('a code is asked for where the account wants one', async ({ page }) => {
  await accept(page);
  await fillIn(page, 'demomfa');
  const code = page.getByRole('textbox', { name: /验证码|MFA/ });
  await code.fill('123456');
  await submit(page);
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
});

test('a session that the server ends leads to sign-in, where the earlier name can be chosen', async ({ page, request }) => {
  await signIn(page, 'demofew');
  await request.delete('/_relay/tokens/session');
  await page.reload();
  const name = page.getByPlaceholder('用户名/手机号');
  await name.click();
  await page.getByText('demofew').click();
  await expect(name).toHaveValue('demofew');
});
