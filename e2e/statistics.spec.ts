import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';

/** Screens that lie beneath keep their texts in the page. */
const shown = (page: Page, text: string | RegExp) => page.getByText(text, { exact: true }).filter({ visible: true });
const figure = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^\\d+\\s*${name}$`) });

async function chooseStation(page: Page, label: string) {
  await shown(page, label).last().locator('..').getByRole('button').first().click();
  await expect(page).toHaveURL(/Pick/);
  await shown(page, '瑞丰智能装备配电房').last().click();
}

test('a new flaw is counted, ranked, and opened from its count to be read only', async ({ page }) => {
  await signIn(page);
  await page.goto('/FlawStatistics');
  const before = parseInt(await figure(page, '缺陷填报').innerText());

  await page.goto('/Flaw');
  await chooseStation(page, '设备名称');
  await page.getByLabel('缺陷描述及现象').fill('屋顶渗水');
  const [saved] = await Promise.all([page.waitForResponse(/flaw\/save/), page.getByRole('button', { name: '保存' }).click()]);
  const { flawNo, factoryName } = (await saved.json()).data.entity;

  await page.goto('/FlawStatistics');
  await expect(figure(page, '缺陷填报')).toHaveText(`${before + 1}缺陷填报`);
  await page.getByRole('button', { name: '更多' }).first().click();
  await expect(page.getByRole('heading', { name: '用电单位缺陷情况' })).toBeVisible();
  await expect(shown(page, factoryName)).toBeVisible();
  await page.goBack();

  await figure(page, '缺陷填报').click();
  await shown(page, flawNo).click();
  await expect(page.getByRole('heading', { name: flawNo })).toBeVisible();
  await expect(page.getByRole('button', { name: '保存' })).toBeHidden();
});

test('a new fault record is found among those that are still to be dealt with, and opened to be read only', async ({ page }) => {
  await signIn(page);
  await page.goto('/DebugRecord');
  await chooseStation(page, '用电单位');
  await page.getByLabel('情况说明').fill('等待备件到货');
  await Promise.all([page.waitForResponse(/SaveFaulthandleData/), page.getByRole('button', { name: '保存' }).click()]);

  await page.goto('/RepairStatistics');
  await figure(page, '已处理').click();
  await page.getByRole('button', { name: '过滤' }).click();
  await page.getByRole('checkbox', { name: '未完成' }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await shown(page, '等待备件到货').click();
  await expect(page.getByRole('heading', { name: /^GZ/ })).toBeVisible();
  await expect(page.getByLabel('情况说明')).not.toBeEditable();
  await expect(page.getByRole('button', { name: '保存' })).toBeHidden();
});
