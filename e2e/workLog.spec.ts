import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';
import { hold } from './hold';

test('a work log is written, exported, found in its month and deleted', async ({ page }) => {
  const { text, button } = controlsOf(page);
  await signIn(page);
  await page.getByRole('button', { name: '更多' }).click();
  await page.getByRole('tab', { name: '生产管理' }).click();
  await page.getByTestId('SafeProductionStandard').getByRole('button', { name: '工作日志' }).click();
  await button('新增').click();
  await page.getByLabel('1、巡视工作').fill('1号主变 A&B\n油温 65%');
  await button('导出PDF').click();
  await button('导出').click();
  await expect(text('导出异常，请稍后再试')).toBeVisible();

  const [saved] = await Promise.all([page.waitForRequest(/saveWorkLog/), button('保存').click()]);
  await expect(text('保存成功')).toBeVisible();
  await button('导出PDF').click();
  const [download] = await Promise.all([page.waitForEvent('download'), button('导出').click()]);
  const { rq, tbTime, uuid } = saved.postDataJSON();
  expect(download.suggestedFilename()).toBe(`log-${rq}.pdf`);

  await button('返回').click();
  await hold(text(tbTime));
  const [deleted] = await Promise.all([page.waitForRequest(/deleteWorkLog/), button('确认').click()]);
  expect(deleted.postData()).toBe(`uuids=${uuid}`);
  await expect(text('删除成功')).toBeVisible();
  await expect(text(tbTime)).toBeHidden();
});
