import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';
import { pause } from './doubleTap';

test('the legacy tab is filtered, and an alarm confirmed in its detail stays confirmed', async ({ page }) => {
  const { button } = controlsOf(page);
  await signIn(page);
  await page.getByRole('tab', { name: '报警' }).click();
  await button('过滤').click();
  await expect(button('确认过滤')).toBeDisabled();
  for (const name of ['未确认', '苏州恒润食品有限公司', '苏州瑞丰智能装备有限公司']) await page.getByRole('checkbox', { name }).click();
  await button('确认过滤').click();
  await expect(page.getByText('未确认， 用电单位：苏州恒润食品有限公司+苏州瑞丰智能装备有限公司')).toBeVisible();

  const first = page.getByText('是否复归：').first();
  await first.click();
  await button('报警确认').click();
  await expect(page.getByText('确认成功')).toBeVisible();
  await button('返回').click();
  await first.click();
  await expect(button('已确认')).toBeDisabled();
});

test('the new list shows the curve of an alarm, and confirms one and then all', async ({ page }) => {
  const { button, text } = controlsOf(page);
  await signIn(page, 'demonew');
  await page.getByRole('tab', { name: '工作台' }).click();
  await text('实时告警').click();
  await button('筛选').click();
  await text('未确认').click();
  await button('确定').click();
  await expect(button('移除未确认')).toBeVisible();
  await page.getByText('告警内容：').first().click();
  await expect(page.locator('svg text', { hasText: '00:00:00' })).toBeVisible();
  await button('返回').click();

  const refreshed = page.waitForResponse(/current\/alarm\/page/);
  await page.getByRole('button', { name: '确认', exact: true }).first().click();
  await refreshed;
  await button('全部确认').click();
  await expect(page.getByText('暂无数据，切换筛选条件重试')).toBeVisible();
  await button('移除未确认').click();
  await expect(page.getByText('已确认').first()).toBeVisible();
});

test.describe('with notifications allowed', () => {
  test.use({ permissions: ['notifications'] });

  test('a breaker that is opened from afar pushes an alarm, which is confirmed and starts a repair', async ({ page }) => {
    const { button, text } = controlsOf(page);
    await signIn(page);
    await text('实时监控').click();
    await expect(page.getByTestId('GEN_Ia')).toHaveText(/^[1-9]/);
    await page.getByRole('tab', { name: '状态' }).click();
    await page.getByTestId('GEN_STATE').click();
    await button('断开').click();
    await page.getByText('严重告警：10kV进线柜 断路器分闸').click();
    await pause(page);
    await page.getByText('10kV进线柜 断路器分闸', { exact: true }).first().click();
    await expect(text('断路器状态')).toBeVisible();
    await button('报警确认').click();
    await expect(button('已确认')).toBeDisabled();
    await button('故障抢修').click();
    await expect(text('恒润食品配电房')).toBeVisible();
    await expect(page.getByLabel('故障现象')).toHaveValue('10kV进线柜 断路器分闸');
  });
});
