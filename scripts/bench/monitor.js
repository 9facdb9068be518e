const countDrawn = require('../lib/countDrawn');
const openHome = require('../lib/openHome');

/** A value cell hands its text new properties exactly when it is drawn again. */
const textOfCell = ({ memoizedProps: props, child }) => props?.measureKey && props.deviceId && child?.memoizedProps;

/** How many value cells of 实时监控 are drawn for a poll that brings new times and one new value. */
async function measure({ browser, app }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    const drawn = await countDrawn(page, textOfCell);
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
    const before = await drawn();
    if (!before) throw new Error('No cell was seen.');
    await page.getByText('777.77').waitFor();
    await page.waitForTimeout(200);
    return (await drawn()) - before;
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'monitor', aim: 1, needs: ['app'], measure }];
