/*
 * Follows the filing of customers in electricity sales, from both sides. A salesman finds a record
 * near the phone and asks for a delay, a customer confirms a delay, and a salesman files a record
 * and brings its contract to signature. All three start with enter, which signs in, opens a
 * service and adds tab and fill to the shared controls. The position set for the file lies in
 * Nanjing, where the first test finds its district.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';
import { controlsOf } from './controlsOf';

test.use({ permissions: ['geolocation'], geolocation: { latitude: 32.06, longitude: 118.8 } });

async function enter(page: Page, user: string, service: string) {
  const controls = controlsOf(page);
  await signIn(page, user);
  await controls.text('售电管理').click();
  await controls.text(service).click();
  const tab = (name: string) => page.getByRole('tab', { name }).click();
  // Takes the last field of that name, as a screen beneath may hold one too.
  const fill = (name: string, text: string) => page.getByRole('textbox', { name, exact: true }).last().fill(text);
  return { ...controls, tab, fill };
}

test('a record is found where the phone is, and its delay is asked for', async ({ page }) => {
  const { text, button, fill } = await enter(page, 'demosales', '企业备案');
  await button('备案查询').click();
  await text('玄武区').click();
  await expect(text('已签约')).toBeVisible();
  await page.getByPlaceholder('输入企业名称过滤').fill('宏越');
  await page.keyboard.press('Enter');
  // The record that is signed leaves the list once the filter works, so the next press cannot hit
  // a list that is about to change.
  await expect(text('已签约')).toBeHidden();
  await text(/宏越/).click();

  await button('延期申请').click();
  await fill('申请延期', '7');
  await fill('申请原因', '客户仍在审批');
  await button('保存并提交').click();
  await expect(text('申请提交成功')).toBeVisible();
});

test('a customer confirms the delay that waits for him', async ({ page }) => {
  const { text, button } = await enter(page, 'KH0199', '备案确认');
  await text('备案延期确认').click();
  await expect(text(/^无锡高新产业园/)).toBeVisible();
  await button('确认').click();
  await expect(button('确认')).toBeHidden();
  // Opened again, the list must be empty: the confirmation was stored and not merely hidden.
  await text('备案延期确认').click();
  await expect(text('没有要确认的备案信息')).toBeVisible();
});

test('an unfiled record is filed, gets one contract for a double tap, and is signed by courier', async ({ page, fault }) => {
  const { text, button, tab, fill } = await enter(page, 'demosales', '企业备案');
  await text('未备案').click();
  await button('备案').click();
  await button('企业营业执照').click();
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button('照片库').click()]);
  await chooser.setFiles('backend/pictures/licence.jpg');
  await expect(text('上传成功')).toBeVisible();
  await button('提交').click();

  await tab('合同');
  await button('编制').click();
  await text('浙江售电合同').click();
  // Three digits are no valid phone number. The later row is filled in as well, which leaves the
  // form scrolled away from the complaint.
  await fill('手机', '138');
  await fill('第12行总电量', '80');
  const complaint = button('手机 不是有效电话号码');
  await expect(complaint).not.toBeInViewport();
  await button('提交').click();
  // The refused submit must scroll back to the field at fault, which was out of view a moment ago.
  await expect(complaint).toBeInViewport();
  await fill('手机', '13800000124');
  // The reply is held for 300 ms, so the second tap falls while the first save is under way. One
  // date of drafting afterwards means one contract.
  await fault({ match: 'saveContractBaseInfo', delay: 300 });
  await button('提交').dblclick();
  await expect(page.getByText(/^编制日期/)).toHaveCount(1);

  await tab('动态');
  await button('开始签约').click();
  await button('确定').click();
  await tab('合同');
  await button('签约').click();
  await text('快递').click();
  await fill('快递编号', 'SF1234567890');
  await button('保存并提交').click();
  await expect(text(/^签订日期/)).toBeVisible();
  // A signed contract cannot be signed a second time.
  await expect(button('签约')).toBeDisabled();
});
