const { longestBlock, compareBlocks } = require('../lib/longestBlock');
const openHome = require('../lib/openHome');

/** The longest block while a sheet of 3,000 customers is opened and narrowed by a key, against one of 300. */
async function measure({ browser, app }) {
  const pages = [];
  const sheetOf = async count => {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
    pages.push(page);
    // The demo's own come first, so that the back end knows the one that shows.
    await page.route('**/getGrantSubburoList*', async route => {
      const reply = await (await route.fetch()).json();
      const [own] = reply.data.list;
      const others = Array.from({ length: count }, (_, at) => ({ ...own, orgNo: `x${at}`, orgName: `苏州第${at}食品有限公司` }));
      await route.fulfill({ json: { ...reply, data: { ...reply.data, list: [...reply.data.list, ...others] } } });
    });
    await openHome(page, app, 'demonew');
    await page.goto(`${app}/pv-statement/settle-income/principals`);
    const trigger = page.getByRole('button', { name: /有限公司/ }).first();
    await trigger.waitFor();
    return async () => {
      const longest = await longestBlock(page, async () => {
        await trigger.click();
        await page.getByRole('option').first().waitFor();
        await page.getByPlaceholder('输入名称过滤').fill('9');
        await page.getByText('苏州第9食品有限公司').waitFor();
      });
      await page.mouse.click(200, 20);
      await page.getByRole('option').first().waitFor({ state: 'detached' });
      return longest;
    };
  };
  try {
    return await compareBlocks(await sheetOf(3000), await sheetOf(300));
  } finally {
    await Promise.all(pages.map(page => page.close()));
  }
}

module.exports = [{ name: 'choice-sheet', aim: 2, needs: ['app'], measure }];
