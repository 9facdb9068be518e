/*
 * Tests what is reached from the home screen: the message centre, the search and the news. The
 * first test deletes messages and reloads to see them stay gone. The second slows one part of the
 * search to tell instant results from late ones. The third scrolls the news to their end and opens
 * the last article.
 */
import { expect, signIn, test } from './app';

test('messages are deleted together and stay gone', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByText('消息中心', { exact: true }).click();
  const times = page.getByText(/^\d{4}(-\d\d){2} \d\d:\d\d$/);
  // The text is read once and kept. times.first() would move on to the next message after the
  // deletion.
  const newest = page.getByText((await times.first().textContent())!);
  await page.getByRole('button', { name: '删除' }).click();
  await page.getByRole('button', { name: '全选' }).click();
  // The same button as before: its first press starts the selection, this one deletes what is
  // selected.
  await page.getByRole('button', { name: '删除' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('删除成功')).toBeVisible();
  await expect(newest).toBeHidden();
  await page.reload();
  // Some message must show first, or the check below would pass on a list that is still loading.
  await expect(times.first()).toBeVisible();
  await expect(newest).toBeHidden();
});

test('the search finds services at once, the rest after a pause, and opens what it found', async ({ page, fault }) => {
  await fault({ match: 'SearchUserDevList', delay: 3000 });
  await signIn(page);
  await page.getByRole('button', { name: '搜索' }).click();
  const field = page.getByRole('textbox', { name: '搜索' });
  await field.fill('光伏');
  await expect(page.getByRole('button', { name: '光伏监控' })).toBeVisible();
  // Services are there while the other sections are not, which shows that they do not wait for the
  // search.
  await expect(page.getByText('设备', { exact: true })).toBeHidden();
  for (const section of ['设备', '新闻', '政策']) await expect(page.getByText(section, { exact: true })).toBeVisible();

  await page.getByRole('button', { name: '高新产业园 6 兆瓦屋顶光伏项目并网发电' }).click();
  await expect(page).toHaveURL(/CommonWebpage/);
  await page.goBack();
  await expect(field).toHaveValue('光伏');
  await page.getByRole('button', { name: '光伏监控' }).click();
  await expect(page).toHaveURL(/HomePage/);
});

test('news come page by page, and an article opens', async ({ page }) => {
  await signIn(page);
  await page.getByRole('tab', { name: '资讯' }).click();
  const articles = page.getByRole('link').filter({ hasText: /阅读/ });
  // The wheel turns whatever lies under the mouse, so it is put over the list.
  await articles.first().hover();
  await expect(async () => {
    await page.mouse.wheel(0, 3000);
    // The short limit ends a try quickly, and toPass then scrolls on to the next page.
    await expect(page.getByText('没有更多了')).toBeVisible({ timeout: 200 });
  }).toPass();
  await articles.last().click();
  await expect(page).toHaveURL(/news\/\d+$/);
});
