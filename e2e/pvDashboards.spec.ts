import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';

const shown = (page: Page, text: string | RegExp) => page.getByText(text, { exact: true }).filter({ visible: true });
const back = (page: Page) => page.getByRole('button', { name: '返回' }).click();

async function openDashboard(page: Page) {
  await signIn(page, 'demonew');
  await page.getByRole('tab', { name: '光伏运营' }).click();
}

/** Opens what a counter counts, and gives its figure. */
async function follow(page: Page, name: string) {
  const cell = page.getByTestId(name).filter({ visible: true });
  await expect(cell).toHaveText(/^[1-9]/);
  const count = Number.parseInt(await cell.innerText(), 10);
  await cell.click();
  return count;
}

test('each counter of the PV dashboard equals the list that it opens', async ({ page }) => {
  await openDashboard(page);
  for (const name of ['全部离线电站', '部分离线电站']) {
    const count = await follow(page, name);
    await expect(shown(page, '累计发电：')).toHaveCount(count);
    await back(page);
  }
  for (const name of ['严重', '轻微']) {
    const count = await follow(page, name);
    await expect(shown(page, /^告警内容：/)).toHaveCount(count);
    await back(page);
  }
  const count = await follow(page, '光伏电站(个)');
  await expect(page.getByRole('radio', { name: /光伏电站$/ })).toHaveCount(count);
});

test("a station is switched in place, and its offline inverters lead to an inverter's curve and plate", async ({ page }) => {
  await openDashboard(page);
  await follow(page, '光伏电站(个)');
  await page.getByRole('radio', { name: /^东吴/ }).click();
  await page.getByRole('radio', { name: '月' }).click();
  await page.getByRole('button', { name: '切换电站' }).click();
  await page.getByRole('radio', { name: /^恒润/, checked: false }).last().click();
  await expect(page.getByTestId('逆变器在线')).toHaveText(/^5/);
  await expect(shown(page, '发电计划')).toBeVisible();

  const count = await follow(page, '逆变器离线');
  await expect(shown(page, /号逆变器$/)).toHaveCount(count);
  await shown(page, '3号逆变器').click();
  await page.getByRole('button', { name: '总有功功率 (kW)' }).click();
  await expect(page.locator('svg text', { hasText: '(kW)' })).toBeVisible();
  await page.getByRole('tab', { name: '基础信息' }).click();
  await expect(shown(page, /-50KT$/)).toBeVisible();
});
