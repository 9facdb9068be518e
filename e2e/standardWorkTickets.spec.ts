/*
 * Moves work tickets on from the step at which they wait for the demo user. openList finds a
 * fitting ticket in the list's own reply, so the tests need no fixed numbers. Each test then fills
 * in the step, sends the ticket, waits for the list to load again and reopens the same number to
 * check what the next step offers.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { pause } from './doubleTap';
import { ticketControlsOf } from './ticketControlsOf';

/** Opens a list by its tile, and gives the number of its first ticket that waits for the demo user at a step. */
async function openList(page: Page, tile: string, path: RegExp, step: string, holder: string) {
  await signIn(page);
  await page.getByRole('button', { name: '更多' }).click();
  await page.getByRole('tab', { name: '生产管理' }).click();
  const button = page.getByTestId('SafeProductionStandard').getByRole('button', { name: tile, exact: true });
  // The wait is set up before the click, or a quick reply could be missed.
  const [listed] = await Promise.all([page.waitForResponse(path), button.click()]);
  const rows: Record<string, string>[] = (await listed.json()).data.list;
  // The holder's field differs by kind of ticket: tjxkrName for a permit, tjqfrName for an issue.
  // If no row fits both conditions, the result is an empty string.
  return rows.find(row => row.statusName === step && row[holder] === '陈志远')?.taskNo ?? '';
}

test('a PV ticket is permitted with a measure ticked, and gets its crew at the finish', async ({ page }) => {
  const { text, button, input, tab, choose, pickMyself } = ticketControlsOf(page);
  const number = await openList(page, '工作票', /yzgzp\/page/, '许可', 'tjxkrName');
  await text(number).click();
  await choose('许可结果', '通过');
  await pickMyself('提交终结人');
  await tab('安全措施');
  await page.getByRole('checkbox').first().click();
  await expect(page.getByRole('checkbox').first()).toBeChecked();
  // The reply awaited here is the list after sending. Without it the next tap could hit the row as
  // it stood before.
  await Promise.all([page.waitForResponse(/yzgzp\/page/), button('发送').click()]);

  await text(number).click();
  await button('选择工作班人员').click();
  await page.getByPlaceholder('搜索').filter({ visible: true }).fill('陈志远');
  await page.getByRole('treeitem', { name: '陈志远' }).click();
  await button('完成').click();
  await expect(input('工作班人员')).toHaveValue('陈志远');
  await pause(page);
  await button('保存').click();
  await expect(text('保存成功')).toBeVisible();
});

test('a distribution ticket gets two pictures, is issued, and waits for its signature', async ({ page }) => {
  const { text, button, tab, choose, pickMyself, attach } = ticketControlsOf(page);
  const number = await openList(page, '配电二种工作票', /pdezgzp\/list/, '签发', 'tjqfrName');
  await text(number).click();
  await attach('meter.jpg', 'tower.jpg');
  // Two pictures were added, so the third place shows that the one already on the ticket was kept.
  await expect(button('附件3')).toBeVisible();
  await tab('签发');
  await choose('审查结果', '通过');
  await pickMyself('提交工作负责人');
  await Promise.all([page.waitForResponse(/pdezgzp\/list/), button('发送').click()]);

  await text(number).click();
  await expect(page.getByRole('tab', { name: '签字' })).toBeVisible();
  await expect(button('发送')).toBeEnabled();
});
