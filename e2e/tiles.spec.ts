/*
 * Opens tile after tile and fails on a missing page or an uncaught script error. Tests are
 * generated from groups of services, with one more for the application centre, and all of them
 * hand their tiles to openEach. The hooks gather page errors in a shared list that starts empty
 * for each test.
 */
import type { Locator, Page } from '@playwright/test';

import { expect, signIn, test } from './app';

/** Opens each of these and comes back. */
async function openEach(page: Page, tiles: Locator) {
  // count does not wait, so without this line it could return 0 and the loop would pass without
  // opening a tile.
  await expect(tiles.first()).toBeVisible();
  const count = await tiles.count();
  for (let at = 0; at < count; at += 1) {
    await tiles.nth(at).click();
    // The tiles have to be gone first; otherwise the next check would pass at once on the old
    // screen.
    await expect(tiles).toHaveCount(0);
    await expect(page.getByText('没有该页面')).toBeHidden();
    await page.goBack();
    // All tiles must be back before the next index is used, or it could point to another tile.
    await expect(tiles).toHaveCount(count);
  }
}

test.describe('every tile opens a screen', () => {
  // Else the check-in asks for it, in a dialog.
  test.use({ permissions: ['geolocation'], geolocation: { latitude: 31.3, longitude: 120.62 } });

  let errors: string[];
  test.beforeEach(({ page }) => {
    errors = [];
    page.on('pageerror', ({ message }) => errors.push(message));
  });
  test.afterEach(() => expect(errors).toEqual([]));

  // A third of the services each.
  for (const groups of [
    { DistributionOps: '配电运维' },
    { EnergyConsumption: '工厂能耗', architecture: '建筑能耗' },
    {
      ElectricitySelling: '售电管理',
      IndustrialPark: '园区抄表',
      SafeProduction: '安全生产',
      SafeProductionStandard: '生产管理',
      Iot: '设备物联',
    },
  ]) {
    test(`of the services in ${Object.values(groups).join('、')}`, async ({ page }) => {
      await signIn(page);
      await page.getByRole('button', { name: '更多' }).click();
      for (const [key, name] of Object.entries(groups)) {
        await page.getByRole('tab', { name }).click();
        await openEach(page, page.getByTestId(key).getByRole('button'));
      }
    });
  }

  test('of the application centre', async ({ page }) => {
    await signIn(page, 'demonew');
    await page.getByRole('tab', { name: '应用中心' }).click();
    await openEach(page, page.getByTestId('entrypoints').getByRole('button'));
  });
});
