/**
 * Measures how long the page is blocked when a switching ticket's steps are opened or one of them
 * is ticked. For each of two step counts a page gets made-up steps, signs in through the home and
 * opens a ticket whose status ends in `_zj`. The act then prepares that page and gives back a
 * function for one round, and `compareBlocks` receives the long ticket's function before the short
 * one's.
 */
const { longestBlock, compareBlocks } = require('../lib/longestBlock');
const openHome = require('../lib/openHome');

/** Answers for the steps of all switching tickets with this many, and keeps what is ticked. */
async function serveSteps(page, count) {
  const steps = Array.from({ length: count }, (_, at) => ({
    uuid: `step${at}`,
    orderNo: at + 1,
    czxm: `拉开10kV${at}号出线开关，检查确已拉开`,
    isCzqjc: '0',
    isCzhjc: '0',
    bz: '',
  }));
  const bodyOf = route => new URLSearchParams(route.request().postData());
  await page.route('**/queryAqscCzpCzbzData', route => {
    // The page asks in portions: `start` 20 and `limit` 10 give the steps at 20 to 29, whose
    // `orderNo` runs from 21 to 30.
    const [start, limit] = ['start', 'limit'].map(name => Number(bodyOf(route).get(name)));
    return route.fulfill({ json: { results: steps.slice(start, start + limit) } });
  });
  await page.route('**/saveAqscCzpCzbz', route => {
    const body = bodyOf(route);
    // Changes the very objects that the query above slices, so a later request gets the ticks
    // back.
    Object.assign(
      steps.find(({ uuid }) => uuid === body.get('uuid')),
      { isCzqjc: body.get('is_czqjc'), isCzhjc: body.get('is_czhjc') },
    );
    return route.fulfill({ json: { code: 200 } });
  });
}

/** The longest block of an act on a switching ticket of 300 steps, against one of 30. */
async function measure({ browser, app }, act) {
  const pages = [];
  const ticketWith = async count => {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
    // Noted before anything can fail, so that `finally` closes this page too.
    pages.push(page);
    await serveSteps(page, count);
    await openHome(page, app);
    const [list] = await Promise.all([page.waitForResponse(/queryAqscCzpData/), page.goto(`${app}/OperationDemandList`)]);
    const { uuid } = (await list.json()).results.find(({ status }) => status.endsWith('_zj'));
    await page.goto(`${app}/OperationDemand?uuid=${uuid}`);
    return act(page, count);
  };
  try {
    return await compareBlocks(await ticketWith(300), await ticketWith(30));
  } finally {
    await Promise.all(pages.map(page => page.close()));
  }
}

async function ticking(page, count) {
  await page.getByRole('tab', { name: '操作步骤' }).click();
  // Steps count from 0, so for 30 of them the last is number 29. Attached is enough, as the row
  // may lie outside the view.
  await page.getByText(`拉开10kV${count - 1}号出线`).waitFor({ state: 'attached' });
  let at = 0;
  return () =>
    longestBlock(page, async () => {
      // Every round takes the next box, since a second click on the same one would untick it and
      // the wait below would time out.
      const box = page.getByRole('checkbox', { name: '操作前检查' }).nth(at++);
      await box.click();
      await page.waitForFunction(element => element.ariaChecked === 'true', await box.elementHandle());
    });
}

const opening = (page, count) => async () => {
  await page.reload();
  const tab = page.getByRole('tab', { name: '操作步骤' });
  await tab.waitFor();
  // Gives the work of the reload time to end before the tap is measured.
  await page.waitForTimeout(1000);
  return longestBlock(page, async () => {
    await tab.click();
    await page.getByText(`拉开10kV${count - 1}号出线`).waitFor({ state: 'attached' });
  });
};

module.exports = [
  { name: 'ticket-steps', aim: 2, needs: ['app'], measure: tools => measure(tools, opening) },
  { name: 'ticket-tick', aim: 2, needs: ['app'], measure: tools => measure(tools, ticking) },
];
