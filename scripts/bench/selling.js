const compare = require('../lib/compare');
const openHome = require('../lib/openHome');

const ROUNDS = 15;
const OF_A_SALESMAN = 10;

/** The demo's first team with made-up companies after its own, so that the back end knows those that the dashboard asks for. */
function treeOf([provider], count) {
  const [team] = provider.sub;
  const own = team.sub.filter(({ type }) => type === 'company');
  const companies = Array.from({ length: count }, (_, at) => own[at] ?? { ...own[at % own.length], id: `c${at}`, name: `企业${at}` });
  const salesmen = Array.from({ length: count / OF_A_SALESMAN }, (_, at) => ({
    id: `s${at}`,
    type: 'user',
    name: `业务员${at}`,
    sub: companies.slice(at * OF_A_SALESMAN, (at + 1) * OF_A_SALESMAN),
  }));
  return [{ ...provider, sub: [{ ...team, sub: [...salesmen, ...companies] }] }];
}

/** In the page: from the tap on a figure of the selling home until the dashboard's chart and first rows stand there. */
async function openDashboard() {
  const until = async isThere => {
    const began = performance.now();
    while (!isThere()) {
      if (performance.now() - began > 20_000) throw new Error('The screen did not come.');
      await new Promise(resolve => setTimeout(resolve));
    }
    return performance.now() - began;
  };
  const hasChart = () => [...document.querySelectorAll('svg')].some(chart => chart.textContent.includes('上月结算'));
  const opening = until(() => hasChart() && document.body.textContent.includes('有限公司'));
  [...document.querySelectorAll('button')].find(tile => tile.textContent.startsWith('签约企业')).click();
  const time = await opening;
  history.back();
  await until(() => !hasChart());
  await new Promise(resolve => setTimeout(resolve, 200));
  return time;
}

/** Opening the selling dashboard with 2,000 companies in the tree, against 20. */
async function measure({ browser, app }) {
  const pages = [];
  const homeWith = async count => {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
    pages.push(page);
    await page.route('**/QueryOrgStructureData', async route => {
      const reply = await (await route.fetch()).json();
      await route.fulfill({ json: { ...reply, result: treeOf(reply.result, count) } });
    });
    await openHome(page, app);
    await page.getByText('售电管理').click();
    await page.getByRole('button', { name: `签约企业 ${count} 家` }).waitFor();
    await page.evaluate(openDashboard);
    return () => page.evaluate(openDashboard);
  };
  try {
    return await compare(ROUNDS, await homeWith(2000), await homeWith(20));
  } finally {
    await Promise.all(pages.map(page => page.close()));
  }
}

module.exports = [{ name: 'selling-dashboard', aim: 2, needs: ['app'], measure }];
