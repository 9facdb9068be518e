const openHome = require('../lib/openHome');

/** The PV dashboard is opened and changed to 月: the requests that it sends, divided by the different ones among them. */
async function measure({ browser, app }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    const sent = [];
    page.on('request', request => /business\/pv\/|consumption\/ratio|alarm-level/.test(request.url()) && sent.push(request.url()));
    await openHome(page, app, 'demonew');
    await page.getByRole('tab', { name: '光伏运营' }).click();
    const energy = page.getByTestId('发电量').getByText('Wh');
    await energy.waitFor();
    await page.getByRole('radio', { name: '月' }).click();
    await energy.waitFor();
    // Time for a needless repeat to show itself.
    await page.waitForTimeout(1000);
    return sent.length / new Set(sent).size;
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'dashboard', aim: 1, needs: ['app'], measure }];
