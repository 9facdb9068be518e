/*
 * Covers what concerns accounts and people: replacing a password, deleting an account, showing
 * only what a user may open, and finding somebody in the tree of the picker. The account tests
 * each use a user of their own, because they change it for good. They make the wrong entry or the
 * old state fail before or after the right one passes, so a check that lets everything through
 * would be noticed.
 */
import { accept, expect, fillIn, signIn, submit, test } from './app';
import { controlsOf } from './controlsOf';

test('a forgotten password is replaced in three steps, and a lost reply leads to the sign-in as well', async ({ page, fault }) => {
  await accept(page);
  await page.getByText('忘记密码').click();
  // Each step has a button of this name, and earlier steps may still be in the page, so the last
  // one is pressed.
  const next = () => page.getByRole('button', { name: '下一步' }).last().click();
  await page.getByPlaceholder('请输入手机号').fill('13800000007');
  await next();
  const code = page.getByPlaceholder('请输入验证码');
  await code.fill('654321');
  await next();
  await expect(page.getByText('验证码错误').first()).toBeVisible();
  await code.fill('123456');
  await next();
  await page.getByPlaceholder('请输入新密码').fill('better-1');
  const again = page.getByPlaceholder('请确认新密码');
  await again.fill('better-2');
  await next();
  await expect(page.getByText('确认密码不一致').first()).toBeVisible();
  await again.fill('better-1');
  // The server does its work and only the reply is lost. The app can't know the outcome, so it has
  // to say so and lead to the sign-in.
  await fault({ match: 'changepsd', after: true, drop: true, times: 1 });
  await next();
  await expect(page.getByText('密码修改结果未知，请先用新密码登录')).toBeVisible();

  // The password that fillIn enters is refused now and the new one accepted, which proves that the
  // change was made in spite of the lost reply.
  await fillIn(page, 'KV0007');
  await submit(page);
  await expect(page.getByText('用户名或密码错误').first()).toBeVisible();
  await page.locator('input[type=password]').fill('better-1');
  await submit(page);
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
});

test('who deletes the account is signed out, and the old sign-in opens nothing', async ({ page, browser, baseURL }) => {
  // The clock is replaced before the app loads, so the waiting time below can be skipped instead
  // of sat through.
  await page.clock.install();
  await signIn(page, 'KV0031');
  // Copies the signed-in state, with IndexedDB, while the account still exists. Without that
  // option the copy would leave the database out.
  const earlier = await page.context().storageState({ indexedDB: true });
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByText('注销账号').click();
  await expect(page.getByRole('button', { name: '已知晓，确认注销' })).toBeDisabled();
  // Ten seconds pass on the page's clock, after which the disabled button has to accept a press.
  await page.clock.runFor(10_000);
  await page.getByRole('button', { name: '已知晓，确认注销' }).click();
  await page.getByText('注销', { exact: true }).click();
  await expect(page.getByText('账号【KV0031】已注销')).toBeVisible();
  await page.getByText('确定', { exact: true }).click();
  await expect(page.getByPlaceholder('用户名/手机号')).toBeVisible();

  // A fresh context with the copied state stands for a device that never heard of the deletion. It
  // must end at the sign-in form, so the refusal comes from the server's side.
  const old = await browser.newContext({ baseURL, storageState: earlier });
  const restored = await old.newPage();
  await restored.goto('/');
  await expect(restored.getByPlaceholder('用户名/手机号')).toBeVisible();
  await old.close();
});

test('tabs, dashboards and services are those that the user may open', async ({ page }) => {
  await signIn(page, 'demolimited');
  await expect(page.getByRole('tab', { name: '光伏运营' })).toBeVisible();
  await expect(page.getByRole('tab', { name: '配电运维' })).toBeHidden();
  await page.getByRole('tab', { name: '应用中心' }).click();
  // Waits for a service that is allowed before looking for one that isn't: on a page still
  // loading, the second check would pass for nothing.
  await expect(page.getByText('历史告警')).toBeVisible();
  await expect(page.getByText('隐患排查')).toBeHidden();
});

test('somebody three levels down, and a device, are found by their names', async ({ page }) => {
  const { text, button, box } = controlsOf(page);
  // The entry above the match has to be shown as well, so that namesakes can be told apart. The
  // address is checked before and after, as the pick itself must close the picker.
  const find = async (name: string, above: string) => {
    await expect(page).toHaveURL(/Pick/);
    await page.getByPlaceholder('搜索').filter({ visible: true }).last().fill(name);
    await expect(page.getByRole('treeitem', { name: above })).toBeVisible();
    await page.getByRole('treeitem', { name }).first().click();
    await expect(page).not.toHaveURL(/Pick/);
  };
  await signIn(page);
  await text('缺陷').click();
  await button('新增').click();
  await box('安排消缺人').click();
  await find('何雨桐', '运维一班');
  await expect(box('安排消缺人')).toContainText('何雨桐');
  await box('设备名称').click();
  await find('恒润食品集中器', '低压室');
  await expect(box('设备名称')).toContainText('恒润食品集中器');
});
