import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

test('a patrol from the to-do list takes a finding, and its send waits for the signature', async ({ page, fault }) => {
  const { text, button } = controlsOf(page);
  await signIn(page);
  await page.getByRole('tab', { name: /待办/ }).click();
  await page.getByText(/^XS20/).filter({ visible: true }).first().click();
  await page.getByRole('tab', { name: '巡视记录' }).click();
  await text('10kV进线柜').click();
  await page.getByLabel('A相电流(A)').fill('12.5');
  await text('接头温度').click();
  await page.getByLabel('异常描述：').fill('接头发热');
  await button('确定').click();
  await button('完成').click();
  await expect(page.getByLabel('小结及建议')).toHaveValue('1接头发热;');

  await page.getByRole('tab', { name: '巡视确认' }).click();
  const pad = page.getByLabel('签名区域');
  await expect.poll(async () => (await pad.boundingBox())?.x).toBe(0);
  await pad.hover({ position: { x: 40, y: 100 } });
  await page.mouse.down();
  await page.mouse.move(340, 260, { steps: 5 });
  await page.mouse.up();
  await expect(page.getByRole('tab', { name: '巡视确认', selected: true })).toBeVisible();

  await fault({ match: 'PUT ', delay: 500 });
  await button('重置').locator('..').getByRole('button', { name: '保存' }).click();
  const [sent] = await Promise.all([page.waitForResponse(/tour\/send/), button('发送').click()]);
  expect(sent.request().postDataJSON().fjQrr).toMatch(/^https:.*\/index$/);
  await expect(button('发送')).toBeHidden();
});

test('a tag from the desk opens the report of the point that is due, and a later one does not', async ({ page, browser, request }) => {
  const { text, button } = controlsOf(page);
  const [route] = await (await request.get('/_relay/routes')).json();
  await signIn(page);
  await page.goto(`/SafeProductionPatrol?uuid=${route.uuid}`);
  await page.getByRole('tab', { name: '巡视线路' }).click();
  // In a window of its own: a tab that lies behind another is hardly drawn.
  const desk = await browser.newPage();
  await desk.goto('/_relay/desk');
  await desk.getByText(route.taskNo).click();
  const holdTag = async (at: number) => {
    await Promise.all([page.waitForResponse(/_relay\/tags/), button('NFC').click()]);
    await desk.getByRole('button', { name: '贴标签' }).nth(at).click();
  };

  await Promise.all([text('请按顺序巡视').waitFor(), holdTag(1)]);
  const [checkIn] = await Promise.all([page.waitForResponse(/newenergy\/aqscxs/), holdTag(0)]);
  expect(await checkIn.json()).toMatchObject({ status: 1 });
  await expect(text(`${route.points[0].name}--巡视标准`)).toBeVisible();
  await desk.close();
});
