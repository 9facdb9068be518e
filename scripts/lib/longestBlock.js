const compare = require('./compare');

const ROUNDS = 3;
/** Blocks are not felt below half of what is allowed, so ten times as much may cost a fifth of a second. */
const LEAST = 100;

/** On a processor of a quarter of the speed, the longest time in milliseconds in which the page does not react from `act` until its outcome stands. */
async function longestBlock(page, act) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.evaluate(() => {
    globalThis.blocks = [0];
    globalThis.blockWatch?.disconnect();
    globalThis.blockWatch = new PerformanceObserver(list => globalThis.blocks.push(...list.getEntries().map(({ duration }) => duration)));
    globalThis.blockWatch.observe({ type: 'longtask' });
  });
  await act();
  // What goes on behind the outcome blocks as well.
  await page.waitForTimeout(1000);
  const longest = await page.evaluate(() => Math.max(...globalThis.blocks));
  await devTools.detach();
  return longest;
}

/** The longest block of an act with all the data, over that with a tenth. Each gives it for one more act. */
const compareBlocks = (all, tenth) => compare(ROUNDS, all, async () => Math.max(LEAST, await tenth()));

module.exports = { longestBlock, compareBlocks };
