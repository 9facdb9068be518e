import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';
import { pause } from './doubleTap';

const tab = (page: Page, name: string) => page.getByRole('tab', { name }).filter({ visible: true }).last();

async function enter(page: Page, user = 'demo') {
  await signIn(page, user);
  await controlsOf(page).text('光伏监控').click();
}

async function search(page: Page, name: string) {
  const box = page.getByPlaceholder('输入电站名称').filter({ visible: true }).last();
  await box.fill(name);
  await box.press('Enter');
}

test('each station that is opened from the list shows its own figures on all its tabs', async ({ page }) => {
  const { text } = controlsOf(page);
  await enter(page);
  await expect(page.getByTestId('dzsl')).toContainText(/\d+个/);
  await tab(page, '电站列表').click();

  for (const [name, capacity] of [
    ['恒润食品光伏电站', '300'],
    ['东吴新材料光伏电站', '660'],
  ] as const) {
    await search(page, name);
    await page.getByRole('button', { name }).click();
    await expect(text(`装机容量：${capacity}kWp`)).toBeVisible();
    const id = new URL(page.url()).searchParams.get('id');
    for (const [title, method] of [
      ['图表', 'ChartGrid'],
      ['设备', 'NbqList'],
      ['收益', 'ProfitSy'],
    ] as const) {
      const [request] = await Promise.all([page.waitForRequest(new RegExp(method)), tab(page, title).click()]);
      expect(request.postDataJSON()).toMatchObject({ epowerid: id });
    }
    await expect(page.getByRole('heading', { name })).toBeVisible();
    await page.getByLabel('返回').filter({ visible: true }).last().click();
    // The browser goes back a moment later, and would stop the address that the flow opens next.
    await expect(page).not.toHaveURL(/StationTab/);
  }

  // An address names one tab, and the others follow it.
  await page.goto('/StationTab/StationProfit?id=11000370&name=东吴');
  await tab(page, '概览').click();
  await expect(text('装机容量：660kWp')).toBeVisible();
  await expect(page.getByRole('heading', { name: '东吴' })).toBeVisible();
});

test('the map names one of the stations that crowd together, and marks only what is found', async ({ page }) => {
  await enter(page);
  await tab(page, '地图').click();
  const marks = page.frameLocator('iframe').locator('.mark.place');
  await expect(marks.first()).toHaveText(/^恒润食品光伏电站等\d+处$/);
  await expect(marks.nth(1).locator('span')).toBeHidden();
  await search(page, '恒润');
  await expect(marks).toHaveText(['恒润食品光伏电站']);
});

test('a customer lands on its own station, opens its grid breaker, and sees which of its meters is offline', async ({ page }) => {
  await enter(page, 'democustomer');
  await expect(page.getByTestId('monthele')).toHaveText(/^[\d.]+kWh$/);
  await expect(page.getByRole('tab').filter({ visible: true })).toHaveText(['概览', '图表', '设备', '服务', '监控']);

  await tab(page, '监控').click();
  await expect(page.getByTestId('DAY_SupWh')).toHaveText(/^日发电量[\d.]+kWh$/);
  await page.getByText('1号逆变器').click();
  // A group can't be picked but still opens, which a test tool does not expect of what is called disabled.
  await page.getByRole('treeitem', { name: /断路器$/ }).click({ force: true });
  await page.getByRole('treeitem', { name: /并网/, disabled: false }).click();
  await expect(page.getByTestId('GEN_unictrl')).toBeAttached();
  await page.getByTestId('GEN_STATE').click();
  await pause(page);
  await page.getByRole('button', { name: '断开', exact: true }).click();
  await expect(page.getByText('当前断开')).toBeVisible();

  // The overview is loaded once for each visit.
  const { back, text } = controlsOf(page);
  await back(2);
  await text('光伏监控').click();
  await expect(page.getByText('运行状态：离线')).toBeVisible();
  await expect(page.getByText('实时功率：0.00kW')).toBeVisible();
  await tab(page, '监控').click();
  await page.getByRole('button', { name: '工况' }).click();
  await expect(page.getByLabel('发电主表 在线')).toBeVisible();
  await expect(page.getByLabel('发电副表 离线')).toBeVisible();
});

test("the workspace counts a station's open orders, and one less when one is closed", async ({ page }) => {
  const { text, button } = controlsOf(page);
  const count = page.getByTestId('清洗工单-count');
  await signIn(page, 'demonew');
  await tab(page, '工作台').click();
  await text('全部站点').click();
  await text('恒润食品光伏电站').click();
  await expect(count).toHaveText('1');

  await count.click();
  await page.getByRole('button', { name: /^恒润食品光伏电站 ?待验收/ }).click();
  await button('对比').click();
  await expect(text('清洗后(kWh)')).toBeVisible();
  await page.keyboard.press('Escape');
  await button('通过').click();
  await button('验收').click();
  await expect(text('操作成功')).toBeVisible();
  await expect(count).toHaveText('0');
});
