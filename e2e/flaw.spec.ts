/*
 * Takes a flaw from its report to the end of its flow, then repeats parts of this on a bad
 * network. The first test walks through the steps with good replies. The second slows replies
 * down, and the third loses them after the back end has done its work. These two record what the
 * page sends, since a doubled request might not show on the screen.
 */
import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

test('a flaw is reported with a photo, found among the tasks, and sent on to its end', async ({ page }) => {
  const { text, button, tile, back, choose, attach, send } = controlsOf(page);
  await signIn(page);
  await tile('DistributionOps', '缺陷');
  await button('新增').click();
  await choose('设备名称', '瑞丰智能装备配电房');
  await page.getByLabel('缺陷描述及现象').fill('屋顶渗水');
  // The picture goes out in a PUT request. The wait begins together with the choice of the file,
  // and the save follows once the upload has started.
  await Promise.all([page.waitForRequest(request => request.method() === 'PUT'), attach('crack.jpg')]);
  const [saved] = await Promise.all([page.waitForResponse(/flaw\/save/), button('保存').click()]);
  // The number is given by the back end, so it is read from the reply and used to find the flaw
  // among the tasks.
  const { flawNo, attachUrls } = (await saved.json()).data.entity;
  expect(attachUrls).toHaveLength(1);
  await expect(page.getByRole('heading', { name: flawNo })).toBeVisible();
  await button('返回').click();
  await expect(text(/屋顶渗水/)).toBeVisible();

  await back(2);
  await page.getByRole('tab', { name: /待办/ }).click();
  await text(flawNo).click();
  await send('消缺');
  await choose('消缺结果', '已消缺');
  await send('验收');
  await choose('验收结论', '合格');
  await page.getByLabel('验收情况').fill('已不再渗水');
  await send('填报');
  await expect(button('发送')).toBeHidden();
});

test('with slow replies, what is typed survives a late load and a double tap sends once', async ({ page, fault }) => {
  const { button, box, tile, choose } = controlsOf(page);
  await signIn(page);
  // The tree takes 2 seconds, so the description is typed before it arrives and must not be
  // overwritten by it.
  await fault({ match: 'getDevTreeNodes', delay: 2000 });
  await fault({ match: 'flaw/send', delay: 1000 });
  const sent: unknown[] = [];
  page.on('request', request => request.url().includes('flaw/send') && sent.push(request.postDataJSON().qxxxms));

  await tile('DistributionOps', '缺陷');
  await button('新增').click();
  await page.getByLabel('缺陷描述及现象').fill('柜门变形');
  // Filled in by the late load, this shows that the reply has come.
  await expect(box('所属用户')).toHaveText(/配电房/);
  await choose('设备名称', '瑞丰智能装备配电房');
  await button('发送').dblclick();
  await expect(page.getByRole('tab', { name: '消缺', selected: true })).toBeVisible();
  // Compares the whole list: a second request would add an entry, and a lost text would change the
  // one that is there.
  expect(sent).toEqual(['柜门变形']);
});

test('a flaw whose replies are lost is stored once, also after a reload, and sent once', async ({ page, fault }) => {
  const { text, button, tile, choose, pressSend } = controlsOf(page);
  const sent: string[] = [];
  // An address with flaw/save adds 'save'; one that does not match gives null, and so adds
  // nothing.
  page.on('request', request => sent.push(...(/flaw\/(save|send)/.exec(request.url())?.slice(1) ?? [])));
  const lose = (match: string) => fault({ match, after: true, drop: true, times: 1 });
  await signIn(page);
  await tile('DistributionOps', '缺陷');
  await button('新增').click();
  await choose('设备名称', '瑞丰智能装备配电房');
  await page.getByLabel('缺陷描述及现象').fill('桥架松动');
  await lose('flaw/save');
  await button('保存').click();
  await expect(text('保存结果未知，请核对后再试')).toBeVisible();
  // The reload drops what the page holds in memory, so the draft and the knowledge of the open
  // save must come from storage.
  await page.reload();
  await button('继续填写').click();
  await button('保存').click();
  await button('返回核对').click();
  await text(/桥架松动/).click();

  await lose('flaw/send');
  await pressSend();
  await expect(page.getByRole('tab', { name: '消缺', selected: true })).toBeVisible();
  // Save was pressed twice, yet one request went out: the second press led to the check of the
  // list instead.
  expect(sent).toEqual(['save', 'send']);
});
