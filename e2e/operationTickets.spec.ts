/*
 * Takes two kinds of ticket through their stages with a single user, who is picked for the roles
 * and therefore finds the ticket again after a send. The switching ticket goes from draft to
 * permission, execution and archive; the outage is refused at its approval and goes back to the
 * application. The order is fixed by the app: a stage's tab or field is there only once the stage
 * before has been sent. openTile brings both tests from sign-in to their list.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { doubleTap, pause } from './doubleTap';
import { hold } from './hold';
import { ticketControlsOf } from './ticketControlsOf';

async function openTile(page: Page, group: string, groupKey: string, tile: string) {
  const { button, tab } = ticketControlsOf(page);
  await signIn(page);
  await button('更多').click();
  await tab(group);
  // The tile is looked up inside its group, so a tile of the same name in another group doesn't
  // make the match ambiguous.
  await page.getByTestId(groupKey).getByRole('button', { name: tile, exact: true }).click();
}

test('a switching ticket is drafted, permitted, ticked off step by step, and exported from the archive', async ({ page }) => {
  const { text, button, choose, input, tab, pickMyself, pressSend, send } = ticketControlsOf(page);
  await openTile(page, '安全生产', 'SafeProduction', '操作票');
  await button('拟票').click();
  await choose('变电站', '110kV铜山变电站');
  await button('选择设备').click();
  await page.getByRole('treeitem').getByText('110kV铜山变电站').click();
  await button('完成').click();
  for (const label of ['发令人', '受令人', '监护人', '操作人', '提交许可人']) await pickMyself(label);
  await input('操作任务').fill('由运行转检修');
  await input('危险点分析').fill('走错间隔');
  // The wait is begun together with the press, because the reply could arrive before a later wait
  // started.
  const [saved] = await Promise.all([page.waitForResponse(/saveInNp/), button('保存').click()]);
  // The server gives the number on saving. Everything after finds the ticket by it, down to the
  // name of the exported file.
  const { task_no: number } = await saved.json();
  await expect(text('保存成功')).toBeVisible();

  await tab('操作步骤');
  await button('新增').click();
  // Leaving the panel with Escape must close it without adding a step, which the exact list of
  // three steps below confirms.
  await input('操作项目：').press('Escape');
  await expect(button('确定')).toBeHidden();
  // Entered in an order that is wrong on purpose, so that the last step has to be carried to the
  // top.
  for (const item of ['挂接地线', '验电', '拉开断路器']) {
    await pause(page);
    await button('新增').click();
    await input('操作项目：').fill(item);
    await button('确定').click();
    await expect(text(item)).toBeVisible();
  }
  // Whoever carries a step up taps where it then stands.
  const [steps, up] = [page.getByText(/^(挂接地线|验电|拉开断路器)$/), page.getByRole('button', { name: '上移' })];
  await pause(page);
  // The first tap turns 挂, 验, 拉 into 挂, 拉, 验. The step now stands second, where the first 上移
  // button moves it again: 拉, 挂, 验. Two quick taps must thus count as two moves and not be taken
  // for one repeated by mistake.
  await doubleTap(page, up.last(), 420, () => expect(steps).toHaveText(['挂接地线', '拉开断路器', '验电']), up.first());
  await expect(steps).toHaveText(['拉开断路器', '挂接地线', '验电']);
  await send();

  await text(number).click();
  await choose('许可结果', '通过');
  await send();

  await text(number).click();
  await choose('执行结果', '已完成');
  // Sent too early on purpose: even after the confirmation, the open steps have to hold the ticket
  // back.
  await pressSend();
  await button('确认').click();
  await expect(text('请完成所有操作步骤')).toBeVisible();
  await tab('操作步骤');
  // Three steps give six boxes, two for each. Fixing the count first matters because all() below
  // doesn't wait and would take whatever is there.
  await expect(page.getByRole('checkbox')).toHaveCount(6);
  for (const box of await page.getByRole('checkbox').all()) {
    await box.click();
    // Waits for each tick to take hold before the next box is pressed.
    await expect(box).toBeChecked();
  }
  await send();
  await expect(text(number)).toBeHidden();

  await button('返回').click();
  await page.getByTestId('SafeProduction').getByRole('button', { name: '电子两票' }).click();
  await button('操作票').click();
  await hold(text(number));
  // The download is awaited from before the press, as it may start at once.
  const [download] = await Promise.all([page.waitForEvent('download'), button('导出').click()]);
  expect(download.suggestedFilename()).toBe(`${number}.pdf`);
});

test('an outage is applied for and refused, and its history says why', async ({ page }) => {
  const { text, button, box, input, tab, pickMyself, pressSend } = ticketControlsOf(page);
  async function sendToMyself(label: string, nextTab: string) {
    // The label names who receives the ticket next, and nextTab is the stage that must be selected
    // afterwards, which proves that the send went through.
    await box(label).click();
    // A tap while the panel slides in would scroll its list instead.
    await expect(page.getByRole('dialog')).toBeInViewport({ ratio: 0.99 });
    await page.getByRole('dialog').getByText('陈志远').click();
    await pressSend();
    await button('确定').click();
    await expect(page.getByRole('tab', { name: nextTab, selected: true })).toBeVisible();
  }
  await openTile(page, '配电运维', 'DistributionOps', '停送电工作票');
  await button('拟票').click();
  await pickMyself('检修项目负责人');
  await input('检修内容').fill('更换熔断器');
  await sendToMyself('提交停电批准人', '停电批准');

  await text('未通过').click();
  await input('回退原因').fill('与生产计划冲突');
  // A refusal leads back to 停电申请, the stage where the ticket began, and not on to the execution.
  await sendToMyself('提交停电执行人', '停电申请');
  await tab('流程查看');
  await expect(page.getByText('回退原因：与生产计划冲突')).toBeVisible();
  await expect(text('被回退时间：')).toBeVisible();

  await page.goBack();
  await expect(text('检修内容：更换熔断器')).toBeVisible();
});
