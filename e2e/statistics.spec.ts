/*
 * Follows new records from their form into the statistics and back out of them. The flaw test
 * reads a count first, saves a flaw and expects the count to rise by one, so the order of these
 * visits matters. Both tests end by opening the record from the statistics, where it must not
 * offer saving.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

/**
 * The button's whole text must be digits followed by the name, as in "12缺陷填报", so a longer label
 * with the same ending does not match.
 */
const figure = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^\\d+\\s*${name}$`) });

test('a new flaw is counted, ranked, and opened from its count to be read only', async ({ page }) => {
  const { text, button, tile, back, choose } = controlsOf(page);
  await signIn(page);
  await tile('DistributionOps', '缺陷统计');
  // parseInt stops at the first character that is no digit: "12缺陷填报" gives 12, and the later check
  // expects "13缺陷填报".
  const before = parseInt(await figure(page, '缺陷填报').innerText());

  await back();
  await tile('DistributionOps', '缺陷');
  await button('新增').click();
  await choose('设备名称', '瑞丰智能装备配电房');
  await page.getByLabel('缺陷描述及现象').fill('屋顶渗水');
  const [saved] = await Promise.all([page.waitForResponse(/flaw\/save/), page.getByRole('button', { name: '保存' }).click()]);
  // Number and factory are taken from the server's reply, since the test types neither of them.
  const { flawNo, factoryName } = (await saved.json()).data.entity;

  await expect(page.getByRole('heading', { name: flawNo })).toBeVisible();
  // Two steps, because both the record and the list below it have to be left.
  await back(2);
  await tile('DistributionOps', '缺陷统计');
  await expect(figure(page, '缺陷填报')).toHaveText(`${before + 1}缺陷填报`);
  await page.getByRole('button', { name: '更多' }).first().click();
  await expect(page.getByRole('heading', { name: '用电单位缺陷情况' })).toBeVisible();
  await expect(text(factoryName)).toBeVisible();
  await page.goBack();

  await figure(page, '缺陷填报').click();
  await text(flawNo).click();
  await expect(page.getByRole('heading', { name: flawNo })).toBeVisible();
  await expect(page.getByRole('button', { name: '保存' })).toBeHidden();
});

test('a new fault record is found among those that are still to be dealt with, and opened to be read only', async ({ page }) => {
  const { text, button, tile, back, choose } = controlsOf(page);
  await signIn(page);
  await tile('DistributionOps', '抢修');
  await page.getByRole('tab', { name: '故障告警' }).click();
  await button('新增').click();
  await choose('用电单位', '瑞丰智能装备配电房');
  await page.getByLabel('情况说明').fill('等待备件到货');
  await button('保存').click();
  await expect(page.getByRole('heading', { name: /^GZ/ })).toBeVisible();

  await back(2);
  await tile('DistributionOps', '抢修统计');
  await figure(page, '已处理').click();
  await page.getByRole('button', { name: '过滤' }).click();
  // A record just made is not finished, so it shows up only under this choice.
  await page.getByRole('checkbox', { name: '未完成' }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await text('等待备件到货').click();
  await expect(page.getByRole('heading', { name: /^GZ/ })).toBeVisible();
  await expect(page.getByLabel('情况说明')).not.toBeEditable();
  await expect(page.getByRole('button', { name: '保存' })).toBeHidden();
});
