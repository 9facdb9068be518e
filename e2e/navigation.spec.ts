import { expect, signIn, test } from './app';

test('a shared address opens its feature, with the way back to its first screen', async ({ page }) => {
  await signIn(page);
  await page.goto('/EquipmentExceptions');
  await page.getByRole('button', { name: '返回' }).click();
  await expect(page).toHaveURL(/EnergyConsumption$/);
});

test('an unknown address says so and leads home', async ({ page }) => {
  await signIn(page);
  await page.goto('/nowhere');
  await expect(page.getByText('没有该页面')).toBeVisible();
  await page.getByText('返回', { exact: true }).click();
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
});
