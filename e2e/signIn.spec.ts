/*
 * Checks how a session begins, is refused, ends and recovers. Tests that need a session call
 * signIn, while those about the form itself go through accept, fillIn and submit in that order.
 * Server trouble is arranged before the action that meets it, either with the fault fixture or by
 * deleting tokens at the relay, and the page is then judged by what it shows or sends.
 */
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
  await expect(page.getByText('用户名或密码错误').first()).toBeVisible();
  // With the right password in place, the failures that follow can come only from the arranged
  // faults. The name is not typed again, so the last check shows that it survived them all.
  await page.locator('input[type=password]').fill('demo1234');

  const login = page.getByRole('button', { name: '登录', exact: true });
  for (const [says, trouble] of [
    ['接口数据不匹配', { status: 200, reply: '<html>', times: 1 }],
    ['服务器开小差了', { status: 502, reply: '<html>', times: 1, delay: 3000 }],
    ['网络异常', { drop: true }],
  ] as const) {
    await fault({ match: 'passport/login', ...trouble });
    await login.click();
    // Only the delayed reply leaves enough time to see the button disabled while the call is
    // running.
    if ('delay' in trouble) await expect(login).toBeDisabled();
    await expect(page.getByText(says).first()).toBeVisible();
  }
  await expect(page.getByPlaceholder('用户名/手机号')).toHaveValue('demo');
});

test('without a tick at the agreement nothing is sent', async ({ page }) => {
  await accept(page);
  await fillIn(page, 'demo');
  // In other tests the same two helpers are enough for a sign-in, so the box is ticked by now and
  // this click clears it.
  await page.getByRole('checkbox').click();
  let sent = 0;
  // Counting starts before the submit, and the total is read only after the message has appeared.
  page.on('request', request => (sent += request.url().includes('passport') ? 1 : 0));
  await submit(page);
  await expect(page.getByText('请阅读并同意以上协议')).toBeVisible();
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

test('who signs out can sign in again, by choosing the earlier name', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByText('退出登录').click();
  const name = page.getByPlaceholder('用户名/手机号');
  await name.click();
  await page.getByText('demo', { exact: true }).click();
  // This has to be checked before fillIn, which enters the name itself and would hide a choice
  // that did nothing.
  await expect(name).toHaveValue('demo');
  await fillIn(page, 'demo');
  await submit(page);
  await expect(page.getByRole('tab', { name: '待办' })).toBeVisible();
});

test('a session that the server ends leads to sign-in from the screen that notices', async ({ page, request }) => {
  await signIn(page);
  await page.getByRole('tab', { name: '我的' }).click();
  await request.delete('/_relay/tokens/session');
  // A late call of the home may notice first, and then the tab is gone. A click on one that has left the page would load its address.
  await page.getByRole('tab', { name: '待办' }).evaluateAll(tabs => tabs.forEach(tab => tab.isConnected && (tab as HTMLElement).click()));
  // Several calls may be refused for the same ended session, yet the message must stand there
  // exactly once.
  await expect(page.getByText('登录已失效，请重新登录')).toHaveCount(1);
  await expect(page.getByPlaceholder('用户名/手机号')).toBeVisible();
});

test('a start that finds only half of the login asks for a new one', async ({ page }) => {
  await signIn(page);
  // The text breaks off inside the JSON, so it cannot be parsed. The reload makes the app start
  // from it.
  await page.evaluate(() => localStorage.setItem('store:auth', '{"state":'));
  await page.reload();
  await expect(page.getByPlaceholder('用户名/手机号')).toBeVisible();
});

test('a service token that is rejected is replaced once, and nobody notices', async ({ page, request }) => {
  await signIn(page);
  // A call of the home may still be on its way and be refused first, by the oldest back end in a header under status 200.
  const refused: string[] = [];
  const fetched: string[] = [];
  page.on('response', reply => {
    // A missing replycode header counts as '0000'. A reply with status 200 and replycode '0001' is
    // therefore refused, while a plain 200 is not.
    if (reply.status() === 401 || (reply.headers().replycode ?? '0000') !== '0000') refused.push(reply.url());
    if (reply.url().includes('service-token/build')) fetched.push(reply.url());
  });
  await request.delete('/_relay/tokens/service');
  await page.getByRole('tab', { name: '资讯' }).click();
  await expect(page.getByText(/阅读$/).first()).toBeVisible();
  // Without a refusal the test would prove nothing about replacement. Exactly one build request
  // shows that calls refused together share one new token.
  expect(refused).not.toEqual([]);
  expect(fetched).toHaveLength(1);
});
