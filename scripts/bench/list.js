const ROUNDS = 7;

/** Scrolls to the last row, a window's height a frame. */
async function scrollThrough() {
  const list = [...document.querySelectorAll('*')].findLast(({ scrollHeight, clientHeight }) => scrollHeight > 10 * clientHeight && clientHeight);
  for (let frame = 0; frame < 1000; frame++) {
    if (list.textContent.includes('第 1000 行')) return;
    list.scrollTop += list.clientHeight;
    await new Promise(requestAnimationFrame);
  }
  throw new Error('The last row did not come.');
}

/** The page's own work to open our list of 1,000 rows and scroll through it, over that of a bare one with the same rows. */
async function measure({ browser, gallery }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Performance.enable');
    const workSoFar = async () => {
      const { metrics } = await devTools.send('Performance.getMetrics');
      return metrics.find(({ name }) => name === 'TaskDuration').value;
    };

    await page.goto(gallery);
    const best = { 'bench-list': Infinity, 'bench-bare-list': Infinity };
    for (let round = 0; round < ROUNDS; round++) {
      for (const name of Object.keys(best)) {
        const link = page.getByRole('link', { name, exact: true });
        await link.waitFor();
        const before = await workSoFar();
        await link.click();
        await page.getByText('第 1 行', { exact: true }).waitFor();
        await page.evaluate(scrollThrough);
        best[name] = Math.min(best[name], (await workSoFar()) - before);
        await page.goBack();
      }
    }
    return best['bench-list'] / best['bench-bare-list'];
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'list', aim: 1.25, measure }];
