const openHome = require('../lib/openHome');

const listOf = (length, make) => Array.from({ length }, (_, at) => make(at + 1));

const part = number => ({
  subassetName: `子设备${number}`,
  subassetDataList: listOf(6, at => ({ name: `读数${at}`, value: '' })),
  subassetStateList: listOf(6, at => ({ name: `状态${at}`, state: '正常' })),
});
const cabinet = number => ({ assetName: `柜${number}`, state: '正常', subAssetList: listOf(2, part) });
const task = { uuid: 'large', taskNo: 'XS', reportList: listOf(5, at => ({ devName: `室${at}`, otherScreenList: listOf(30, cabinet) })) };

/** In the page: React hands an element new properties exactly when it draws it again. Gives how many have changed since the last call. */
function countDrawn() {
  globalThis.knownProps ??= new WeakSet();
  const tiles = [...document.querySelectorAll('[role=button]')].filter(({ textContent }) => textContent.endsWith('正常'));
  const all = [...document.querySelectorAll('input, textarea'), ...tiles].map(
    element => Object.entries(element).find(([key]) => key.startsWith('__reactProps'))[1],
  );
  return all.filter(props => !globalThis.knownProps.has(props) && globalThis.knownProps.add(props)).length;
}

/** How many rows and tiles are drawn for one key in a reading, on that screen and on the task of 150 cabinets beneath it. */
async function measure({ browser, app }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    await page.route('**/pdm/tour/get*', route => route.fulfill({ json: { code: 200, data: { entity: task } } }));
    await openHome(page, app);
    await page.goto(`${app}/PatrolTask?uuid=${task.uuid}`);
    for (const name of ['巡视记录', '室5', '室4', '室3', '室2', '室1']) await page.getByRole('tab', { name }).dispatchEvent('click');
    // A room's cabinets are drawn a little after its tab has opened.
    await page.waitForFunction(() => document.querySelectorAll('[role=button]').length >= 150);
    await page.getByText('柜1', { exact: true }).first().dispatchEvent('click');
    const field = page.getByLabel('读数3');
    await field.click();
    await page.keyboard.press('1');
    await page.waitForTimeout(500);
    if ((await page.evaluate(countDrawn)) < 150) throw new Error('The cabinets were not seen.');
    await page.keyboard.press('2');
    await page.waitForTimeout(200);
    if ((await field.inputValue()) !== '12') throw new Error('The keys did not arrive.');
    return await page.evaluate(countDrawn);
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'patrol', aim: 1, needs: ['app'], measure }];
