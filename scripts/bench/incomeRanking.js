const { longestBlock, compareBlocks } = require('../lib/longestBlock');
const openHome = require('../lib/openHome');

/** Every ranking of stations in the reply, with this many. */
function grow(value, count) {
  if (!value || typeof value !== 'object') return;
  const [first] = value.stationRankList ?? [];
  if (first) value.stationRankList = Array.from({ length: count }, (_, at) => ({ ...first, orgName: `第${at + 1}光伏电站` }));
  for (const part of Object.values(value)) grow(part, count);
}

/** The longest block while a ranking of 500 stations opens, against one of 50. */
async function measure({ browser, app }) {
  const pages = [];
  const rankingOf = async count => {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
    pages.push(page);
    await page.route('**/station-profit/month/query*', async route => {
      const reply = await (await route.fetch()).json();
      grow(reply, count);
      await route.fulfill({ json: reply });
    });
    await openHome(page, app, 'demonew');
    await page.goto(`${app}/pv-statement/settle-income`);
    await page.getByText('第9光伏电站').first().waitFor();
    // Found beforehand: to look for a role among so many rows would block the page as well.
    const wholeRanking = await page.getByRole('button', { name: '全部', exact: true }).nth(1).elementHandle();
    return async () => {
      const longest = await longestBlock(page, async () => {
        await wholeRanking.click();
        await page.waitForURL(/income-rank/);
      });
      await page.goBack();
      return longest;
    };
  };
  try {
    return await compareBlocks(await rankingOf(500), await rankingOf(50));
  } finally {
    await Promise.all(pages.map(page => page.close()));
  }
}

module.exports = [{ name: 'income-ranking', aim: 2, needs: ['app'], measure }];
