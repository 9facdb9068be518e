const compare = require('./compare');

const ROUNDS = 7;

/**
 * The page's own work to open one page of the gallery, over that of another.
 * `show` is done when the opened page shows all that counts.
 */
module.exports = async ({ browser, gallery }, [ours, bare], show) => {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Performance.enable');
    const workSoFar = async () => {
      const { metrics } = await devTools.send('Performance.getMetrics');
      return metrics.find(({ name }) => name === 'TaskDuration').value;
    };

    const workFor = name => async () => {
      const link = page.getByRole('link', { name, exact: true });
      await link.waitFor();
      const before = await workSoFar();
      await link.click();
      await show(page);
      const work = (await workSoFar()) - before;
      await page.goBack();
      return work;
    };

    await page.goto(gallery);
    return await compare(ROUNDS, workFor(ours), workFor(bare));
  } finally {
    await page.close();
  }
};
