/** How many of a form's 60 rows are drawn for one keystroke. */
async function measure({ browser, gallery }) {
  const page = await browser.newPage();
  try {
    await page.goto(`${gallery}/bench-form`);
    const field = page.getByLabel('第 30 行', { exact: true });
    await field.click();
    // The first key also makes the form a changed one.
    await page.keyboard.press('a');
    await page.waitForTimeout(100);
    await page.evaluate(() => globalThis.drawnRows.splice(0));
    await page.keyboard.press('b');
    await page.waitForTimeout(100);
    if (!(await field.inputValue()).includes('ab')) throw new Error('The keys did not arrive.');
    return await page.evaluate(() => globalThis.drawnRows.length);
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'form', aim: 1, needs: ['gallery'], measure }];
