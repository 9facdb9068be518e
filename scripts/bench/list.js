const compareWork = require('../lib/compareWork');

/** Scrolls to the last row, a window's height a frame. */
async function scrollThrough() {
  const list = [...document.querySelectorAll('*')].findLast(
    ({ scrollHeight, clientHeight }) => scrollHeight > 10 * clientHeight && clientHeight,
  );
  for (let frame = 0; frame < 1000; frame++) {
    if (list.textContent.includes('第 1000 行')) return;
    list.scrollTop += list.clientHeight;
    await new Promise(requestAnimationFrame);
  }
  throw new Error('The last row did not come.');
}

/** Our list of 1,000 rows, opened and scrolled through, against a bare one with the same rows. */
const measure = tools =>
  compareWork(tools, ['bench-list', 'bench-bare-list'], async page => {
    await page.getByText('第 1 行', { exact: true }).waitFor();
    await page.evaluate(scrollThrough);
  });

module.exports = [{ name: 'list', aim: 1.25, needs: ['gallery'], measure }];
