const compare = require('../lib/compare');
const openHome = require('../lib/openHome');

const PICTURES = 18;
const ROUNDS = 100;
const VISITS = 200;
/** Until what a visit needs has been loaded and compiled, and every cache is full. */
const WARM_UP = 60;

/** In the page: what a test tool sends there for every step would be held as well. */
async function visitServices(times) {
  const shown = async (path, text = '') => {
    while (location.pathname !== path || !document.body.textContent.includes(text)) await new Promise(requestAnimationFrame);
    await new Promise(resolve => setTimeout(resolve, 20));
  };
  for (let visit = 0; visit < times; visit++) {
    [...document.querySelectorAll('button')].find(tile => tile.textContent === '更多').click();
    await shown('/AllService', '编辑');
    history.back();
    await shown('/');
  }
}

/** What the page holds after 200 visits to the list of all services, over what it held before. */
async function memory({ browser, app }) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
  try {
    const page = await context.newPage();
    const devTools = await context.newCDPSession(page);
    const held = async () => {
      await page.waitForTimeout(1000);
      await devTools.send('HeapProfiler.collectGarbage');
      return (await devTools.send('Runtime.getHeapUsage')).usedSize;
    };
    await openHome(page, app);
    await page.evaluate(visitServices, WARM_UP);
    const before = await held();
    await page.evaluate(visitServices, VISITS);
    return (await held()) / before;
  } finally {
    await context.close();
  }
}

/** In the gallery: from the tap on a page's name until its pictures stand there. */
async function openPictures([name, count]) {
  const link = [...document.querySelectorAll('a')].find(({ textContent }) => textContent === name);
  const tapped = performance.now();
  link.click();
  const pictures = () => [...document.images].filter(({ complete }) => complete);
  while (pictures().length < count) {
    if (performance.now() - tapped > 10_000) throw new Error(`${pictures().length} of ${count} pictures came.`);
    // Sooner than the next frame, which would round both pages up.
    await new Promise(resolve => setTimeout(resolve));
  }
  return performance.now() - tapped;
}

/** The tiles of the home of somebody who may open everything, against a bare scroll view of the same pictures. */
async function tiles({ browser, gallery }) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    const timeOf = name => async () => {
      await page.getByRole('link', { name, exact: true }).waitFor();
      const time = await page.evaluate(openPictures, [name, PICTURES]);
      await page.goBack();
      return time;
    };
    await page.goto(gallery);
    return await compare(ROUNDS, timeOf('bench-home'), timeOf('bench-bare-home'));
  } finally {
    await page.close();
  }
}

module.exports = [
  { name: 'home-memory', aim: 1.05, needs: ['app'], measure: memory },
  { name: 'home-tiles', aim: 1.3, needs: ['gallery'], measure: tiles },
];
