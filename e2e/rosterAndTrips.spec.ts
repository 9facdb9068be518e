import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';
import { hold } from './hold';

async function openTile(page: Page, tile: string) {
  await signIn(page);
  await page.getByRole('button', { name: '更多' }).click();
  await page.getByRole('tab', { name: '安全生产' }).click();
  await page.getByTestId('SafeProduction').getByText(tile).click();
}

test('a leader asks another once to take over a duty day, though the reply is lost and the app ends, and withdraws the request', async ({
  page,
  fault,
}) => {
  const { text, button } = controlsOf(page);
  await openTile(page, '值班日历');
  const day = page.getByRole('button', { name: /^\d\d ?陈志远$/ }).last();
  const date = (await day.getAttribute('data-testid')) ?? '';
  await hold(day);
  await button('我要调班').click();
  await page.getByRole('button', { name: /^被申请人/ }).click();
  await page.getByPlaceholder('搜索').filter({ visible: true }).fill('周建国');
  await page.getByRole('treeitem', { name: '周建国' }).first().click();
  await page.getByRole('textbox', { name: '调班原因' }).fill('到无锡出差');
  await fault({ match: 'SendLeaderWatchChangeData', after: true, drop: true, times: 1 });
  await button('发送').click();
  await expect(text('结果未知，请核对后再试')).toBeVisible();
  await page.reload();
  await hold(page.getByTestId(date));
  await button('我要调班').click();
  await button('继续填写').click();
  await button('发送').click();
  await button('返回核对').click();

  const card = page.getByTestId('change').filter({ hasText: '到无锡出差' });
  await expect(card).toContainText('确认中');
  await expect(page.getByTestId(date).getByLabel('有调班记录')).toBeVisible();
  await card.getByRole('button', { name: '取消' }).click();
  await expect(card).toContainText('已取消');
});

test('a trip is entered, found in its month with its minutes carried over, and deleted', async ({ page }) => {
  const { text, button, choose } = controlsOf(page);
  const input = (name: string) => page.getByRole('textbox', { name, exact: true });
  await openTile(page, '跳闸台账');
  await button('新增').click();
  await choose('开关电压等级', '交流10kV');
  await choose('所属变电站', '110kV湖东变电站');
  await choose('责任归属', '外力破坏');
  await choose('是否有备用开关/线路', '无');
  const typed = { 开关名称: '湖东111开关', '开关供电线路（用户）': '湖东111线', 原因: '吊车碰线', 时: '1', 分: '75' };
  for (const [label, value] of Object.entries(typed)) await input(label).fill(value);
  await button('保存').click();

  const row = page.getByRole('button', { name: /吊车碰线/ });
  await row.click();
  await expect(input('时')).toHaveValue('2');
  await expect(input('分')).toHaveValue('15');
  await page.goBack();
  await hold(row);
  await button('删除').click();
  await expect(text('删除成功')).toBeVisible();
  await expect(row).toBeHidden();
});
