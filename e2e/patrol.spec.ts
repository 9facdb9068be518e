/*
 * Walks two patrols from the task list to their end. The first records a finding and presses send
 * while the signature is still on its way to the server. The second needs a second window, the
 * desk, from which tags are held to the phone while the app listens, and then passes through
 * review and archive. Both sign with drawSignature and saveSignature, in this order, before they
 * send.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';
import { doubleTap } from './doubleTap';
import { ticketControlsOf } from './ticketControlsOf';

async function drawSignature(page: Page) {
  await page.getByRole('tab', { name: '巡视确认' }).click();
  const pad = page.getByLabel('签名区域');
  // The tab slides in from the side. Drawing may begin only when the pad's left edge has come to
  // rest at 0, or the stroke would start in the wrong place.
  await expect.poll(async () => (await pad.boundingBox())?.x).toBe(0);
  await pad.hover({ position: { x: 40, y: 100 } });
  await page.mouse.down();
  // A long sideways stroke looks like a swipe between tabs. It has to stay on the pad, so the tab
  // is checked to be still selected afterwards.
  await page.mouse.move(340, 260, { steps: 5 });
  await page.mouse.up();
  await expect(page.getByRole('tab', { name: '巡视确认', selected: true })).toBeVisible();
}

/**
 * The search starts from the parent of 重置, because 保存 by itself could also match a button
 * elsewhere on the screen.
 */
const saveSignature = (page: Page) => controlsOf(page).button('重置').locator('..').getByRole('button', { name: '保存' }).click();

test('a patrol from the to-do list takes a finding, and its send waits for the signature', async ({ page, fault }) => {
  const { text, button } = controlsOf(page);
  await signIn(page);
  await page.getByRole('tab', { name: /待办/ }).click();
  // Among all tasks, the hour decides whether a patrol is among those that are drawn.
  for (const name of ['全部', '巡视工单']) await page.getByRole('checkbox', { name }).click();
  await page.getByText(/^XS20/).filter({ visible: true }).first().click();
  await page.getByRole('tab', { name: '巡视记录' }).click();
  await text('10kV进线柜').click();
  await page.getByLabel('A相电流(A)').fill('12.5');
  await text('接头温度').click();
  await page.getByLabel('异常描述：').fill('接头发热');
  await button('确定').click();
  await button('完成').click();
  // The summary is put together from the findings: number 1, its description, then a semicolon.
  await expect(page.getByLabel('小结及建议')).toHaveValue('1接头发热;');

  await drawSignature(page);
  // Holds each upload back for half a second, so that the press on 发送 comes before the signature
  // has arrived.
  await fault({ match: 'PUT ', delay: 500 });
  await saveSignature(page);
  const [sent] = await Promise.all([page.waitForResponse(/tour\/send/), button('发送').click()]);
  // The body that was sent already contains the address of the stored signature, so the send
  // waited for the upload instead of going out without it.
  expect(sent.request().postDataJSON().fjQrr).toMatch(/^https:.*\/index$/);
  await expect(button('发送')).toBeHidden();
});

interface Route {
  taskNo: string;
  points: { name: string }[];
}

test('a safety patrol is walked in order by its tags, signed, reviewed and archived', async ({ page, browser, request }) => {
  const { text, button, tile, choose, input, tab, pickMyself, pressSend } = ticketControlsOf(page);
  const routes: Route[] = await (await request.get('/_relay/routes')).json();
  // The relay knows the route and its points in order. The test takes them from there and so works
  // for any number of points.
  const { taskNo, points } = routes.find(route => route.taskNo.startsWith('AQXS'))!;
  async function sendAndReopen() {
    await pressSend();
    await expect(button('发送')).toBeHidden();
    // The ticket is opened again from the list, where the next stage awaits the same user.
    await text(taskNo).click();
  }
  await signIn(page);
  await tile('SafeProduction', '巡视管理');
  await text(taskNo).click();
  await pickMyself('确认人');
  await pickMyself('审核人');

  await tab('巡视线路');
  // In a window of its own: a tab that lies behind another is hardly drawn.
  const desk = await browser.newPage();
  await desk.goto('/_relay/desk');
  await desk.getByText(taskNo).click();
  const holdTag = (at: number) => desk.getByRole('button', { name: '贴标签' }).nth(at).click();
  // Waits for the app's request for tags along with the press. A tag held before that request
  // could go unnoticed.
  const listen = () => Promise.all([page.waitForResponse(/_relay\/tags/), button('NFC').click()]);
  await listen();
  // Positions count from 0, so this is the second tag, held first. The app must refuse it and ask
  // for the right order.
  await Promise.all([text('请按顺序巡视').waitFor(), holdTag(1)]);
  for (const [at, { name }] of points.entries()) {
    // Each tag needs a new round of listening, also the first one after the refused attempt.
    await listen();
    await holdTag(at);
    await expect(text(`${name}--巡视标准`)).toBeVisible();
    await button('完成').click();
  }
  await desk.close();
  await text('序号：1').click();
  // A double tap on the closing button must finish the point once and do no more, so the second
  // tap comes only when the button has gone.
  await doubleTap(page, button('完成'), 250, () => expect(button('完成')).toBeHidden());
  await drawSignature(page);
  await saveSignature(page);
  await sendAndReopen();

  await choose('审核结论', '通过');
  await input('审核意见').fill('同意');
  await pickMyself('归档人');
  await sendAndReopen();
  await choose('归档结论', '通过');
  await input('归档意见').fill('资料齐全');
  await sendAndReopen();
  await tab('扫码记录');
  // One entry for each point: the tag that was held out of order must have left none.
  await expect(page.getByText('NFC', { exact: true })).toHaveCount(points.length);
  await expect(button('发送')).toBeHidden();
});
