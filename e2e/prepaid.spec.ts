/*
 * Takes the prepaid pages through a browser: a recharge, cutting a consumer off and restoring it,
 * and filing and deleting a concentrator with its meter. Every test starts signed in and goes
 * through the pages as a user would. The tests check the outcome in the lists and on the cards as
 * well as in the messages, and each step relies on what the earlier ones have left in the back
 * end.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { holdCode, withCamera } from './camera';
import { controlsOf } from './controlsOf';
import { pause } from './doubleTap';

withCamera();

test.beforeEach(({ page }) => signIn(page));

async function openTile(page: Page, name: string) {
  const { button } = controlsOf(page);
  await button('更多').click();
  await page.getByRole('tab', { name: '园区抄表' }).click();
  await button(name).click();
}

test('a recharge is ordered once for a double tap, and shows on the card, among the transactions and on the home', async ({ page }) => {
  const { text, button } = controlsOf(page);
  const orders: unknown[] = [];
  page.on('request', request => request.url().includes('getOrderInfo') && orders.push(request.postDataJSON()));
  await openTile(page, '我的钱包');
  const card = page.getByRole('button', { name: /余额/ }).first();
  // Reckoned in cents, to keep fractions from drifting: a card ending in 23.45 gives 2345 + 1050 =
  // 3395, thus 33.95. It is read before the recharge, as the card shows the new balance
  // afterwards.
  const balance = (Math.round(Number(/[\d.]+$/.exec(await card.innerText())) * 100) + 1050) / 100;

  await card.click();
  await text('充值方式').click();
  await page.getByRole('radio', { name: '微信' }).click();
  await page.getByLabel('充值金额').fill('10.50');
  await button('立即充值').dblclick();
  await button('支付').click();
  await expect(text('10.5元')).toBeVisible();
  // The list has to match in length too, so a second order from the double click would fail here.
  expect(orders).toMatchObject([{ paytype: 'WX', amount: 10.5 }]);

  await button('返回').click();
  await expect(card).toContainText(String(balance));
  await page.getByText('明细').first().click();
  await expect(text('10.50')).toBeVisible();
  await button('返回').click();
  // Each page is awaited before the next step back, or the click could land on the page that is
  // just being left.
  await expect(card).toBeVisible();
  await button('返回').click();
  await expect(page.getByRole('tab', { name: '园区抄表' })).toBeVisible();
  await button('返回').click();
  await page.getByRole('button', { name: /^园区抄表/ }).click();
  await expect(page.getByText(`电费:${balance}元`)).toBeVisible();
});

test('a consumer is cut off though the reply is lost, and restored', async ({ page, fault }) => {
  const { text, button } = controlsOf(page);
  const row = page.getByRole('row', { name: /恒润食品 1P3/ });
  const code = page.getByPlaceholder('请输入验证码');
  await openTile(page, '断电控制');
  await row.getByRole('button', { name: '断电' }).click();
  await button('获取验证码').click();
  await code.fill('654321');
  await button('确定').click();
  await expect(text('验证码错误')).toBeVisible();

  // Only the reply is lost, and only once: the command itself takes effect. Hence the message that
  // the result is unknown, while the row already shows the consumer as cut off.
  await fault({ match: 'sendMeterControl', after: true, drop: true, times: 1 });
  await code.fill('123456');
  // Keeps the coming click on 确定 apart from the earlier one on the same button, so that it is not
  // taken for a double tap.
  await pause(page);
  await button('确定').click();
  await expect(text('结果未知，请查看列表状态')).toBeVisible();
  await expect(row).toContainText('已断电');
  await button('取消').click();

  await page.getByRole('radio', { name: '上电' }).click();
  await row.getByRole('button', { name: '上电' }).click();
  await button('获取验证码').click();
  await code.fill('123456');
  await button('确定').click();
  // The list is still narrowed to consumers that can be restored, so the row's disappearance shows
  // that the power is back.
  await expect(row).toBeHidden();
});

test('a concentrator and a meter on it are filed from their labels, and deleted in the other order', async ({ page }) => {
  const { text, button, box, choose, tile, back } = controlsOf(page);
  // The code is held up before the tile is opened, so it is there when the camera starts. In the
  // calls below, `t=0` leads to the concentrator's form and `t=1` to the meter's.
  const scan = async (query: string) => {
    await holdCode(`http://localhost/web/dev.htm?${query}`);
    await tile('DistributionOps', '扫码建档');
  };
  // Ends without checking the outcome, because its two calls expect different ones: a refusal
  // while the meter is still on the concentrator, and success once the meter is gone. It begins
  // with a step back, so it must be called from a page that lies one step from the tiles.
  const deleteDcu = async () => {
    await back();
    await tile('DistributionOps', 'DCU档案');
    await text('新集中器').click();
    await button('删除').click();
    await button('是').click();
  };

  await scan('t=0&i=319900000001');
  await page.getByLabel('DCU名称').fill('新集中器');
  await choose('DCU型号', 'KRD1000 集中器');
  await button('保存').click();
  await expect(page).toHaveURL(/DcuManager/);
  await back();

  await scan('t=1&i=329900000001');
  // The rooms are known from the concentrator's form, so none is preset.
  await choose('配电室', '恒润食品 高压室');
  await page.getByLabel('表计名称').fill('新电表');
  await expect(box('DCU')).toContainText('集中器');
  await box('DCU').click();
  await page.getByPlaceholder('输入名称过滤').fill('新集中器');
  await text('恒润食品 新集中器').click();
  await button('保存').click();
  await button('10kV进线柜').click();
  await button('确定').click();
  // Once linked, the cabinet leaves the list of those without a meter and turns up under 已关联.
  await expect(button('10kV进线柜')).toBeHidden();
  await text('已关联').click();
  await expect(button('10kV进线柜')).toBeVisible();

  await deleteDcu();
  await expect(text('该DCU下还有表计，不能删除')).toBeVisible();

  await back();
  await tile('DistributionOps', '表计管理');
  await text('恒润食品 新电表').click();
  // The meter is first released from its cabinet, and the message that it has no device is awaited
  // before it is deleted.
  await button('解除关联').click();
  await button('确定').click();
  await expect(text('表计：329900000001未关联设备')).toBeVisible();
  await button('删除').click();
  await button('确定').click();
  await expect(page).toHaveURL(/MeterManager/);

  await deleteDcu();
  await expect(text('删除成功')).toBeVisible();
});
