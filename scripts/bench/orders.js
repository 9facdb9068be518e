const openHome = require('../lib/openHome');

const ORDERS = 100;

/** In the page, before React: a card hands its swipe row new properties exactly when it is drawn again. */
function countDrawnCards() {
  const known = new WeakSet();
  globalThis.drawnCards = 0;
  const visit = first => {
    for (let fiber = first; fiber; fiber = fiber.sibling) {
      const props = fiber.memoizedProps;
      const isCard = props?.id && props.onDelete;
      if (isCard && !known.has(props)) globalThis.drawnCards += 1;
      if (isCard) known.add(props);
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

/** How many cards are drawn when the deletion of one of a hundred cleaning orders starts. */
async function measure({ browser, app }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    await page.addInitScript(countDrawnCards);
    await page.route('**/getPvCleanOrderList*', async route => {
      const reply = await (await route.fetch()).json();
      const [row] = reply.data.list;
      reply.data.list = Array.from({ length: ORDERS }, (_, at) => ({ ...row, uuid: `order-${at}`, status: '10' }));
      await route.fulfill({ json: reply });
    });
    // It is never answered.
    await page.route('**/deletePVCleanWorkOrder*', () => {});
    await openHome(page, app);
    await page.goto(`${app}/tasks/clean`);
    await page.getByRole('button', { name: '删除' }).first().press('Enter');
    await page.getByRole('dialog').waitFor();
    await page.waitForTimeout(500);
    const before = await page.evaluate(() => globalThis.drawnCards);
    if (!before) throw new Error('No card was seen.');
    await Promise.all([page.waitForRequest(/deletePVCleanWorkOrder/), page.getByRole('button', { name: '确定' }).click()]);
    await page.waitForTimeout(200);
    return (await page.evaluate(() => globalThis.drawnCards)) - before;
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'orders', aim: 1, needs: ['app'], measure }];
