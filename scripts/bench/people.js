const delay = time => new Promise(resolve => setTimeout(resolve, time));

/** Finds somebody three levels down while a branch above them still loads: all requests, over the different ones. */
async function measure({ browser, gallery }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    await page.goto(`${gallery}/pick-people`);
    // As slow as a phone's network, so that loads of the same branch meet.
    await page.route('**/security/Get*', async route => {
      await delay(800);
      await route.continue();
    });
    const sent = [];
    page.on('request', request => {
      if (request.url().includes('/security/')) sent.push(`${request.url()} ${request.postData()}`);
    });

    await page.getByRole('button').filter({ hasText: '请选择' }).first().click();
    await page.getByText('运维中心').click();
    const field = page.getByPlaceholder('搜索');
    await field.pressSequentially('陈志远', { delay: 100 });
    await field.press('Enter');
    await page.getByRole('treeitem').filter({ hasText: '陈志远' }).waitFor();
    // Time enough for a search that would follow the pause, and for what it would load.
    await delay(2000);
    return sent.length / new Set(sent).size;
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'people', aim: 1, needs: ['gallery'], measure }];
