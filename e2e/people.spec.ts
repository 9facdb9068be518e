import { accept, expect, fillIn, openAbove, signIn, submit, test } from './app';

test('a forgotten password is replaced in three steps', async ({ page }) => {
  await accept(page);
  await page.getByText('忘记密码').click();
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
  await next();

  await fillIn(page, 'KV0007');
  await submit(page);
  await expect(page.getByText('用户名或密码错误').first()).toBeVisible();
  await page.locator('input[type=password]').fill('better-1');
  await submit(page);
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
});

test('who deletes the account is signed out, and the old sign-in opens nothing', async ({ page, browser, baseURL }) => {
  await page.clock.install();
  await signIn(page, 'KV0031');
  const earlier = await page.context().storageState({ indexedDB: true });
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByText('注销账号').click();
  await expect(page.getByRole('button', { name: '已知晓，确认注销' })).toBeDisabled();
  await page.clock.runFor(10_000);
  await page.getByRole('button', { name: '已知晓，确认注销' }).click();
  await page.getByText('注销', { exact: true }).click();
  await expect(page.getByText('账号【KV0031】已注销')).toBeVisible();
  await page.getByText('确定', { exact: true }).click();
  await expect(page.getByPlaceholder('用户名/手机号')).toBeVisible();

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
  await expect(page.getByText('历史告警')).toBeVisible();
  await expect(page.getByText('隐患排查')).toBeHidden();
});

test('somebody three levels down, and a device, are found by their names', async ({ page }) => {
  await signIn(page);
  const find = async (screen: string, name: string, above: string) => {
    await openAbove(page, '(app)', '(legacy)', screen);
    await page.getByPlaceholder('搜索').filter({ visible: true }).fill(name);
    await expect(page.getByRole('treeitem', { name: above })).toBeVisible();
    await page.getByRole('treeitem', { name }).first().click();
    await expect(page).not.toHaveURL(new RegExp(screen));
  };
  await find('PickOrganization', '陈志远', '运维一班');
  await find('PickDevice', '恒润食品集中器', '低压室');
});
