require('tsx/cjs');
const { difference, groupBy, intersection, median } = require('es-toolkit');
const { browserGuide } = require('../../e2e/tour/browserGuide');
const { legs, movesTo, stopAt, walk } = require('../../e2e/tour/tour');
const keepReplies = require('../lib/keepReplies');
const openHome = require('../lib/openHome');
const watchTimers = require('../lib/watchTimers');

const SLOWDOWN = 4;
const MESSAGE_LIST = stopAt('(app)/(legacy)/MessageList');
/** Once opened, these stay drawn. */
const MAIN_TAB = /\((legacy|new)\)\/\(tabs\)/;
/** Longer than the slowest poll, and than what a closed screen was handed is kept. */
const REST = 100_000;
/** In the first moments of a rest, what was closed last may still set a timer that rings once. */
const CLEARING_UP = 5000;
/** The shell sends them a while after the visits. */
const USAGE_RECORDS = 'behavior/app/batch-save';

/** Each with all its routes. */
const visitors = Object.values(groupBy(legs, ({ visitor }) => visitor)).map(own => ({
  ...own[0],
  stops: own.flatMap(({ stops }) => stops),
}));

async function arrive(page, app, { user, hasConsented }) {
  if (user) return openHome(page, app, user);
  await page.goto(app);
  const consent = page.getByRole('button', { name: '同意并进入' });
  await (hasConsented ? consent.click() : consent.waitFor());
}

/** `script` runs in the page before the app. */
async function atHome({ browser, app }, visitor, script, work) {
  const geolocation = { latitude: 31.3, longitude: 120.62 };
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    permissions: ['geolocation', 'camera'],
    geolocation,
  });
  try {
    const page = await context.newPage();
    await page.addInitScript(script);
    const guide = await browserGuide(page, () => arrive(page, app, visitor));
    return await work({ page, guide, devTools: await context.newCDPSession(page) });
  } finally {
    await context.close();
  }
}

/** Goes to a screen once, and gives the moves to it, of which the last one opens it. */
async function rehearse(guide, stop) {
  const moves = movesTo(stop);
  let needed = 0;
  for (const [at, move] of moves.entries()) {
    const before = await guide.where();
    await move(guide);
    if ((await guide.where()) !== before) needed = at + 1;
  }
  await guide.leave();
  return needed && !MAIN_TAB.test(stop.route) ? moves.slice(0, needed) : [...moves, () => guide.reopen()];
}

/** From the move that opens a screen until the last change of its content, on a slow processor. */
async function timeOf({ page, guide, devTools }, moves) {
  for (const move of moves.slice(0, -1)) await move(guide);
  await page.evaluate(() => globalThis.unreadyReplies.splice(0));
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
  await moves.at(-1)(guide);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  for (const request of await page.evaluate(() => globalThis.unreadyReplies))
    if (!request.includes(USAGE_RECORDS)) console.log(`  ${await guide.where()} waited for the back end: ${request.slice(0, 300)}`);
  const time = guide.timeOfLastMove();
  await guide.leave();
  return time;
}

/** The 95th percentile of all screens against the message list. Each was open before, so its code and its replies are there. */
async function screens(given) {
  const [times, plain] = [[], []];
  for (const visitor of visitors) {
    await atHome(given, visitor, keepReplies, async open => {
      const toPlain = visitor.user === MESSAGE_LIST.user && (await rehearse(open.guide, MESSAGE_LIST));
      const ways = [];
      for (const stop of visitor.stops) ways.push({ route: stop.route, moves: await rehearse(open.guide, stop) });
      for (const [at, { route, moves }] of ways.entries()) {
        times.push({ route, time: await timeOf(open, moves) });
        if (toPlain && at % 15 === 0) plain.push(await timeOf(open, toPlain));
      }
    });
  }
  times.sort((a, b) => b.time - a.time);
  const named = [...times.slice(0, Number(process.env.SLOWEST ?? 5)), { route: MESSAGE_LIST.route, time: median(plain) }];
  for (const { route, time } of named) console.log(`  ${Math.round(time)} ms ${route}`);
  return times[Math.floor(times.length * 0.05)].time / median(plain);
}

/** Timers of one package look alike, and a second one must not pass for the home's. */
const numbered = names => Object.values(groupBy(names, String)).flatMap(alike => alike.map((name, at) => `${at + 1}. ${name}`));

/** What goes on in a page that nobody touches: the paths that it asks for, and its timers. */
async function doingsAtRest(page) {
  const [asked, began] = [new Set(), Date.now()];
  const note = request => asked.add(new URL(request.url()).pathname);
  page.on('request', note);
  await page.waitForTimeout(REST);
  page.off('request', note);
  // A chain waits at each look. The home's carousel asks for frames only now and then.
  const looks = [];
  for (let look = 0; look < 3; look++) {
    looks.push(numbered(await page.evaluate(time => globalThis.timersSince(time), began + CLEARING_UP)));
    await page.waitForTimeout(1500);
  }
  return [...[...asked].filter(path => !path.endsWith(USAGE_RECORDS)), ...looks.reduce((always, look) => intersection(always, look))];
}

/** What the page holds after a third visit to every route, over what it held after the second. Closed screens must have fallen silent. */
async function memoryOf({ page, guide, devTools }, { visitor, stops }, doingsOfHome) {
  async function visitAll() {
    const faults = await walk(guide, stops);
    if (faults.length) throw new Error(faults.join('\n'));
  }
  async function heldAfterVisit() {
    await visitAll();
    const goingOn = difference(await doingsAtRest(page), await doingsOfHome);
    if (goingOn.length) throw new Error(`Closed screens of ${visitor} go on: ${goingOn.join('\n')}`);
    await devTools.send('HeapProfiler.collectGarbage');
    return (await devTools.send('Runtime.getHeapUsage')).usedSize;
  }
  await visitAll();
  const second = await heldAfterVisit();
  return (await heldAfterVisit()) / second;
}

async function allMemory(given) {
  const ratios = visitors.map(async visitor => {
    const doingsOfHome = atHome(given, visitor, watchTimers, ({ page }) => doingsAtRest(page));
    const [ratio] = await Promise.all([atHome(given, visitor, watchTimers, open => memoryOf(open, visitor, doingsOfHome)), doingsOfHome]);
    return ratio;
  });
  return Math.max(...(await Promise.all(ratios)));
}

module.exports = [
  { name: 'screens', aim: 3, needs: ['app'], measure: screens },
  { name: 'all-memory', aim: 1.05, needs: ['app'], measure: allMemory },
];
