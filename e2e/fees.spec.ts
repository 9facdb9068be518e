/*
 * Checks two screens of electricity costs, where the object is chosen from a tree. One test
 * compares the four time slots of a bay with its total for a past month; the other opens an
 * organisation down to a meter and retries a failed analysis.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';

const row = (page: Page, name: string | RegExp) => page.getByRole('treeitem', { name });
/**
 * Keeps digits and points, so that 1,234.5kW·h becomes 1234.5.
 */
const amountIn = (text: string) => Number(text.replace(/[^\d.]/g, ''));

test("a bay's time slots add up to its energy of a past month", async ({ page }) => {
  await signIn(page, 'demonew');
  await page.goto('/electricity-consumption');
  await page.getByRole('button', { name: '切换' }).click();
  await row(page, /^1号变/)
    .getByLabel('展开')
    .click();
  await row(page, /裙楼空调/).click();
  await expect(page.getByText('-3211001001-1号变-1P2 裙楼空调')).toBeVisible();

  await page.getByText(/^\d{4}年\d\d月$/).click();
  // A month of last year is over, so its figures no longer grow between the reading of the slots
  // and that of the total.
  await page.getByLabel('1年前').click();
  await page.getByText('03', { exact: true }).click();
  await expect(page.getByText(`${new Date().getFullYear() - 1}年03月`)).toBeVisible();
  const slots = page.locator('svg text', { hasText: /\dkW·h$/ });
  // Waits for the four labels, since allTextContents reads whatever is there at once.
  await expect(slots).toHaveCount(4);
  const sum = (await slots.allTextContents()).reduce((total, text) => total + amountIn(text), 0);
  // One decimal: the sums may differ by less than 0.05, which leaves room for rounded slots.
  expect(sum).toBeCloseTo(amountIn(await page.getByTestId('累计用电(kWh)').innerText()), 1);
});

test("an organisation's accounts load when it is opened, and a failed analysis is tried again", async ({ page, fault }) => {
  await signIn(page, 'demo');
  await page.goto('/basic-electricity');
  await expect(page.getByTestId('容量选择')).toHaveText('不合理');
  await page.getByRole('button', { name: '切换' }).click();
  await row(page, /^南京/).click();
  await row(page, /^3212001001/).click();
  // Set before the meter is chosen, as that choice sends the request that is to fail.
  await fault({ match: 'chargebasic/fee', status: 500, times: 1 });
  await row(page, '进线总表').last().click();
  await page.getByRole('button', { name: '重试' }).click();
  await expect(page.getByRole('heading', { name: /-3212001001.*-进线总表/ })).toBeVisible();
  await expect(page.locator('svg text', { hasText: '(kW)' })).toBeVisible();
});
