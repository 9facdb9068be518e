const countDrawn = require('../lib/countDrawn');
const frameOfRow = require('../lib/frameOfRow');
const openHome = require('../lib/openHome');

/** How many rows are drawn for one keystroke in the tab 终结 of a 变电一种 ticket. */
async function measure({ browser, app }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    const drawn = await countDrawn(page, frameOfRow);
    await openHome(page, app);
    const [list] = await Promise.all([page.waitForResponse(/queryAqscBdyzgzpData/), page.goto(`${app}/WorkDemandList`)]);
    const { uuid } = (await list.json()).results.find(({ status }) => status.endsWith('_zj'));
    await page.goto(`${app}/TransformSubstationFirst?uuid=${uuid}`);
    await page.getByRole('tab', { name: '终结' }).click();
    await page.getByText('序号').waitFor();
    const field = page.getByLabel('危险点分析：');
    await field.click();
    // The first key also makes the form a changed one.
    await page.keyboard.press('a');
    await page.waitForTimeout(500);
    const before = await drawn();
    if (before < 30) throw new Error('The rows were not seen.');
    await page.keyboard.press('b');
    await page.waitForTimeout(200);
    if ((await field.inputValue()) !== 'ab') throw new Error('The keys did not arrive.');
    return (await drawn()) - before;
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'ticket', aim: 1, needs: ['app'], measure }];
