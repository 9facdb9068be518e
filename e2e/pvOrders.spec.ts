import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

function orderControls(page: Page) {
  const { text, button } = controlsOf(page);
  return {
    text,
    button,
    async openList(name: string) {
      await signIn(page, 'demonew');
      await page.getByRole('tab', { name: '工作台' }).click();
      await text(name).click();
    },
    async pickMyself(label: string) {
      await text(label).click();
      await page.getByRole('textbox', { name: '搜索' }).fill('林晓雯');
      await page.getByRole('treeitem', { name: /林晓雯/ }).click();
      await button('完成').click();
    },
    async attach(picture: string) {
      await button('添加附件').click();
      const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button('从相册选择').click()]);
      await chooser.setFiles(`backend/pictures/${picture}`);
    },
  };
}

test('a cleaning is raised, sent once with the photo that was still uploading though the reply is lost, and passed', async ({
  page,
  fault,
}) => {
  const { text, button, attach, openList, pickMyself } = orderControls(page);
  const sends: string[] = [];
  page.on('request', request => request.url().includes('sendPVCleanWorkOrder') && sends.push(request.url()));
  await openList('清洗工单');
  await button('新增').click();
  await page.setViewportSize({ width: 390, height: 400 });
  await page.getByRole('textbox', { name: '清洗内容' }).focus();
  await expect(text('站点名称')).not.toBeInViewport();
  await button('确认').click();
  await expect(text('站点名称')).toBeInViewport();
  await page.setViewportSize({ width: 390, height: 844 });
  await text('站点名称').click();
  await page.getByRole('option', { name: '东吴新材料光伏电站' }).click();
  await text('计划清洗日期').click();
  await button('确定').click();
  await pickMyself('清洗人');
  await page.getByRole('textbox', { name: '清洗内容' }).fill('水洗 A&B 区，100%');
  await button('确认').click();
  await expect(page.getByRole('tab', { name: /全部\s+\(6\)/ })).toBeVisible();

  await page.getByRole('button', { name: /待处理.*水洗 A&B 区，100%/ }).click();
  await button('处理').click();
  await pickMyself('实际清洗人');
  await fault({ match: 'mobileDevice', delay: 3000 });
  await attach('tower.jpg');
  await expect(text('上传中...')).toBeVisible();
  await fault({ match: 'sendPVCleanWorkOrder', after: true, drop: true, times: 1 });
  await button('确认').dblclick();

  await button('通过').click();
  expect(sends).toEqual([expect.stringContaining('tower.jpg')]);
  await button('验收').click();
  await expect(text('操作成功')).toBeVisible();
  await expect(text('通过')).toBeVisible();
  await button('返回').click();
  await expect(page.getByRole('tab', { name: /全部\s+\(5\)/ })).toBeVisible();
});

test('a patrol stops at open items, and keeps an abnormal one that is saved on leaving', async ({ page }) => {
  const { text, button, attach, openList } = orderControls(page);
  await openList('巡视工单');
  await text(/^XSGD\d{8}031$/).click();
  await button('处理').click();
  await button('下一步').click();
  await expect(text('请确认所有巡视项')).toBeVisible();

  await page.getByRole('button', { name: '巡视', exact: true }).first().click();
  await page.getByRole('radio', { name: '异常' }).click();
  await page.getByRole('textbox', { name: '记录' }).fill('玻璃碎裂');
  await attach('crack.jpg');
  await button('确认').click();
  await expect(button('确认')).toBeHidden();
  // The browser's own button: `page.goBack` would wait for the navigation that is held back.
  const browser = await page.context().newCDPSession(page);
  const { entries, currentIndex } = await browser.send('Page.getNavigationHistory');
  await browser.send('Page.navigateToHistoryEntry', { entryId: entries[currentIndex - 1]!.id });
  await button('保存').click();
  await expect(text('保存成功')).toBeVisible();
  await expect(button('处理')).toBeEnabled();

  await page.reload();
  await button('处理').click();
  await expect(text('异常')).toBeVisible();
});
