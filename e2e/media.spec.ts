/*
 * Drives the features that need a camera, a microphone, a location or a video stream, with their
 * input supplied by the tests. Codes are held before the camera, a phrase is handed to the relay
 * before it is spoken, and the position is set on the browser context. Input is set up before the
 * step that consumes it, and the result is then read from the page or, for sign-in and picture,
 * from the server as well.
 */
import { expect, signIn, test } from './app';
import { holdCode, withCamera } from './camera';
import { keepDown } from './hold';

withCamera();

test('each code that the home scans goes to whoever knows it', async ({ page, request }) => {
  // A code that nobody knows comes first: it has to be named in a message instead of being opened
  // as an address.
  await holdCode('http://localhost/elsewhere');
  await signIn(page);
  const scan = page.getByRole('button', { name: '扫一扫' });
  await scan.click();
  await expect(page.getByText('不支持的二维码格式:http://localhost/elsewhere').first()).toBeVisible();
  await page.goBack();

  // The address stands behind a prefix here, and its `i` value has to arrive as `addr` of the
  // meter's page.
  await holdCode('meter: http://localhost/web/dev.htm?t=1&i=000000000000');
  await scan.click();
  await expect(page).toHaveURL(/MeterDetail\?.*addr=000000000000/);
  await page.goBack();

  await holdCode('http://localhost/web/dev.html?i=11000106&cln=PowerTransformer');
  await scan.click();
  await expect(page.getByLabel('设备名称', { exact: true })).toHaveValue('1号变压器');
  await page.goto('/');

  // The sign-in page of another browser contains the id of its waiting session. Scanning that id
  // must lead to a question, and only the confirming press signs the other side in, which line by
  // line is what follows here.
  const id = /sso\/state\/([\w-]+)/.exec(await (await request.get('/sso')).text())![1];
  await holdCode(`http://localhost/sso?${id}`);
  await scan.click();
  await page.getByRole('button', { name: '确认登录' }).click();
  await expect(scan).toBeVisible();
  // Asks the server itself, because the phone's return to the home doesn't prove that the waiting
  // session was signed in.
  expect(await (await request.get(`/sso/state/${id}`)).text()).toContain('您已登录');
});

test('what is said into the search of the home is searched for', async ({ page, request }) => {
  // Sets what the recognition will answer, so it has to be in place before the button is held.
  await request.put('/_relay/phrase', { data: '缺陷' });
  await signIn(page);
  await page.getByRole('button', { name: '搜索' }).click();
  // A busy machine may take longer than one hold to open its microphone.
  await expect(async () => {
    await page.getByRole('button', { name: '按住 说出搜索关键字' }).hover();
    await page.mouse.down();
    await expect(page.getByText('向上滑取消')).toBeVisible();
    await keepDown(page, 1000);
    await page.mouse.up();
    // The short limit ends a failed attempt, so that toPass can begin again with a new hold. The
    // visibility filter skips search fields on screens that lie behind.
    await expect(page.getByPlaceholder('搜索').filter({ visible: true })).toHaveValue('缺陷', { timeout: 5000 });
  }).toPass();
  await expect(page.getByRole('button', { name: /缺陷/ }).first()).toBeVisible();
});

test('work to do lies on a map, each place with its distance and the way there', async ({ page, context }) => {
  await context.grantPermissions(['geolocation']);
  await context.setGeolocation({ latitude: 31.3, longitude: 120.62 });
  await signIn(page);
  await page.getByRole('tab', { name: '待办' }).click();
  // Not every kind of task has a place, so the map may open at any card.
  const task = page.locator('[tabindex]', { has: page.getByRole('button', { name: '定位' }) }).first();
  // Two capitals followed by at least six capitals, digits or hyphens: the number is read from the
  // card because the tasks differ from run to run.
  const [taskNo] = /[A-Z]{2}[A-Z\d-]{6,}/.exec(await task.innerText())!;
  await task.getByRole('button', { name: '定位' }).click();
  const card = page.getByText(new RegExp(`^\\d+\\.${taskNo}$`));
  await expect(card).toBeInViewport({ ratio: 1 });
  // parseInt stops at the dot, so a card that reads `3.` and a task number gives 3, and the swipe
  // below has to bring card 4.
  const next = parseInt(await card.innerText()) + 1;
  await expect(page.getByText(/^距您[\d.,]+(公里|米)$/).first()).toBeVisible();
  // Listening starts before the press, since a window that opens at once would otherwise be
  // missed.
  const opened = page.waitForEvent('popup');
  await page.getByRole('button', { name: '导航' }).click();
  await expect(await opened).toHaveURL(/\/map\/navigation\?to=/);
  await (await opened).close();

  await page.mouse.move(340, 780);
  await page.mouse.down();
  // Moves 250px to the left in eight steps, so that the page sees a drag and not a single jump.
  await page.mouse.move(90, 780, { steps: 8 });
  // The map turns to the next place while its card is still held.
  await keepDown(page, 200);
  await page.mouse.up();
  await expect(page.getByText(new RegExp(`^${next}\\.`))).toBeInViewport({ ratio: 1 });
});

test('a photo that is taken as the own picture stays', async ({ page, request }) => {
  await holdCode('me');
  await signIn(page);
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '更换头像' }).click();
  await page.getByText('拍照').click();
  await page.getByRole('dialog', { name: '拍照' }).getByRole('button', { name: '拍照' }).click();
  await expect(page.getByText('头像更新成功')).toBeVisible();

  // Loading the app anew drops what the screen remembers, so the picture shown now has to come
  // from what was stored.
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  const picture = page.getByRole('button', { name: '更换头像' }).locator('img[src*="avatar"]');
  // The address is fetched directly, because an img element with a src would be found even if its
  // picture failed to load.
  const stored = await request.get((await picture.getAttribute('src'))!);
  expect(stored.headers()['content-type']).toBe('image/jpeg');
});

// The last value says whether this user's player offers another try, which decides how far the
// test goes.
for (const [user, way, again] of [
  ['demo', '/CameraMonitorList', true],
  ['demonew', '/camera-monitor', false],
] as const) {
  test(`${user} reads of a camera's stream that can't be played`, async ({ page, fault }) => {
    await signIn(page, user);
    await page.goto(way);
    // Only one request fails, so the press on 重试 further down meets a working stream.
    await fault({ match: '/streams/', status: 404, times: 1 });
    await page.getByText('高压室').first().click();
    await expect(page.getByText('直播初始化失败')).toBeVisible();
    await expect(page.locator('video')).toHaveCount(0);
    if (!again) return;
    await page.getByText('重试').click();
    await expect(page.locator('video')).toBeVisible();
  });
}
