import type { Locator, Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

const amountIn = async (place: Locator) => Number(/¥ ([\d,.-]+)/.exec(await place.innerText())?.[1]?.replaceAll(',', ''));

async function openTile(page: Page, user: string, tile: string) {
  await signIn(page, user);
  await page.getByRole('tab', { name: '应用中心' }).click();
  await controlsOf(page).text(tile).click();
}

test("an operator goes from the month's income through a ranking to a station and its statements", async ({ page }) => {
  const { text, button } = controlsOf(page);
  await openTile(page, 'demonew', '收益统计');
  const total = await amountIn(page.getByTestId('month-income'));
  const kinds = await Promise.all(['光伏收益', '储能收益', '负荷收益'].map(title => amountIn(page.getByTestId(title))));
  expect(kinds.reduce((sum, amount) => sum + amount)).toBeCloseTo(total, 2);

  await page.getByTestId('储能收益').getByText('全部').click();
  await expect(page).toHaveURL(/income-rank.*type=storage/);
  await text('苏州东吴新材料有限公司').click();
  await expect(page).toHaveURL(/principals\?orgNo=110003&type=storage&date=\d{4}-\d\d$/);
  await page.getByRole('tab', { name: '总览' }).click();
  await page.getByRole('tab', { name: '站点' }).click();
  const card = page.getByTestId('point-进线总表');
  await card.getByRole('button', { name: /¥/ }).click();
  await expect(text('峰谷收益')).toBeVisible();

  await page.goBack();
  await button('负荷').click();
  await expect(card).toContainText('负荷收益');
  const saved = await amountIn(card);
  await card.getByText('查看详情').click();
  expect((await amountIn(text(/无光无储/))) - (await amountIn(text(/^实际支出/)))).toBeCloseTo(saved, 2);
});

test('a customer gets no tabs, and narrows its statements to one agent', async ({ page, fault }) => {
  const { text, button } = controlsOf(page);
  await fault({ match: 'getFullInfoSettlementList', status: 500, times: 1 });
  await openTile(page, 'demoincome', '结算单');
  await button('重试').click();
  await expect(text('光伏上网结算单')).toBeVisible();
  await expect(text('单据汇总')).toBeHidden();

  await button('选择站点').click();
  await page.getByRole('option', { name: 'Korvane电力服务有限公司' }).click();
  await expect(page.getByRole('heading', { name: 'Korvane电力服务有限公司' })).toBeVisible();
  await expect(text('用户储能结算单')).toBeVisible();
  await expect(text('光伏上网结算单')).toBeHidden();

  await expect(page.getByRole('option')).toHaveCount(0);
  await button('选择站点').click();
  await page.getByRole('option', { name: '全部' }).click();
  await expect(text('光伏上网结算单')).toBeVisible();
  await expect(page.getByRole('heading', { name: '结算单' })).toBeVisible();
});
