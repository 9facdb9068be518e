/*
 * Follows the device book in two ways: by adding a transformer to a room and giving it a photo,
 * and by opening an existing device from the search. Both tests take their presses from controlsOf
 * and read the form through fieldOf. The first walks back up from the new record to the book, the
 * second moves on through the tabs of the record to a flaw.
 */
import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

/**
 * Screens beneath stay in the page with fields of the same label, so the hidden ones are left out.
 */
const fieldOf = (page: Page, label: string) => page.getByLabel(label, { exact: true }).filter({ visible: true });

test('a transformer is added to a room, and takes a photo', async ({ page }) => {
  const { text, button, choose, tile } = controlsOf(page);
  const isAt = (title: string) => expect(page.getByRole('heading', { name: title, exact: true }).last()).toBeVisible();
  await signIn(page);
  await tile('DistributionOps', '设备台账');
  await text('恒润食品配电房').click();
  await text('高压室').click();
  await expect(text('10kV进线柜')).toBeVisible();
  await button('选择设备类型过滤').click();
  await button('新增变压器').click();
  await fieldOf(page, '设备名称').fill('站用变');
  await choose('生产厂家', '恒岳电气');
  await choose('设备型号', 'SCB13-800/10');
  // Nobody typed this value: it comes with the chosen model, whose name SCB13-800/10 carries the
  // 800.
  await expect(fieldOf(page, '额定容量')).toHaveValue('800');
  await button('保存').click();
  await isAt('站用变');

  await button('编辑').click();
  await button('添加附件').click();
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button('照片库').click()]);
  // The wait starts before the file is handed over, or a quick reply could be missed.
  const upload = page.waitForResponse(/device\/create/);
  await chooser.setFiles({ name: '铭牌 A&B#1.jpg', mimeType: 'image/jpeg', buffer: readFileSync('backend/pictures/meter.jpg') });
  // The blank, the & and the # would cut or change the name if it went into an address unescaped.
  // The name must come back whole, with the extension split off.
  expect((await (await upload).json()).data.entity).toMatchObject({ fileName: '铭牌 A&B#1', fileExt: 'jpg' });
  await expect(button('附件1')).toBeVisible();

  await button('返回').click();
  await expect(button('站用变的详细信息')).toBeVisible();
  await page.getByRole('link', { name: '恒润食品配电房' }).last().click();
  await isAt('恒润食品配电房');
  await button('返回').click();
  await isAt('设备台账');
});

test('the search opens the record of a device, with its live values and its flaws', async ({ page }) => {
  const { text, button } = controlsOf(page);
  await signIn(page);
  await button('搜索').click();
  await page.getByPlaceholder('搜索').filter({ visible: true }).fill('1号变压器');
  await page.getByText('1号变压器', { exact: true }).first().click();
  await expect(fieldOf(page, '额定容量')).toHaveValue('630');
  await expect(fieldOf(page, '额定容量')).not.toBeEditable();
  await page.getByRole('tab', { name: '实时监控' }).click();
  await expect(text(/采集时间/)).toBeVisible();
  await page.getByRole('tab', { name: '缺陷记录' }).click();
  await page
    .getByText(/^QX\d+$/)
    .first()
    .click();
  await expect(page.getByRole('heading', { name: /^QX/ })).toBeVisible();
});
