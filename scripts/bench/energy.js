const openHome = require('../lib/openHome');

const TABS = ['监测', '运行监测', '节能', '分析', '分户', '分项', '同环比', '成本', '指标', '我的', '首页'];
const QUIET = 1500;

/** When another building unit is chosen after every tab was visited: the requests that are sent, over the different ones among them. */
async function measure({ browser, app }) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
  try {
    const page = await context.newPage();
    const sent = [];
    page.on('request', request => /ENBuild|querySpaceEnergy/.test(request.url()) && sent.push(request.url() + request.postData()));
    const quiet = async () => {
      for (let known; known !== sent.length; await page.waitForTimeout(QUIET)) known = sent.length;
    };
    await openHome(page, app);
    await page.goto(`${app}/Architecture`);
    for (const name of TABS) {
      // The tabs of a bar stand before the segments of the same name.
      await page.getByRole('tab', { name, exact: true }).filter({ visible: true }).first().click();
      await quiet();
    }
    sent.length = 0;
    await page.getByRole('button', { name: '商务中心' }).filter({ visible: true }).first().click();
    await page.getByText('产业园').filter({ visible: true }).first().click();
    await quiet();
    if (!sent.length) throw new Error('The other unit was not asked for.');
    return sent.length / new Set(sent).size;
  } finally {
    await context.close();
  }
}

module.exports = [{ name: 'energy-requests', aim: 1, needs: ['app'], measure }];
