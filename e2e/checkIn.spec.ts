/*
 * Checks the on-duty check-in from the press on its tile to the history, and the map frame on its
 * own. Both tests go through openCheckIn, which signs in and waits until an address in Suzhou
 * shows, as the geolocation set for the file lies there. The first test carries the chosen place,
 * the remark and the photo through a refused save, then finds the remark and the photo in the
 * history. The second posts a scene straight to the map and looks at what it draws.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';

test.use({ permissions: ['geolocation', 'camera'], geolocation: { latitude: 31.299, longitude: 120.5853 } });

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function openCheckIn(page: Page) {
  await signIn(page);
  await page.getByText('安全值班签到').click();
  // The address shows that the position has been resolved. Both tests build on this: one adjusts
  // the place, the other counts the mark of the location.
  await expect(page.getByText(/^江苏省苏州市/)).toBeVisible();
}

/** How many white pixels a picture has in its upper left and its lower right corner; the browser's test camera shows only green. */
async function whiteInCorners(address: string) {
  // The test hands this function to page.evaluate, which sends its source to the browser. It can
  // therefore use nothing from this module, just its argument and the browser's own globals.
  const picture = await createImageBitmap(await (await fetch(address)).blob());
  const { width, height } = picture;
  const canvas = new OffscreenCanvas(width, height).getContext('2d')!;
  canvas.drawImage(picture, 0, 0);
  // The data holds four bytes a pixel, in the order red, green, blue, alpha, so index 6 is the
  // blue of the second pixel (6 % 4 = 2). Blue tells white from the green of the test camera,
  // which has little of it.
  const whiteAt = (x: number, y: number) =>
    canvas.getImageData(x, y, width / 2, height / 4).data.filter((blue, at) => at % 4 === 2 && blue > 180).length;
  return [whiteAt(0, 0), whiteAt(width / 2, height * 0.75)];
}

test('a check-in at a chosen place, with a marked photo, outlasts a failed save and shows in history and distribution', async ({
  page,
  fault,
}) => {
  await openCheckIn(page);
  await button(page, '地址微调').click();
  const place = page.getByRole('radio').nth(2);
  const [name = ''] = (await place.innerText()).split('\n');
  await place.click();
  await button(page, '完成').click();
  await button(page, '签到').click();
  await expect(page.getByText(`${name}, `)).toBeVisible();

  await page.getByPlaceholder('请填写备注').fill('已到岗');
  await button(page, '添加附件').click();
  await button(page, '拍照').click();
  await button(page, '确认').click();
  // Set for one reply, so that the first submit is refused and the second goes through. Nothing is
  // filled in again between the two, which proves that the form has kept its contents.
  await fault({ match: 'SaveUserSignInData', reply: { status: '0', message: '服务器忙' }, times: 1 });
  await button(page, '提交').click();
  await expect(page.getByText('服务器忙', { exact: true })).toBeVisible();
  await button(page, '提交').click();
  await expect(page.getByText('今日你已签到1次')).toBeVisible();

  await page.getByRole('tab', { name: '历史记录' }).click();
  await expect(page.getByText('已到岗')).toBeVisible();
  const photo = await page.locator('img[src*="mobileDevice"]').first().getAttribute('src');
  for (const white of await page.evaluate(whiteInCorners, photo!)) expect(white).toBeGreaterThan(100);

  await expect(page.getByRole('tab', { name: '下属签到' })).toBeVisible();
  await page.getByText('签到历史分布').click();
  await expect(page.getByText('陈志远 今日签到1次')).toBeVisible();
  await expect(page.locator('iframe:visible').contentFrame().locator('.mark.place')).toHaveCount(1);
});

test('the map page takes names and picture addresses as data', async ({ page }) => {
  await openCheckIn(page);
  const map = page.frameLocator('iframe');
  await expect(map.locator('.mark.location')).toHaveCount(1);
  const markup = '"><b>电站</b>';
  const scene = { marks: [{ kind: 'place', latitude: 31, longitude: 120, name: markup, picture: markup }], covered: { top: 0, bottom: 0 } };
  await page.evaluate(sent => frames[0]!.postMessage(sent, '*'), JSON.stringify(scene));
  // This comes before the count of b elements, which would also be zero while the scene is not yet
  // drawn. A name taken as markup would lose its tags from the text and add a b element.
  await expect(map.locator('.mark')).toHaveText(markup);
  await expect(map.locator('b')).toHaveCount(0);
});
