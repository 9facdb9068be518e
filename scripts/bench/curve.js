/**
 * Serves a curve of 20,000 points and a polled value from stubs, then counts the chart options
 * that a changed value causes. The count grows in the page as React commits and is read before and
 * after, so 0 means that the poll left the chart alone.
 */
const openHome = require('../lib/openHome');

/** In the page, before React: a chart sets each option record that reaches its surface. */
function countOptions() {
  // Goes by identity: a record kept across commits counts once, an equal but new one again.
  const known = new WeakSet();
  globalThis.optionsSet = 0;
  const visit = first => {
    for (let fiber = first; fiber; fiber = fiber.sibling) {
      const { option, theme } = fiber.memoizedProps ?? {};
      if (option && theme && !known.has(option)) {
        known.add(option);
        globalThis.optionsSet += 1;
      }
      visit(fiber.child);
    }
  };
  // React looks for this hook while it loads, so it must stand before the page's scripts run.
  globalThis.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    renderers: new Map(),
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_, root) => visit(root.current),
  };
}

/**
 * One point every 4 seconds; the last, 19,999, falls at 22:13:16, still within the day.
 */
const data = Array.from({ length: 20_000 }, (_, at) => ({
  time: `2026-03-01 ${new Date(at * 4000).toISOString().slice(11, 19)}`,
  value: String(230 + Math.sin(at / 300)),
}));

/** How many options an open curve of 20,000 points is given by a poll of the device's values. */
async function measure({ browser, app }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    await page.addInitScript(countOptions);
    let value = '230';
    // Reads value at each request, so the later assignment reaches the next poll.
    await page.route('**/batchQueryMeasure?*', route =>
      route.fulfill({ json: { code: 200, data: { list: [{ measuretag: 'GEN_Ua', value }] } } }),
    );
    await page.route('**/queryRealTimeHisMeasureData?*', route => route.fulfill({ json: { code: 200, data: { entity: { data } } } }));
    await openHome(page, app, 'demonew');
    await page.goto(`${app}/pdom/device-monitor?variant=high-precision&measureTag=GEN_Ua`);
    await page.locator('svg text', { hasText: '00:00:00' }).waitFor();
    const before = await page.evaluate(() => globalThis.optionsSet);
    // Had the hook seen nothing, the difference would be 0 too, like the best result.
    if (!before) throw new Error('No option was seen.');
    value = '777.77';
    await page.getByText('777.77 V').waitFor();
    await page.waitForTimeout(200);
    return (await page.evaluate(() => globalThis.optionsSet)) - before;
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'curve', aim: 0, needs: ['app'], measure }];
