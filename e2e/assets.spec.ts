import type { Locator } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

test('a fire asset that is registered is listed, and a trip cuts its current', async ({ page }) => {
  const { text, tile, back } = controlsOf(page);
  await signIn(page);
  await tile('DistributionOps', '电气火灾装置维护');
  await page.getByText('请选择用户').click();
  await page.getByText('Korvane电力苏州分公司').click();
  await page.getByText('苏州恒润食品有限公司').click();
  await page.getByLabel('表计编码').fill('KA2312123456');
  await page.getByLabel('表计名称').fill('仓库照明箱');
  await page.getByLabel('表计名称').focus();
  await expect(page.getByText('KRV3200 三相多功能电表')).toBeVisible();
  await page.getByRole('button', { name: '保存' }).click();
  await expect(page.getByText('保存成功')).toBeVisible();

  await expect(page.getByRole('tab', { name: '配电运维' })).toBeVisible();
  await back();
  await text('智慧用电').click();
  await page.getByText('仓库照明箱').click();
  const current = page.getByRole('button', { name: /A相电流/ });
  await expect(current).toHaveText(/[1-9][\d.]* A/);
  await page.getByRole('button', { name: '脱扣' }).click();
  await expect(page.getByText('脱扣成功')).toBeVisible({ timeout: 15_000 });
  await expect(current).toHaveText('A相电流0.0 A');
});

const plays = (video: Locator) => expect.poll(() => video.evaluate((one: HTMLVideoElement) => one.currentTime)).toBeGreaterThan(0);

test('a wiring diagram opens, and so does the stream of a recorder', async ({ page }) => {
  const { tile, back } = controlsOf(page);
  await signIn(page);
  await tile('DistributionOps', '接线图');
  await page.getByText('恒润食品配电房 主接线图').click();
  await expect(page.frameLocator('iframe').getByText('10kV进线柜')).toBeVisible();

  await back(2);
  await tile('DistributionOps', '视频监控');
  await page.getByText('恒润食品 计量屏').click();
  await plays(page.locator('video'));
});

test('the new screen plays a stream, also on the whole screen, and the page of the command platform', async ({ page }) => {
  await signIn(page, 'demonew');
  await page.getByRole('tab', { name: '应用中心' }).click();
  await controlsOf(page).text('视频监控').click();
  await page.getByText('恒润食品 1号布控球').click();
  await plays(page.frameLocator('iframe').locator('video'));
  await expect(page.getByRole('button', { name: '全屏' })).toBeHidden();

  await page.getByText('恒润食品 高压室').click();
  await plays(page.locator('video'));
  await page.getByRole('button', { name: '全屏' }).click();
  await expect(page.locator('video:fullscreen')).toBeVisible();
});
