/*
 * Opens the overview of energy use and the home of operation and maintenance, both straight after
 * signing in. The first test visits four screens from the overview and returns after each; the
 * second follows the count of serious alarms to a list filtered by them.
 */
import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

test.beforeEach(({ page }) => signIn(page));

test("a customer's overview leads to its bill, segments, days and loads", async ({ page }) => {
  const { text, button } = controlsOf(page);
  await text('用能').click();
  await expect(page.getByText(/^尖峰 [\d.]+%$/)).toHaveCount(2);
  for (const [tile, shown] of [
    ['电费核算', /^¥\d+\.\d$/],
    ['本月电度电费构成', '总电量(kWh)'],
    ['功率因数', /^0\.\d+$/],
    ['负荷', '日统计均值'],
  ] as const) {
    await text(tile).click();
    // The overview must be out of sight first, so that a text of its own cannot pass for one of
    // the new screen.
    await expect(text('用能分析')).toBeHidden();
    await expect(text(shown)).toBeVisible();
    await button('返回').click();
  }
});

test("the home of O&M counts the provider's customers, and leads to its serious alarms", async ({ page }) => {
  const { text } = controlsOf(page);
  await text('配电运维').click();
  await expect(text('用户').locator('..')).toContainText('60');
  await page.getByRole('button', { name: /^\d+ 严重$/ }).click();
  await expect(page.getByRole('button', { name: '清除过滤' }).locator('..')).toContainText('严重');
});
