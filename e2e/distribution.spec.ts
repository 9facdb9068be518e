/*
 * Takes two users through the distribution service. The first goes from the dashboard through a
 * filter by enterprise to a kind of hidden danger, ignores one and finds the count lowered. The
 * second finds a device by its name, asks for its curve over a range of days, zooms in with two
 * fingers and switches to another device. Playwright's own mouse has no second finger, so
 * pinchOpen sends raw touch events through a DevTools session.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

/** Spreads two fingers: one on a chart's curve, near its foot, and one above it. */
async function pinchOpen(page: Page, { x, y, width, height }: Record<'x' | 'y' | 'width' | 'height', number>) {
  const session = await page.context().newCDPSession(page);
  for (let step = 0; step < 10; step += 1) {
    // The fingers move apart evenly: at step 0 the reach is 20, so they are 40 px apart, and at
    // step 9 it is 110, so they are 220 px apart.
    const [middle, reach] = [x + width / 2, 20 + 10 * step];
    const touchPoints = [
      { id: 0, x: middle - reach, y: y + 0.66 * height },
      { id: 1, x: middle + reach, y: y + 0.1 * height },
    ];
    // Step 0 counts as false and puts the fingers down; the nine later steps move them.
    await session.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints });
  }
  // A touchEnd lists the fingers that are still down, here none.
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test("the dashboard leads to an enterprise's hidden danger, which is ignored and leaves the lists", async ({ page }) => {
  const { text, button } = controlsOf(page);
  await signIn(page, 'demonew');
  await expect(text('运行异常')).toBeVisible();
  await page.getByTestId('隐患').click();
  await button('筛选').click();
  await text('苏州恒润食品有限公司').click();
  await button('确定').click();
  await expect(button('移除苏州恒润食品有限公司')).toBeVisible();

  const type = page.getByRole('link', { name: /^温度过高/ });
  // Read before the press, as the link shows another number afterwards. A text with 12条 gives 12,
  // and the list must then say 11条.
  const count = Number(/(\d+)条/.exec(await type.innerText())?.[1]);
  await type.click();
  await button('处理').click();
  await expect(page.locator('svg stop[stop-color="#DE3202" i]').first()).toBeAttached();
  await button('忽略').click();
  await page.getByLabel('天数').fill('7');
  await button('确定').click();
  await expect(text('处理成功')).toBeVisible();
  await button('返回').click();
  // The locator looks the link up afresh, so this waits for the list to be renewed.
  await expect(type).toContainText(`${count - 1}条`);
});

test('a device that a search finds shows a curve over the chosen days, which zooms, and is switched for another', async ({ page }) => {
  const { text, button } = controlsOf(page);
  await signIn(page, 'demowell');
  await expect(text('运行良好')).toBeVisible();
  await page.getByRole('tab', { name: '监测' }).click();
  await page.getByPlaceholder('搜索设备').fill('1号变压');
  await page.getByRole('link', { name: /^1号变压器/ }).click();
  await text('A相电流').click();
  await expect(page.locator('svg text', { hasText: '00:00:00' })).toBeVisible();

  await text(/ ~ /).click();
  // A tap on the one chosen day clears the range, and so frees the days of other months.
  const today = await page.evaluate(() => String(new Date().getDate()));
  await button(today).click();
  await page.getByTestId('btn-prev').click();
  for (const day of ['10', '16']) await button(day).click();
  // The pattern wants the 10th from hour 00 to the 16th at hour 23, with the blank between day and
  // hour sent as a plus sign. The wait is set up before the press that causes the request.
  const asked = page.waitForRequest(/dateStrstart=\d{4}-\d\d-10\+00.*dateStrend=\d{4}-\d\d-16\+23/);
  await button('确认').click();
  await asked;
  await expect(button('确认')).toBeHidden();
  await expect(text('23:55:00')).toBeVisible();
  await pinchOpen(page, (await page.locator('svg', { hasText: '23:55:00' }).boundingBox())!);
  // The label of midnight stood on the axis before; once the curve is stretched, that part is out
  // of range and the label goes.
  await expect(page.locator('svg text', { hasText: '00:00:00' })).toHaveCount(0);
  await page.keyboard.press('Escape');

  await button('切换').click();
  await page.getByRole('treeitem', { name: /^1P1 / }).click();
  await expect(text(/低压室\/1P1 /)).toBeVisible();
});
