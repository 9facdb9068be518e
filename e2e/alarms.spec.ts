import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('the legacy tab is filtered, and an alarm confirmed in its detail stays confirmed', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: '报警' }).click();
  await button(page, '过滤').click();
  await expect(button(page, '确认过滤')).toBeDisabled();
  for (const name of ['未确认', '苏州恒润食品有限公司', '苏州瑞丰智能装备有限公司']) await page.getByRole('checkbox', { name }).click();
  await button(page, '确认过滤').click();
  await expect(page.getByText('未确认， 用电单位：苏州恒润食品有限公司+苏州瑞丰智能装备有限公司')).toBeVisible();

  const first = page.getByText('是否复归：').first();
  await first.click();
  await button(page, '报警确认').click();
  await expect(page.getByText('确认成功')).toBeVisible();
  await button(page, '返回').click();
  await first.click();
  await expect(button(page, '已确认')).toBeDisabled();
});

test('the new list shows the curve of an alarm, and confirms one and then all', async ({ page }) => {
  await signIn(page, 'demonew');
  await page.goto('/alarm?processed=false');
  await page.getByText('告警内容：').first().click();
  await expect(page.locator('svg text', { hasText: '00:00:00' })).toBeVisible();
  await button(page, '返回').click();

  const refreshed = page.waitForResponse(/current\/alarm\/page/);
  await button(page, '确认').first().click();
  await refreshed;
  await button(page, '全部确认').click();
  await expect(page.getByText('暂无数据，切换筛选条件重试')).toBeVisible();
  await button(page, '移除未确认').click();
  await expect(page.getByText('已确认').first()).toBeVisible();
});

test.describe('with notifications allowed', () => {
  test.use({ permissions: ['notifications'] });

  test('a breaker that is opened from afar pushes an alarm, which leads to the list', async ({ page }) => {
    await signIn(page);
    await page.goto('/Monitor');
    await page.getByRole('tab', { name: '状态' }).click();
    await page.getByTestId('GEN_STATE').click();
    await button(page, '断开').click();
    await page.getByText('严重告警：10kV进线柜 断路器分闸').click({ timeout: 10_000 });
    await expect(page.getByText('10kV进线柜 断路器分闸', { exact: true })).toBeVisible();
  });
});
