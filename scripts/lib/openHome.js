/** From a first visit to the home of somebody who may open everything. */
async function openHome(page, app, user = 'demo') {
  await page.goto(app);
  await page.getByRole('button', { name: '同意并进入' }).click();
  await page.getByPlaceholder('用户名/手机号').fill(user);
  await page.locator('input[type=password]').fill('demo1234');
  await page.getByRole('checkbox').click();
  await page.getByRole('button', { name: '登录', exact: true }).click();
  await page
    .getByRole('button', { name: '更多' })
    .or(page.getByRole('tab', { name: '看板' }))
    .waitFor();
}

module.exports = openHome;
