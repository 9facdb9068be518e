import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';

const UNIT = '苏州国际商务中心';

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).filter({ visible: true }).last().click();
const box = (page: Page, name: string) => page.getByRole('button', { name }).filter({ visible: true }).last();
const text = (page: Page, name: string | RegExp) => page.getByText(name, { exact: true }).filter({ visible: true }).last();
/** By the arrow at the row's start, since its name would pick it. */
const unfold = (page: Page, name: string) => page.getByRole('treeitem', { name, expanded: false }).first().locator('> div').first().click();

test.beforeEach(async ({ page }) => {
  await signIn(page);
  await box(page, '建筑能耗').click();
  await expect(page.getByText(/您昨日单位面积能耗为[\d.]+kWh/)).toBeVisible();
});

/** The names before the leaves stand on two lines once the day's figures are long. */
const leaf = /^2层,[\d.]+kWh\d+%$/;

test('a floor of the space tree holds on the other tabs, and the balance opens over the whole screen', async ({ page }) => {
  await tab(page, '监测');
  await box(page, UNIT).click();
  await unfold(page, UNIT);
  await unfold(page, '裙楼');
  await text(page, '2层').click();
  await tab(page, '分析');
  await expect(text(page, leaf)).toBeVisible();
  await box(page, '查看大图').click();
  await expect(page.getByRole('heading', { name: UNIT })).toBeVisible();
  await expect(text(page, leaf)).toBeVisible();
  await page.goBack();
  await tab(page, '指标');
  await expect(box(page, '2层')).toBeVisible();
  await expect(text(page, /^-?[\d.]+%$/)).toBeAttached();
});

test('the reports come after a refusal, and one opens with its figures', async ({ page, fault }) => {
  await fault({ match: 'ENBuild/report', reply: { status: '0', message: '报表服务维护中' }, times: 1 });
  await tab(page, '我的');
  await box(page, '报表').click();
  await expect(page.getByText('报表服务维护中')).toBeVisible();
  await box(page, '重试').click();
  const opening = page.context().waitForEvent('page');
  await page.getByRole('link', { name: '能耗月报' }).first().click();
  await expect((await opening).getByRole('row', { name: /暖通系统 [\d,.]+/ })).toBeVisible();
});
