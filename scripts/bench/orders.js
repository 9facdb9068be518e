const countDrawn = require('../lib/countDrawn');
const openHome = require('../lib/openHome');

const ORDERS = 100;

/** A card hands its swipe row new properties exactly when it is drawn again. */
const swipeRowOfCard = ({ memoizedProps: props }) => props?.id && props.onDelete && props;

/** How many cards are drawn when the deletion of one of a hundred cleaning orders starts. */
async function measure({ browser, app }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    const drawn = await countDrawn(page, swipeRowOfCard);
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
    const before = await drawn();
    if (!before) throw new Error('No card was seen.');
    await Promise.all([page.waitForRequest(/deletePVCleanWorkOrder/), page.getByRole('button', { name: '确定' }).click()]);
    await page.waitForTimeout(200);
    return (await drawn()) - before;
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'orders', aim: 1, needs: ['app'], measure }];
