/**
 * Measures a device picker in the gallery while a route handler plays the device tree service. One
 * benchmark times a search whose hits lie in 100 rooms, the other finds the longest block while a
 * large room opens. Both take a page and a reopen function from openPicker, and every round
 * reopens the picker first, so that no round starts with a tree already unfolded.
 */
const compare = require('../lib/compare');
const { longestBlock, compareBlocks } = require('../lib/longestBlock');

const node = (id, name, more) => ({ type: '0', id, entityId: id, className: 'SwitchRoom', name, leaf: false, ...more });
const device = (id, name) => node(id, name, { className: 'Breaker', leaf: true });

/** A tree of rooms, each with its devices, from which the service finds all "开关". Each reply takes its time, in milliseconds. */
async function serveTree(page, rooms, devicesOf, delay) {
  // Keyed by the last segment of the request's path; each function gets the posted JSON.
  const replies = {
    GetDevTreeRootNodes: () => ({ treeNodes: rooms }),
    GetDevTreeChildNodes: ({ parentNode }) => ({ treeNodes: devicesOf(parentNode.id) }),
    SearchUserDevList: () => ({
      datas: rooms.flatMap(({ id }) =>
        devicesOf(id).map(found => ({ id: found.id, name: found.name, className: 'Breaker', pathId: `${id}` })),
      ),
    }),
  };
  await page.route('**/devtree/*', async route => {
    // The room benchmark passes no delay and is answered at once.
    if (delay) await page.waitForTimeout(delay);
    const { pathname } = new URL(route.request().url());
    return route.fulfill({ json: replies[pathname.split('/').at(-1)](route.request().postDataJSON()) });
  });
}

async function openPicker(browser, gallery, rooms, devicesOf, delay) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
  await serveTree(page, rooms, devicesOf, delay);
  const reopen = async () => {
    await page.goto(`${gallery}/pick-device`);
    await page.getByText('多台设备', { exact: true }).click();
    await page.getByText(rooms[0].name, { exact: true }).waitFor();
  };
  return { page, reopen };
}

const roomsNamed = count => Array.from({ length: count }, (_, at) => node(at + 1, `${at + 1}号配电室`));

const ROUNDS = 3;
const HITS = 100;
/** In milliseconds: what each reply takes on a weak network. */
const DELAY = 100;

/** How long a search takes until the ways to 100 hits in as many rooms are there, over as many calls one after another. */
async function search({ browser, gallery }) {
  // One device per room, with an id clear of the rooms' own: room 7 holds device 7000, while room
  // ids end at 100.
  const { page, reopen } = await openPicker(browser, gallery, roomsNamed(HITS), id => [device(id * 1000, `${id}号开关`)], DELAY);
  const timed = async act => {
    const from = performance.now();
    await act();
    return performance.now() - from;
  };
  const find = async () => {
    await reopen();
    return timed(async () => {
      // A set, so a room asked for twice counts once and the wait ends only at 100 different
      // rooms.
      const ways = new Set();
      // Starts listening before Enter is pressed, or early replies would be missed. The predicate
      // also does the counting, as it sees each response until it returns true.
      const areThere = page.waitForResponse(reply => {
        if (reply.url().endsWith('GetDevTreeChildNodes')) ways.add(reply.request().postDataJSON().parentNode.id);
        return ways.size === HITS;
      });
      const field = page.getByPlaceholder('搜索');
      await field.fill('开关');
      await field.press('Enter');
      await areThere;
      await page.getByRole('treeitem').filter({ hasText: '1号开关' }).first().waitFor();
    });
  };
  // Runs in the page and passes through the same delayed route. With 100 ms or more for each
  // reply, 100 calls in turn take at least 10 seconds.
  const callInTurn = async count => {
    const body = JSON.stringify({ parentNode: { id: 1 } });
    for (let made = 0; made < count; made++) await (await fetch('/devtree/GetDevTreeChildNodes', { method: 'POST', body })).json();
  };
  try {
    return await compare(ROUNDS, find, () => timed(() => page.evaluate(callInTurn, HITS)));
  } finally {
    await page.close();
  }
}

/** The longest block while a room of 20,000 devices is opened, against one of 2,000. */
async function room({ browser, gallery }) {
  const pages = [];
  const roomOf = async count => {
    // Built once, outside the measured step. Ids start at 1000 to keep clear of rooms 1 and 2.
    const devices = Array.from({ length: count }, (_, at) => device(at + 1000, `${at + 1}号开关`));
    const { page, reopen } = await openPicker(browser, gallery, roomsNamed(2), id => (id === 1 ? devices : []));
    pages.push(page);
    return async () => {
      // Stays outside longestBlock, so that loading the page does not count.
      await reopen();
      return longestBlock(page, async () => {
        await page.getByText('1号配电室', { exact: true }).click();
        // Exact, since 13号开关 contains the same text.
        await page.getByText('3号开关', { exact: true }).waitFor();
      });
    };
  };
  try {
    return await compareBlocks(await roomOf(20_000), await roomOf(2000));
  } finally {
    await Promise.all(pages.map(page => page.close()));
  }
}

module.exports = [
  { name: 'device-search', aim: 0.5, needs: ['gallery'], measure: search },
  // The whole room is one reply.
  { name: 'device-room', aim: 3, needs: ['gallery'], measure: room },
];
