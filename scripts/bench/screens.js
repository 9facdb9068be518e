require('tsx/cjs');
const { median } = require('es-toolkit');
const { browserGuide } = require('../../e2e/tour/browserGuide');
const { legs, movesTo, stopAt, walk } = require('../../e2e/tour/tour');
const openHome = require('../lib/openHome');

const SLOWDOWN = 4;
const MESSAGE_LIST = '(app)/(legacy)/MessageList';
/** Longer than the slowest poll, and than what a closed screen was handed is kept. */
const REST = 100_000;
/** The shell sends them a while after the visits. */
const USAGE_RECORDS = 'behavior/app/batch-save';

/** What those who are signed in can open, by user. */
const stopsOf = new Map();
for (const { user, stops } of legs) if (user) stopsOf.set(user, [...(stopsOf.get(user) ?? []), ...stops]);

async function atHome({ browser, app }, user, work) {
  const geolocation = { latitude: 31.3, longitude: 120.62 };
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    permissions: ['geolocation'],
    geolocation,
  });
  try {
    const page = await context.newPage();
    const guide = await browserGuide(page, () => openHome(page, app, user));
    return await work({ page, guide, devTools: await context.newCDPSession(page) });
  } finally {
    await context.close();
  }
}

async function visitAll(guide, stops) {
  const faults = await walk(guide, stops);
  if (faults.length) throw new Error(faults.join('\n'));
}

/** From the tap that opens a screen until the last change of its content, on a slow processor. */
async function timeOf({ guide, devTools }, stop) {
  let time = 0;
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  for (const move of movesTo(stop)) {
    const before = await guide.where();
    await move(guide);
    if ((await guide.where()) !== before) time = guide.timeOfLastMove();
  }
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  await guide.leave();
  return time;
}

/** The 95th percentile of all screens against the message list. Each was open before, so its code is there. */
async function screens(given) {
  const [times, plain] = [[], []];
  for (const [user, stops] of stopsOf) {
    await atHome(given, user, async open => {
      await visitAll(open.guide, stops);
      for (const [at, stop] of stops.entries()) {
        times.push({ route: stop.route, time: await timeOf(open, stop) });
        if (user === 'demo' && at % 15 === 0) plain.push(await timeOf(open, stopAt(MESSAGE_LIST)));
      }
    });
  }
  times.sort((a, b) => b.time - a.time);
  const named = [...times.slice(0, Number(process.env.SLOWEST ?? 5)), { route: MESSAGE_LIST, time: median(plain) }];
  for (const { route, time } of named) console.log(`  ${Math.round(time)} ms ${route}`);
  return times[Math.floor(times.length * 0.05)].time / median(plain);
}

/** The paths that a page asks for while nobody touches it. */
async function askedAtRest(page) {
  const asked = new Set();
  const note = request => asked.add(new URL(request.url()).pathname);
  page.on('request', note);
  await page.waitForTimeout(REST);
  page.off('request', note);
  return asked;
}

/** What the page holds after a third visit to every route, over what it held after the second. Closed screens must have fallen silent. */
async function allMemory(given) {
  const ratios = [...stopsOf].map(([user, stops]) =>
    atHome(given, user, async ({ page, guide, devTools }) => {
      const timers = () => page.evaluate(() => globalThis.tour.repeatingTimers());
      const [homeAsks, homeTimers] = [await askedAtRest(page), await timers()];
      const heldAfterVisit = async () => {
        await visitAll(guide, stops);
        const polled = [...(await askedAtRest(page))].filter(path => !homeAsks.has(path) && !path.endsWith(USAGE_RECORDS));
        const running = (await timers()).filter(timer => !homeTimers.includes(timer));
        if (polled.length || running.length) throw new Error(`Closed screens of ${user} go on: ${[...polled, ...running].join('\n')}`);
        await devTools.send('HeapProfiler.collectGarbage');
        return (await devTools.send('Runtime.getHeapUsage')).usedSize;
      };
      await visitAll(guide, stops);
      const second = await heldAfterVisit();
      return (await heldAfterVisit()) / second;
    }),
  );
  return Math.max(...(await Promise.all(ratios)));
}

module.exports = [
  { name: 'screens', aim: 3, needs: ['app'], measure: screens },
  { name: 'all-memory', aim: 1.05, needs: ['app'], measure: allMemory },
];
