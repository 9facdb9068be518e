/*
 * Files test reports of two kinds, both reached through openReports. A report on a fixed form is
 * saved once and compared with what was typed. The other is a parent report that gains a
 * sub-report, and its card on the list then serves as the handle for submitting, reviewing and
 * downloading it.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { ticketControlsOf } from './ticketControlsOf';

const STATION = '瑞丰智能装备配电房';

/** Two tiles share the name: the fixed forms come first. */
async function openReports(page: Page, which: number) {
  await signIn(page);
  await page.getByRole('button', { name: '更多' }).click();
  await page.getByTestId('DistributionOps').getByRole('button', { name: '试验报告' }).nth(which).click();
  await page.getByRole('button', { name: '新增' }).click();
}

test('a report on a fixed form is filed, stands first, and opens as it was typed', async ({ page }) => {
  const { text, button, box, choose, pickMyself } = ticketControlsOf(page);
  await openReports(page, 0);
  await text('绝缘油介电强度试验').click();
  await page.getByLabel('第二次').fill('46.5');
  await choose('结论', '合格');
  // The space and the ampersand must come through saving and listing unchanged.
  await page.getByLabel('试验名称').fill('油样 A&B');
  await choose('设备', STATION);
  await pickMyself('负责人');
  await choose('试验班组', '运维中心');
  await box('试验日期').click();
  // While the sheet slides in, a tap may miss its button.
  await expect(async () => {
    // The short limits let a missed tap fail within a second, so that toPass can try the pair
    // again. The hyphen appears once a date is filled in.
    await button('确定').click({ timeout: 1000 });
    await expect(box('试验日期')).toContainText('-', { timeout: 1000 });
  }).toPass();
  await pickMyself('工作成员');
  await button('保存').click();
  await expect(text('保存成功')).toBeVisible();

  await button('返回').click();
  // The new report has to stand at the top. Its fixed ending ties the test to the data it starts
  // with.
  await expect(page.getByText(/^SY\d+$/).first()).toHaveText(/047$/);
  await text('油样 A&B').click();
  await expect(page.getByLabel('第二次')).toHaveValue('46.5');
  // The telephone number is never typed: it comes with the person who was picked.
  await expect(page.getByLabel('负责人电话')).toHaveValue(/^138/);
});

test('a report gets a sub-report with a photo that is still on its way, is passed, and exported', async ({ page, fault }) => {
  const { text, button, choose, attach, pickMyself } = ticketControlsOf(page);
  await openReports(page, 1);
  await choose('用电单位', STATION);
  await page.getByLabel('试验项目').fill('年检');
  await pickMyself('录入人员');
  await button('新增').click();
  await button('确定').click();
  const number = await text(/^BG\d+0016$/).innerText();
  // The card is found from its number, two levels up. As a locator it is looked up afresh at each
  // use, so it also sees the later states.
  const cardHead = text(number).locator('../..');
  async function menu(entry: string) {
    await cardHead.getByRole('button', { name: '更多操作' }).click();
    await page.getByRole('menuitem', { name: entry }).click();
  }

  await button('新增').click();
  await button('新增变压器试验报告').click();
  await choose('设备名称', STATION);
  await page.getByLabel('高压R60').fill('18500');
  await choose('结论', '不合格');
  // The delay must be in place before the upload starts. It keeps the photo on its way while the
  // report is being saved.
  await fault({ match: 'uploadfile', delay: 3000 });
  await attach('crack.jpg');
  await expect(text('上传中...')).toBeVisible();
  // A double click must still make one sub-report: the list compared next has room for a single
  // entry, ending in -1.
  await button('保存').dblclick();
  await expect(page.getByText(/^试验编号: BG/)).toHaveText([`试验编号: ${number}-1`]);
  await text(`试验设备: ${STATION}`).click();
  await expect(text('18500')).toBeVisible();
  await expect(page.getByLabel('附件1')).toBeVisible();
  await button('返回').click();
  // Waiting until the sub-report is gone keeps the second tap on 返回 from landing on the screen
  // that is closing.
  await expect(text('18500')).toBeHidden();
  await button('返回').click();

  await expect(text('试验名称: 年检')).toBeVisible();
  await menu('提交');
  await button('提交').click();
  await expect(cardHead).toContainText('审核中');
  await menu('审核');
  await page.getByLabel('审核意见').fill('同意');
  await choose('审核结果', '通过');
  await button('保存').click();
  // The review form has to close before the card's menu is used again.
  await expect(text('审核意见')).toBeHidden();
  await expect(cardHead).toContainText('已审核');
  await menu('下载');
  const [download] = await Promise.all([page.waitForEvent('download'), button('导出').click()]);
  expect(download.suggestedFilename()).toBe(`${number}.pdf`);
});
