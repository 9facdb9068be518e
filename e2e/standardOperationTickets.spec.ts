import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true }).last().click();

async function pickMyself(page: Page, ...labels: string[]) {
  const { box } = controlsOf(page);
  for (const label of labels) {
    await box(label).click();
    await page.getByPlaceholder('搜索').filter({ visible: true }).fill('陈志远');
    await page.getByRole('treeitem', { name: '陈志远' }).click();
    await expect(box(label)).toContainText('陈志远');
  }
}

test('a switching ticket of the network is drafted, gets its steps by batch, and goes to its review', async ({ page }) => {
  const { text, button, box, choose } = controlsOf(page);
  const input = (name: string) => page.getByRole('textbox', { name, exact: true }).last();
  await signIn(page);
  await button('更多').click();
  await tab(page, '生产管理');
  await page.getByTestId('SafeProductionStandard').getByRole('button', { name: '操作票', exact: true }).click();
  await button('倒闸(配网)').click();
  await button('拟票').click();

  await choose('用电单位', 'Korvane电力苏州分公司');
  await expect(box('配网线路')).toContainText('10kV湖东111线');
  await button('选择设备').click();
  await page.getByRole('treeitem').getByText('10kV湖东111线').click();
  await button('完成').click();
  await pickMyself(page, '发令人', '受令人', '开票人', '提交审核人');
  await input('操作地点').fill('3号杆');
  await input('操作任务').fill('由运行转检修');
  const [saved] = await Promise.all([page.waitForResponse(/saveInNp/), button('保存').click()]);
  const { task_no: number } = await saved.json();
  await expect(text('保存成功')).toBeVisible();

  await tab(page, '操作步骤');
  await button('批量新增').click();
  await input('操作项目：').fill('验电 拉开开关');
  await button('确定').click();
  await button('下移').click();
  await expect(page.getByText(/^(验电|拉开开关)$/)).toHaveText(['拉开开关', '验电']);
  await Promise.all([page.waitForResponse(/queryPtmPwdzczpData/), button('发送').click()]);

  await text(number).click();
  await expect(page.getByRole('tab', { name: '审核', selected: true })).toBeVisible();
});
