const countDrawn = require('../lib/countDrawn');
const frameOfRow = require('../lib/frameOfRow');
const openHome = require('../lib/openHome');

/** How many of the eighty rows of a transformer's sub-report are drawn for one keystroke. */
async function measure({ browser, app }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    const drawn = await countDrawn(page, frameOfRow);
    await openHome(page, app);
    await page.goto(`${app}/TestReportList`);
    // The newest report, and then its first sub-report.
    for (const shown of [/^BG\d/, '变压器试验']) {
      await page.getByText(shown, { exact: true }).first().waitFor();
      await page.getByRole('button', { name: '更多操作' }).first().click();
      await page.getByRole('menuitem', { name: '编辑' }).click();
    }
    const field = page.getByLabel('高压R60');
    // This also makes the form a changed one.
    await field.fill('1');
    await page.waitForTimeout(500);
    const before = await drawn();
    if (before < 70) throw new Error('The rows were not seen.');
    await page.keyboard.press('2');
    await page.waitForTimeout(200);
    if ((await field.inputValue()) !== '12') throw new Error('The key did not arrive.');
    return (await drawn()) - before;
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'sub-report', aim: 1, needs: ['app'], measure }];
