const compare = require('./compare');

const ROUNDS = 3;
/** Of the speed of this machine: a cheap phone's. */
const SPEED = 1 / 4;
/** In milliseconds: shorter ones are not felt, so that with ten times as much a fifth of a second will do. */
const LEAST = 100;

/** By the time that the processor spent, which other programs don't lengthen. */
function longestTask({ traceEvents }) {
  const pages = traceEvents.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain');
  const isOfPage = ({ pid, tid }) => pages.some(page => page.pid === pid && page.tid === tid);
  const tasks = traceEvents.filter(event => event.name.endsWith('RunTask') && event.tdur && isOfPage(event));
  return Math.max(...tasks.map(({ tdur }) => tdur)) / 1000;
}

/** The longest time in which a cheap phone would not react during an act, in milliseconds. */
async function longestBlock(page, act) {
  const browser = page.context().browser();
  await browser.startTracing(page, { categories: ['toplevel'] });
  try {
    await act();
    // What goes on behind the outcome blocks as well.
    await page.waitForTimeout(1000);
  } finally {
    var trace = await browser.stopTracing();
  }
  return longestTask(JSON.parse(trace)) / SPEED;
}

/** The longest block of an act with all the data, over that with a tenth. Each function goes through the act once more, and gives its block. */
const compareBlocks = (all, tenth) => compare(ROUNDS, all, async () => Math.max(LEAST, await tenth()));

module.exports = { longestBlock, compareBlocks };
