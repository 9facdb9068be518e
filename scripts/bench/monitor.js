const openHome = require('../lib/openHome');

/** In the page, before React: a value cell hands its text new properties exactly when it is drawn again. */
function countDrawnCells() {
  const known = new WeakSet();
  globalThis.drawnCells = 0;
  const visit = first => {
    for (let fiber = first; fiber; fiber = fiber.sibling) {
      const { measureKey, deviceId } = fiber.memoizedProps ?? {};
      const text = measureKey && deviceId && fiber.child?.memoizedProps;
      if (text && !known.has(text)) globalThis.drawnCells += 1;
      if (text) known.add(text);
      else visit(fiber.child);
    }
  };
  globalThis.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    renderers: new Map(),
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_, root) => visit(root.current),
  };
}

/** How many value cells of 实时监控 are drawn for a poll that brings new times and one new value. */
async function measure({ browser, app }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    await page.addInitScript(countDrawnCells);
    let reply;
    await page.route('**/measure/current/list', async route => {
      if (reply)
        for (const row of reply.data.list)
          Object.assign(row, { T: '2030-01-01 00:00:00' }, row.MEASURETAG === 'GEN_Ia' && { VALUE: 777.77 });
      reply ??= await (await route.fetch()).json();
      await route.fulfill({ json: reply });
    });
    await openHome(page, app);
    await page.goto(`${app}/Monitor`);
    await page.getByText('采集时间').waitFor();
    const before = await page.evaluate(() => globalThis.drawnCells);
    if (!before) throw new Error('No cell was seen.');
    await page.getByText('777.77').waitFor();
    await page.waitForTimeout(200);
    return (await page.evaluate(() => globalThis.drawnCells)) - before;
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'monitor', aim: 1, needs: ['app'], measure }];
