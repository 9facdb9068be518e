/** Comparisons that run inside a page of the gallery and show their ratio there. */
const inPage =
  name =>
  async ({ browser, gallery }) => {
    const page = await browser.newPage();
    try {
      await page.goto(`${gallery}/bench-${name}`);
      await page.getByRole('button', { name: 'Compare' }).click();
      return Number(await page.getByTestId('ratio').textContent());
    } finally {
      await page.close();
    }
  };

module.exports = [
  { name: 'calls', aim: 1.2, needs: ['gallery'], measure: inPage('calls') },
  { name: 'dispatch', aim: 1.5, needs: ['gallery'], measure: inPage('dispatch') },
];
