const { longestBlock, compareBlocks } = require('../lib/longestBlock');

const node = (id, name, more) => ({ type: '0', id, entityId: id, className: 'SwitchRoom', name, leaf: false, ...more });
const device = (id, name) => node(id, name, { className: 'Breaker', leaf: true });

/** A tree of rooms, each with its devices, from which the service finds all "开关". */
async function serveTree(page, rooms, devicesOf) {
  const replies = {
    GetDevTreeRootNodes: () => ({ treeNodes: rooms }),
    GetDevTreeChildNodes: ({ parentNode }) => ({ treeNodes: devicesOf(parentNode.id) }),
    SearchUserDevList: () => ({
      datas: rooms.flatMap(({ id }) =>
        devicesOf(id).map(found => ({ id: found.id, name: found.name, className: 'Breaker', pathId: `${id}` })),
      ),
    }),
  };
  await page.route('**/devtree/*', route => {
    const { pathname } = new URL(route.request().url());
    return route.fulfill({ json: replies[pathname.split('/').at(-1)](route.request().postDataJSON()) });
  });
}

async function openPicker(browser, gallery, rooms, devicesOf) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
  await serveTree(page, rooms, devicesOf);
  const reopen = async () => {
    await page.goto(`${gallery}/pick-device`);
    await page.getByText('多台设备', { exact: true }).click();
    await page.getByText(rooms[0].name, { exact: true }).waitFor();
  };
  return { page, reopen };
}

const roomsNamed = count => Array.from({ length: count }, (_, at) => node(at + 1, `${at + 1}号配电室`));

/** The longest block from a search until the ways to 100 hits in as many rooms are there, against 10. */
async function search({ browser, gallery }) {
  const pages = [];
  const searchOf = async count => {
    const { page, reopen } = await openPicker(browser, gallery, roomsNamed(count), id => [device(id * 1000, `${id}号开关`)]);
    pages.push(page);
    return async () => {
      await reopen();
      return longestBlock(page, async () => {
        const field = page.getByPlaceholder('搜索');
        await field.fill('开关');
        await field.press('Enter');
        await page.getByRole('treeitem').filter({ hasText: '1号开关' }).first().waitFor();
        await page.waitForLoadState('networkidle');
      });
    };
  };
  try {
    return await compareBlocks(await searchOf(100), await searchOf(10));
  } finally {
    await Promise.all(pages.map(page => page.close()));
  }
}

/** The longest block while a room of 20,000 devices is opened, against one of 2,000. */
async function room({ browser, gallery }) {
  const pages = [];
  const roomOf = async count => {
    const devices = Array.from({ length: count }, (_, at) => device(at + 1000, `${at + 1}号开关`));
    const { page, reopen } = await openPicker(browser, gallery, roomsNamed(2), id => (id === 1 ? devices : []));
    pages.push(page);
    return async () => {
      await reopen();
      return longestBlock(page, async () => {
        await page.getByText('1号配电室', { exact: true }).click();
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
  { name: 'device-search', aim: 2, needs: ['gallery'], measure: search },
  // The whole room is one reply.
  { name: 'device-room', aim: 3, needs: ['gallery'], measure: room },
];
