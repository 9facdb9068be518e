/*
 * Follows a ticket of the older lists at both ends of its life. One test drafts it, adds a task
 * and sends it to the issuer; the other finishes a waiting ticket and exports it from the archive.
 * In each, the number read from a server reply links the screens, so it has to be captured before
 * the ticket is sent.
 */
import { expect, signIn, test } from './app';
import { hold } from './hold';
import { ticketControlsOf } from './ticketControlsOf';

test('a draft gets a task and is sent to its issuer', async ({ page }) => {
  const { text, button, box, tile, choose, input, tab, pickMyself, send } = ticketControlsOf(page);
  await signIn(page);
  await tile('SafeProduction', '工作票');
  await button('线路二种').click();
  await button('拟票').click();
  await choose('线路', '110kV娄葑711线');
  await button('选择设备').click();
  await page.getByRole('treeitem').getByText('110kV娄葑711线').click();
  await button('完成').click();
  await pickMyself('工作负责人');
  await pickMyself('签发人');
  await input('工作班人员').fill('张三，李四');
  await input('工作班组人员数：').fill('2');
  // This first save is meant to be refused, because the crew's group is still empty. Only the
  // second one is awaited for its number.
  await button('保存').click();
  await expect(text('检修班组必填')).toBeVisible();
  await box('班组').click();
  await page.getByRole('treeitem').getByText('运维中心').click();
  const [saved] = await Promise.all([page.waitForResponse(/saveInNp/), button('保存').click()]);
  const { task_no: number } = await saved.json();
  await expect(text('保存成功')).toBeVisible();

  await tab('工作任务');
  await button('新增').click();
  await input('工作地点：').fill('3号杆');
  await input('工作内容：').fill('清理树障');
  await button('确定').click();
  await expect(text('清理树障')).toBeVisible();
  await send();

  await text(number).click();
  await expect(page.getByRole('tab', { name: '签发', selected: true })).toBeVisible();
  await tab('内容');
  // The issuer's view must show both the crew from the form and the task added after saving.
  await expect(text('张三，李四')).toBeVisible();
  await expect(text('清理树障')).toBeVisible();
});

test('a ticket is finished with a measure ticked, stands in the archive, and is exported', async ({ page }) => {
  const { text, button, tile, back, tab, send } = ticketControlsOf(page);
  await signIn(page);
  const [listed] = await Promise.all([page.waitForResponse(/queryAqscBdyzgzpData/), tile('SafeProduction', '工作票')]);
  const { results }: { results: Record<string, string>[] } = await listed.json();
  // The start's first seven characters give the month for the archive: "2024-05-17" becomes
  // "2024-05". If no row fits, both values are empty, and the month shown there stays as it is.
  const { task_no: number = '', jhgz_kssj: start = '' } =
    results.find(row => row.status_name === '终结' && row.xk_gzfzr_name === '陈志远') ?? {};
  await button('全部').click();
  // The picker must be open before 终结 is tapped, since the rows behind it can show the same word.
  await expect(page).toHaveURL(/Pick/);
  await text('终结').click();
  await text(number).click();
  await tab('安全措施');
  await page.getByRole('checkbox').first().click();
  await expect(page.getByRole('checkbox').first()).toBeChecked();
  await send();

  await back();
  await tile('SafeProduction', '电子两票');
  // The work may have begun in the month before.
  if (!(await text(/^\d{4}-\d\d$/).innerText()).startsWith(start.slice(0, 7))) await button('上个月').click();
  // Holding the row, not tapping it, is what brings up the export.
  await hold(text(number));
  const [download] = await Promise.all([page.waitForEvent('download'), button('导出').click()]);
  expect(download.suggestedFilename()).toBe(`${number}.pdf`);
});
