/*
 * Checks the factory energy service, which beforeEach opens and waits for until the cost of today
 * shows. The first test picks another factory and follows it over the tabs. The second makes the
 * figures fail and then come at a retry. The third saves an output and reads the figure for its
 * product from the reply of the back end. Tabs that were left stay in the page, so the helpers
 * take visible controls.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).filter({ visible: true }).last().click();
/**
 * The name matches in part and without regard to case, so a button whose name holds more than the
 * given words is found too.
 */
const box = (page: Page, name: string) => page.getByRole('button', { name }).filter({ visible: true });

test.beforeEach(async ({ page }) => {
  await signIn(page);
  await box(page, '工厂能耗').click();
  await expect(page.getByText(/您今天的能源费用为[\d.]+元/)).toBeVisible();
});

test('a factory that is chosen on one tab holds on the others, up to its balance over the whole screen', async ({ page }) => {
  await box(page, '恒润食品').click();
  await page.getByText('瑞丰智能装备').click();
  await tab(page, '分析');
  await expect(page.getByText('生产用电')).toBeVisible();
  await tab(page, '平衡');
  await expect(page.getByText(/^瑞丰智能装备,/)).toBeVisible();
  await box(page, '查看大图').click();
  await expect(page.getByRole('heading', { name: '瑞丰智能装备' })).toBeVisible();
  await expect(page.getByText(/^动力站,/).filter({ visible: true })).toHaveCount(1);
});

test('figures that could not be loaded are told from the former ones, and come at the next try', async ({ page, fault }) => {
  await tab(page, '监测');
  await expect(page.getByText('负荷曲线')).toBeVisible();
  // Set after the first curve has shown, so that there are former figures which could wrongly stay
  // on the screen.
  await fault({ match: 'queryEnergyData', status: 500, times: 2 });
  await tab(page, '年');
  await expect(page.getByText('加载失败')).toBeVisible();
  // A curve left beside the message would pass for that of the year just chosen.
  await expect(page.getByText('负荷曲线')).toBeHidden();
  await box(page, '重试').click();
  await expect(page.getByText(/^\d{4}-01$/)).toHaveCount(2);
});

test('an output that is saved for today gives its product a figure for that day', async ({ page }) => {
  await tab(page, '我的');
  await box(page, '生产日报维护').click();
  await page
    .getByLabel(/实际产量$/)
    .first()
    .fill('1');
  // The save must have been answered before the indicator is asked for, or the figure could be
  // reckoned without the new output.
  await Promise.all([page.waitForResponse(response => /savescrbxx/.test(response.request().postData() ?? '')), box(page, '保存').click()]);
  await box(page, '返回').last().click();
  await tab(page, '指标');
  await box(page, '请选择产品/用能单元').click();
  await expect(page).toHaveURL(/PickElement/);
  // Site, workshop, product: each press shows the next level of the tree.
  for (const node of ['恒润食品', '一号车间', '速冻水饺']) await controlsOf(page).text(node).click();
  const [request] = await Promise.all([
    page.waitForRequest(asked => /querygczbdwcp/.test(asked.postData() ?? '')),
    box(page, '完成').click(),
  ]);
  // Asked again: the app reads this reply as it comes, and leaves nothing of it to the browser's tools.
  const reply = await page.request.fetch(request);
  // The last entry is that of today. Any number will do, but null, which stands for a day without
  // a figure, fails.
  expect((await reply.json()).datas.at(-1)).toEqual(expect.any(Number));
  await expect(page.getByText('kWh/箱')).toBeVisible();
});
