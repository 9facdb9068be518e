/*
 * Checks where addresses, back buttons, tabs and reloads lead, and what survives on the way. Most
 * tests arrive by address or by a press and then compare the URL or the visible screen. Crossing
 * between the two generations has no button to press, so openAbove finds the router inside the
 * running page and calls it. Other tests hold a foreign page in its frame, let the code of one tab
 * fail once, and cover tabs with a picker.
 */
import type { Page } from '@playwright/test';

import { expect, signIn, test } from './app';

/** No screen links to the other generation, so this does what a link would. It takes the layouts' names, then the screen's. */
const openAbove = (page: Page, ...[first, ...rest]: string[]) =>
  page.evaluate(
    ([name, params]) => {
      const root = Object.entries(document.getElementById('root')!);
      // React stores its root under a key with a random ending, so the key is found by its
      // beginning.
      let node = root.find(([key]) => key.startsWith('__reactContainer'))![1];
      // Goes to the first child, or to the next sibling where there is no child, and never climbs
      // back. The navigation context has to lie on that path: if the path ends first, the next
      // step reads from null and the test fails with an error.
      while (!node.memoizedProps?.value?.getRootState) node = node.child ?? node.sibling;
      // The names are nested from the last to the first: `(app)`, `(legacy)`, `X` gives the name
      // `(app)` with the params `{screen: '(legacy)', params: {screen: 'X'}}`. `initial: false` at
      // each level keeps the first screen of a layout beneath the one that is opened, so its back
      // button has somewhere to go.
      node.memoizedProps.value.navigate(name, params);
    },
    [first, rest.reduceRight<object | undefined>((params, screen) => ({ screen, initial: false, params }), undefined)] as const,
  );

test('a shared address opens its feature, with the way back to its first screen', async ({ page }) => {
  await signIn(page);
  await page.goto('/EquipmentExceptions');
  // Nothing was visited before this address inside the app, so the way back has to come from the
  // feature's own layout and not from a history.
  await page.getByRole('button', { name: '返回' }).first().click();
  await expect(page).toHaveURL(/EnergyConsumption$/);
});

test('an unknown address says so and leads home', async ({ page }) => {
  await signIn(page);
  await page.goto('/nowhere');
  await expect(page.getByText('没有该页面')).toBeVisible();
  await page.getByText('返回', { exact: true }).click();
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
});

test("the router's own list of screens is no part of the app", async ({ page }) => {
  await page.goto('/_sitemap');
  await expect(page.getByText('没有该页面')).toBeVisible();
});

test('a foreign page cannot lead the app away', async ({ page }) => {
  await page.goto('/');
  // Every page ending in .html is answered with a link that aims at the whole window, so no real
  // site is needed.
  await page.route(
    url => url.pathname.endsWith('.html'),
    route => route.fulfill({ contentType: 'text/html', body: '<a href="/nowhere" target="_top">away</a>' }),
  );
  await page
    .getByText(/《.+》/)
    .first()
    .click();
  // The browser reports a refused jump in the console. Waiting for that report proves that the
  // link was pressed and blocked; the address alone would also be unchanged if the press had
  // missed.
  const refused = page.waitForEvent('console', message => message.text().includes('allow-top-navigation'));
  await page.frameLocator('iframe').getByText('away').click();
  await refused;
  await expect(page).toHaveURL(/CommonWebpage/);
});

test('crossing to the other generation and back keeps the screens and what was typed', async ({ page }) => {
  await signIn(page, 'demonew');
  await page.getByRole('tab', { name: '应用中心' }).click();
  const filter = page.getByPlaceholder('输入名称过滤');
  await filter.fill('效率');
  await openAbove(page, '(app)', '(legacy)', '(energy-consumption)', 'EquipmentExceptions');
  await expect(page).toHaveURL(/EquipmentExceptions$/);
  const back = page.getByRole('button', { name: '返回' }).first();
  // The first press stays in the other generation and uncovers its first screen. Only the second
  // crosses back, where the filter must still hold its text.
  await back.click();
  await expect(page).toHaveURL(/EnergyConsumption$/);
  await back.click();
  await expect(filter).toHaveValue('效率');
});

test('a reloaded page stays in its generation, also where both share an address', async ({ page }) => {
  await signIn(page, 'demonew');
  await page.getByRole('tab', { name: '我的' }).click();
  await expect(page).toHaveURL(/Mine$/);
  await page.reload();
  await expect(page.getByText('消息中心')).toBeVisible();
});

test('a screen whose code does not load can be tried again, and the others go on', async ({ page, fault }) => {
  await signIn(page);
  await expect(page.getByRole('button', { name: '更多' })).toBeVisible();
  // Set after the home has appeared, so the single failure is spent on the code that the tab asks
  // for.
  await fault({ match: '/late-', status: 503, times: 1 });
  await page.getByRole('tab', { name: '待办' }).click();
  await expect(page.getByText('发生了意外')).toBeVisible();
  await page.getByRole('tab', { name: '首页' }).click();
  await expect(page.getByRole('button', { name: '更多' })).toBeVisible();
  await page.getByRole('tab', { name: '待办' }).click();
  await page.getByRole('button', { name: '重试' }).click();
  await expect(page.getByText('巡视工单')).toBeVisible();
});

test('tabs that are not open keep what was chosen in them while a picker covers them', async ({ page }) => {
  // Screens that are covered stay in the page, so a name can match several tabs. The last visible
  // one belongs to the screen on top.
  const tab = (name: string) => page.getByRole('tab', { name, exact: true }).filter({ visible: true }).last();
  await signIn(page);
  await page.getByRole('button', { name: '建筑能耗' }).click();
  // 年 is chosen on the way and then left behind for 平衡 and 监测, so it isn't open when the picker
  // covers the screen.
  for (const name of ['分析', '成本', '年', '平衡', '监测']) await tab(name).click();
  await page.getByRole('button', { name: '苏州国际商务中心' }).filter({ visible: true }).last().click();
  await expect(page.getByRole('treeitem').first()).toBeVisible();
  await page.goBack();
  for (const name of ['分析', '成本']) await tab(name).click();
  // After the picker has gone, only the tabs that lead there are pressed. 年 itself is not, so its
  // selection must have been kept.
  await expect(tab('年')).toHaveAttribute('aria-selected', 'true');
});
