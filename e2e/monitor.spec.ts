/*
 * Follows live values of electrical devices from the tile to the reading, and one breaker command
 * from the press to its effect. Every test begins signed in on the home. The first moves between
 * two monitor tiles to show that a picked device carries over, and the second reaches a feeder
 * through its room and returns there to see the current gone.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

/** A row that can't be picked still opens, which a test tool does not expect of what is called disabled. */
const tapRow = (page: Page, name: string) => page.getByRole('treeitem').filter({ hasText: name }).first().click({ force: true });

test.beforeEach(({ page }) => signIn(page));

test('the live monitor starts on a device, draws a curve, and remembers the device that is picked', async ({ page }) => {
  const { tile, back } = controlsOf(page);
  await tile('DistributionOps', '实时监控');
  await expect(page.getByText('10kV进线柜')).toBeVisible();
  // A leading digit shows that a reading has arrived, whatever its value. Comparing with a fixed
  // number would fail as the live values change.
  await expect(page.getByTestId('GEN_Ia')).toHaveText(/^\d/);
  await page.getByTestId('GEN_Ia').click();
  await expect(page.getByText('A相电流')).toBeVisible();
  // The `i` makes the colour match in either letter case. The path is only required to exist, as a
  // thin or flat line may not count as visible.
  await expect(page.locator('svg path[stroke="#027BDE" i]').first()).toBeAttached();

  await page.getByRole('tab', { name: '电表示数' }).click();
  await page.getByRole('button', { name: '功率因数' }).click();
  await expect(page.getByTestId('meter-GEN_PFt')).toBeInViewport({ ratio: 1 });
  await expect(page.getByTestId('meter-GEN_PFt')).toHaveText(/^总-?[\d.]+$/);

  await page.getByText('10kV进线柜').click();
  await tapRow(page, '恒润食品配电房');
  await tapRow(page, '高压室');
  // This pick is what the second tile has to remember: nothing is picked again before its state is
  // read below.
  await page.getByRole('treeitem', { name: '10kV进线故障指示仪' }).click();
  await expect(page).toHaveURL(/\/Monitor/);
  await back();
  await tile('DistributionOps', '故障指示仪监测');
  await expect(page.getByTestId('R4_STATE')).toHaveText('接地状态异常');
});

test("a room's card leads to its feeder, whose breaker opens from afar", async ({ page }) => {
  await controlsOf(page).tile('DistributionOps', '配电监控');
  await page.getByRole('button', { name: '请先选择配电房' }).click();
  await tapRow(page, '恒润食品配电房');
  await tapRow(page, '低压室');
  // The space after the name matters: without it, `1P10` would match as well.
  await page.getByRole('button', { name: /^1P1 / }).click();

  await expect(page.getByTestId('GEN_Ia')).toHaveText(/^\d/);
  await page.getByRole('tab', { name: '状态' }).click();
  await page.getByTestId('GEN_STATE').click();
  await page.getByRole('button', { name: '断开', exact: true }).click();
  await expect(page.getByText('等待命令执行结果')).toBeVisible();
  // The exact match keeps longer messages that merely contain 成功 from passing for the result.
  await expect(page.getByText('成功', { exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: '合闸' })).toBeEnabled();
  await page.goBack();
  await page.getByRole('tab', { name: '负荷' }).click();
  // Back on the room's card, the feeder has to read exactly 0, which shows that the opened breaker
  // reached the values and not just its own screen.
  await expect(page.getByTestId('GEN_Ia')).toHaveText('0');
});
