const openHome = require('../lib/openHome');

const components = Array.from({ length: 120 }, (_, at) => ({
  name: `field${at}`,
  label: `第 ${at + 1} 行`,
  type: at % 2 ? 'DynaUIModelTextField' : 'DynaUIModelNumberField',
  validators: [{ type: 'InternalValidator', ruleAttributes: { maxlength: '20' } }],
}));

/** In the page: an input gets new properties from React exactly when its row is drawn again. */
function countDrawnSinceLastTime() {
  const known = (globalThis.knownProps ??= new WeakSet());
  const all = [...document.querySelectorAll('input')].map(input => input[Object.keys(input).find(key => key.startsWith('__reactProps'))]);
  const drawn = all.filter(props => !known.has(props));
  for (const props of drawn) known.add(props);
  return drawn.length;
}

/** How many of the 120 rows of a device's form are drawn for one keystroke. */
async function measure({ browser, app }) {
  // High enough to show them all.
  const page = await browser.newPage({ viewport: { width: 390, height: 5600 } });
  try {
    await page.route('**/app/faceroot', route => route.fulfill({ json: { faceRoot: { publicPanel: { id: 1, components } } } }));
    await openHome(page, app);
    await page.goto(`${app}/ModelEntity?className=Bay&parentClassName=SwitchRoom&parentId=11000103`);
    await page.getByLabel('第 120 行', { exact: true }).waitFor();
    await page.getByText('数据加载中...').waitFor({ state: 'hidden' });
    const field = page.getByLabel('第 30 行', { exact: true });
    await field.click();
    // The first key also makes the form a changed one.
    await page.keyboard.press('a');
    await page.waitForTimeout(300);
    await page.evaluate(countDrawnSinceLastTime);
    await page.keyboard.press('b');
    await page.waitForTimeout(300);
    if ((await field.inputValue()) !== 'ab') throw new Error('The keys did not arrive.');
    return await page.evaluate(countDrawnSinceLastTime);
  } finally {
    await page.close();
  }
}

module.exports = [{ name: 'model form', aim: 1, needs: ['app'], measure }];
