/**
 * Weighs how the app starts, by time and by bytes. The first measure opens the app and an empty
 * page in fresh contexts and gives `compare` one timing function for each; the second adds up the
 * scripts loaded until the consent text shows. The export at the end ties both to their names and
 * aims.
 */
const compare = require('../lib/compare');

const ROUNDS = 9;

/** From the request until the text stands on the page, in a browser that has nothing stored. */
async function openedIn(browser, address, text) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
  try {
    const page = await context.newPage();
    // Runs before the page's own scripts, so no change is missed. `??=` keeps the first sighting,
    // and `performance.now()` counts from the start of the navigation, so the wait for the locator
    // adds nothing.
    await page.addInitScript(wanted => {
      const look = () => {
        if (document.body?.textContent.includes(wanted)) globalThis.openedAt ??= performance.now();
      };
      new MutationObserver(look).observe(document, { childList: true, subtree: true, characterData: true });
    }, text);
    await page.goto(address);
    await page.getByText(text).first().waitFor();
    return await page.evaluate(() => globalThis.openedAt);
  } finally {
    await context.close();
  }
}

const firstScreen = ({ browser, app, empty }) =>
  compare(
    ROUNDS,
    () => openedIn(browser, app, '同意并进入'),
    () => openedIn(browser, empty, 'Empty'),
  );

/** What travels before the first screen stands, against 520 KB. */
async function firstScripts({ browser, app }) {
  const page = await browser.newPage();
  try {
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Network.enable');
    const scripts = new Set();
    let bytes = 0;
    devTools.on('Network.responseReceived', ({ requestId, type }) => type === 'Script' && scripts.add(requestId));
    // This event carries the size but no type, hence the ids noted above. At 260,000 bytes the
    // result is 0.5.
    devTools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => scripts.has(requestId) && (bytes += encodedDataLength));
    await page.goto(app);
    await page.getByText('同意并进入').first().waitFor();
    return bytes / 520_000;
  } finally {
    await page.close();
  }
}

module.exports = [
  { name: 'first-screen', aim: 1.3, needs: ['app', 'empty'], measure: firstScreen },
  { name: 'first-scripts', aim: 1, needs: ['app'], measure: firstScripts },
];
