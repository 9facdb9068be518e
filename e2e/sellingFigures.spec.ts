/*
 * Drives the electricity-selling screens once as a customer and once as staff. The customer's
 * quantity is typed and read back, then one figure is compared across two screens and the bill's
 * PDF is fetched. The staff run narrows and swipes the dashboard, then looks for the same company
 * in the filtered summary.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

/**
 * Taking the last visible match keeps hidden buttons of the same name out, and several visible
 * ones raise no strictness error.
 */
const service = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).filter({ visible: true }).last();

test('a customer declares next month, finds it again, and reads the same kWh on home and statement', async ({ page }) => {
  const { text, button } = controlsOf(page);
  await signIn(page, 'democustomer');
  await text('售电管理').click();
  await service(page, '申报电量').click();
  const quantity = page.getByLabel(/^下月申报\(/);
  await quantity.fill('16.07');
  await button('确认申报').click();
  await expect(text('申报成功')).toBeVisible();
  await service(page, '申报电量').click();
  await expect(quantity).toHaveValue('16.07');
  await button('返回').click();

  const onHome = Number(/[\d.]+/.exec(await page.getByRole('button', { name: /^结算电量/ }).innerText()));
  await service(page, '结算报告').click();
  const kWh = await text('输配电价').locator('..').locator('> *').nth(1).innerText();
  // Home counts in units of 10,000 kWh, and 500 is half a step of its first decimal: 12.3 there
  // allows 122,500 to 123,500 here.
  expect(Math.abs(Number(kWh) - onHome * 10000)).toBeLessThanOrEqual(500);
  const [generated] = await Promise.all([page.waitForResponse(/generateVmBillReport/), button('查看电费单').click()]);
  const document = await page.request.get((await generated.json()).data.list[0]);
  expect((await document.text()).slice(0, 5)).toBe('%PDF-');
});

test('staff narrow the dashboard to a team, swipe to its first company, and find that in the summary', async ({ page }) => {
  const { text, button, choose } = controlsOf(page);
  await signIn(page);
  await text('售电管理').click();
  await page.getByRole('button', { name: /^签约企业/ }).click();
  await choose('团队', '南京分公司');
  await expect(page.getByText(/^苏州/)).toHaveCount(0);

  const line = page.getByText(/~.*南京分公司/);
  const { y } = (await line.boundingBox())!;
  // The swipe goes 270 pixels to the left, 100 above the line, with moves in between instead of
  // one jump.
  await page.mouse.move(330, y - 100);
  await page.mouse.down();
  await page.mouse.move(60, y - 100, { steps: 10 });
  await page.mouse.up();
  await expect(line).toContainText('南京分公司 - 南京凯盛');

  await button('返回').click();
  await service(page, '结算汇总').click();
  await button('筛选').click();
  await choose('市', '南京市');
  await button('关闭筛选').click();
  await expect(text(/^南京凯盛/)).toBeVisible();
  await expect(page.getByText(/^苏州/)).toHaveCount(0);
});
