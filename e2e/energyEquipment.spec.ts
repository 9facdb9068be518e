/*
 * Covers reports of equipment exceptions and the repair records of two equipment books. Its own
 * controlsOf gives the tests their locators and a step that attaches two pictures. The first test
 * reports an exception, edits it, then deletes it through a long press on its card. The second
 * runs once for each book: the first save is refused, the second succeeds, and a photo is then
 * deleted from the stored record. Both reopen what they have saved, so the checks see stored
 * values and not the form's leftovers.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { pause } from './doubleTap';
import { hold } from './hold';

/** Screens that lie beneath, and tabs that are not shown, keep their texts in the page. */
const controlsOf = (page: Page) => {
  // No last() is applied here: where a text shows twice, Playwright refuses the press until the
  // caller narrows it with first() or last().
  const text = (name: string | RegExp) => page.getByText(name, { exact: true }).filter({ visible: true });
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  // Counts the photos by their delete buttons, whose names begin with 删除. Pressing one of these
  // takes that photo away.
  const photos = button(/^删除/);
  async function addTwoPhotos() {
    await button('添加附件').click();
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button('照片库').click()]);
    await chooser.setFiles(['backend/pictures/crack.jpg', 'backend/pictures/meter.jpg']);
    await expect(photos).toHaveCount(2);
  }
  return { text, button, photos, addTwoPhotos };
};

test('an exception is reported with two photos, edited and deleted', async ({ page }) => {
  const { text, button, photos, addTwoPhotos } = controlsOf(page);
  await signIn(page);
  await page.goto('/EquipmentExceptions');
  await button(/新增/).click();
  await button(/请选择单位/).click();
  await text('恒润食品').click();
  await button(/选择设备/).click();
  await expect(page).toHaveURL(/PickDevice/);
  // The tree is opened level by level, since a node can be pressed only once its parent shows it.
  // The screen beneath may hold the same name, hence last().
  for (const node of ['恒润食品', '生活区', '1号电蒸箱']) await text(node).last().click();
  await page.getByLabel('异常信息描述').fill('门封漏汽');
  await page.getByLabel('发现人员').fill('李娜');
  await addTwoPhotos();
  await button('确定').click();

  const card = text('1号电蒸箱设备异常');
  await card.click();
  await expect(photos).toHaveCount(2);
  await page.getByLabel('异常信息描述').fill('门封已更换');
  await button('确定').click();
  await card.click();
  await expect(page.getByLabel('异常信息描述')).toHaveValue('门封已更换');
  await button('返回').last().click();
  await hold(card);
  await button('删除').click();
  await expect(card).toBeHidden();
});

for (const book of ['EquipmentRecord', 'Architecture.EquipmentRecord']) {
  test(`${book}: a refused repair record keeps its photos; once saved, one of them is deleted`, async ({ page, fault }) => {
    const { text, button, photos, addTwoPhotos } = controlsOf(page);
    await signIn(page);
    await page.goto(`/${book}`);
    await text('点击查看').first().click();
    await page.getByRole('tab', { name: '检修情况' }).click();
    // The whole button must be on the screen, not merely a part of it.
    await expect(button('添加检修记录')).toBeInViewport({ ratio: 1 });
    await button('添加检修记录').click();
    await addTwoPhotos();
    await fault({ match: 'repairUpload', reply: { status: '0', message: '台账已锁定' }, times: 1 });
    await button('确定').click();
    await expect(text('台账已锁定')).toBeVisible();
    // The second press sends the photos kept from the refused try. The reply is told by the body
    // of its request, which may be null, hence the empty string.
    await Promise.all([
      page.waitForResponse(response => /"type":"repair"/.test(response.request().postData() ?? '')),
      button('确定').click(),
    ]);

    const view = text(/^检修时间：\d/)
      .first()
      .locator('../..')
      .getByRole('button', { name: '查看' });
    await view.click();
    await button('编辑').click();
    await expect(photos).toHaveCount(2);
    await photos.first().click();
    await Promise.all([page.waitForResponse(/standingbook/), button('确定').click()]);
    await button('取消').click();
    // The next button may lie where the last one was, and a press that follows too soon could be
    // taken for a double tap.
    await pause(page);
    await button('关闭').click();
    await view.click();
    await button('编辑').click();
    // The record was closed and opened again, so one photo left means that the deletion was
    // stored.
    await expect(photos).toHaveCount(1);
  });
}
