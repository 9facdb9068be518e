import { expect, signIn, test } from './app';

const push = { title: '变压器温度越限', service: 'alarm' };

test.describe('with notifications allowed', () => {
  test.use({ permissions: ['notifications'] });

  test('an alarm leads to the alarms, also when it starts the app', async ({ page, request }) => {
    await signIn(page);
    await expect(async () => {
      await request.post('/_relay/push', { data: push });
      await expect(page.getByText(push.title).first()).toBeVisible({ timeout: 500 });
    }).toPass();
    await page.getByText(push.title).first().click();
    await expect(page.getByRole('tab', { name: '报警' })).toHaveAttribute('aria-selected', 'true');

    await page.goto('/_relay/desk');
    await page.getByRole('button', { name: '点开通知' }).click();
    await expect(page.getByRole('tab', { name: '报警' })).toHaveAttribute('aria-selected', 'true');
  });
});

test('a damaged package is refused, a sound one is handed on', async ({ page, request }) => {
  await signIn(page);
  await page.getByRole('tab', { name: '我的' }).click();
  const upgrade = async (kind: string) => {
    await request.post('/_relay/upgrade', { data: { package: kind } });
    await page.getByText('检查更新', { exact: true }).click();
    await page.getByRole('alertdialog', { name: '发现新版本' }).getByRole('button', { name: '下载' }).click();
  };
  await upgrade('damaged');
  await expect(page.getByText('下载失败: MD5 mismatch')).toBeVisible();

  const saved = page.waitForEvent('download');
  await upgrade('sound');
  await page.getByText('检查更新', { exact: true }).click();
  await expect(page.getByText('正在下载')).toBeVisible();
  expect((await saved).suggestedFilename()).toMatch(/\.apk$/);
});
