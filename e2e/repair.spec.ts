import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';
import { ticketControlsOf } from './ticketControlsOf';

test.use({ permissions: ['geolocation'], geolocation: { latitude: 31.299, longitude: 120.5853 } });

test('a customer reports a fault at the located address, and rates one that is finished', async ({ page }) => {
  const { text, button, box, tile, back } = controlsOf(page);
  await signIn(page, 'democustomer');
  const repairTile = page.getByRole('button', { name: /^(\d+\s*抢修|抢修\s*\d+)$/ }).last();
  const openOrders = async () => Number(/\d+/.exec(await repairTile.innerText()));
  const before = await openOrders();
  await tile('DistributionOps', '一键报修');
  await button('新增').click();
  await expect(page.getByLabel('报修位置')).toHaveValue(/苏州市/);
  await box('用电单位').click();
  await expect(page).toHaveURL(/Pick/);
  await text('凯盛食品配电房').click();
  await page.getByLabel('报修描述').fill('三楼办公区停电');
  await button('保存').click();
  await expect(page.getByRole('tab', { name: '处理信息' })).toBeVisible();
  await button('返回').click();
  await expect(text('三楼办公区停电')).toBeVisible();

  await page.getByText('待评价').first().click();
  await page.getByRole('tab', { name: '评价' }).click();
  await page.getByRole('radio', { name: '4星' }).click();
  await expect(page.getByLabel('评价意见')).toHaveValue('比较满意，仍可改善');
  await button('保存').click();
  await expect(text('保存成功')).toBeVisible();
  await expect(button('保存')).toBeHidden();
  await back(2);
  await expect.poll(openOrders).toBe(before + 1);
});

test('a report is dispatched, repaired with position and video, sent once for a double tap, and archived', async ({ page, fault }) => {
  const { text, button, tile, back, attach, send } = controlsOf(page);
  await signIn(page);
  await tile('DistributionOps', '抢修');
  await page.getByText('负责人: 暂无').first().click();
  const number = await page.getByRole('heading', { name: /^BX/ }).innerText();
  await ticketControlsOf(page).pickMyself('负责人');
  await send('故障抢修');

  await fault({ match: 'SendRepairData', delay: 500, times: 1 });
  const sent: unknown[] = [];
  page.on('request', request => request.url().includes('SendRepairData') && sent.push(request.postDataJSON()));
  await expect(page.frameLocator('iframe').locator('.mark.location')).toHaveCount(1);
  await page.getByLabel('抢修记录').fill('更换空开');
  await Promise.all([page.waitForRequest(request => request.method() === 'PUT'), attach('fan.mp4')]);
  await button('发送').dblclick();
  await expect(page.getByRole('tab', { name: '故障归档', selected: true })).toBeVisible();
  expect(sent).toMatchObject([{ gzqxAttachUrl: [expect.stringContaining('fan.mp4')], fzrLatitude: expect.closeTo(31.3, 1) }]);
  await send('故障受理');
  await expect(button('发送')).toBeHidden();
  await back();
  await expect(text(number)).toBeHidden();
});

test('the order of a PV station takes attachments, and gives one up, without being saved', async ({ page }) => {
  const { text, button, attach } = controlsOf(page);
  await signIn(page);
  await text('光伏监控').click();
  await page.getByRole('tab', { name: '服务' }).click();
  await text('抢修（Dornel）').click();
  await page
    .getByText(/故障抢修GFBX[\d :-]+负责人: 陈志远/)
    .first()
    .click();
  await attach('panels.jpg', 'crack.jpg');
  await expect(text('保存附件成功')).toBeVisible();
  await button('删除附件1').click();
  await expect(text('删除附件成功')).toBeVisible();
  await page.reload();
  await expect(page.getByRole('button', { name: '删除附件' })).toHaveCount(1);
});
