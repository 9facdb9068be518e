/**
 * Measures whether confirming alarms slows down as more of them are loaded. Each list gets a
 * browser page of its own, whose alarm requests are answered here from an array in memory. Once it
 * is scrolled to its end, it yields a function that times one round of confirmations, and
 * `compare` gets these functions for 10 pages and for one.
 */
const compare = require('../lib/compare');
const openHome = require('../lib/openHome');

const PAGE = 50;
const IN_A_ROW = 3;
const ROUNDS = 3;
/** In milliseconds: what each reply takes on a weak network. */
const DELAY = 300;

/**
 * The number goes into both the id, by which a confirmation finds the alarm, and the device name,
 * by which the locators find its card.
 */
const alarm = number => ({
  soeid: String(number),
  eventLevel: 3,
  eventLevelName: '严重',
  devId: 11000107,
  devName: `${number}号出线开关柜`,
  measureTag: 'GEN_Ia',
  measureName: 'A相电流',
  orgNo: '110001',
  orgName: '苏州恒润食品有限公司',
  alarmTime: '2026-03-01 10:00:00',
  eventDesc: '电流越上限，报警值：512.3A',
  alarmValue: '512.3A',
  alarmJsonValue: '{"VALUE":"512.3A"}',
  isReturn: false,
  isProcessed: false,
  confirmTime: null,
  confirmContent: null,
  eventType: 101,
  eventSort: '101',
  eventSortName: '越限',
  isHold: true,
  appCodeName: '配电运维',
});

/** How long alarms that are confirmed one after another take to show it, with 10 pages of them loaded against one. */
async function measure({ browser, app }) {
  const pages = [];
  const listOf = async pageCount => {
    const page = await browser.newPage({ viewport: { width: 390, height: 844 }, locale: 'zh-CN' });
    // Noted before the setup, so that `finally` closes the page even if a later step throws.
    pages.push(page);
    const alarms = Array.from({ length: pageCount * PAGE }, (_, at) => alarm(at + 1));
    await page.route('**/current/alarm/page*', async route => {
      await page.waitForTimeout(DELAY);
      const pageNo = Number(new URL(route.request().url()).searchParams.get('pageNo'));
      // Pages count from 1: page 10 is `slice(450, 500)`, the last 50 of 500 alarms.
      const list = alarms.slice((pageNo - 1) * PAGE, pageNo * PAGE);
      const counts = { recordCount: list.length, totalCount: alarms.length, totalPage: pageCount };
      return route.fulfill({ json: { code: 200, type: 'PageListData', data: { message: '', list, pageNo, pageSize: PAGE, ...counts } } });
    });
    await page.route('**/alarm/batch/confirm*', route => {
      const ids = new URL(route.request().url()).searchParams.get('eventIds').split(',');
      // Changes the same objects that the list replies are cut from, so a later read also shows
      // these alarms as confirmed.
      for (const one of alarms) if (ids.includes(one.soeid)) one.isProcessed = true;
      return route.fulfill({ json: { code: 200, type: 'SimpleData', data: { message: '' } } });
    });
    await openHome(page, app, 'demonew');
    await page.goto(`${app}/alarm`);
    await page.getByText('1号出线开关柜 A相电流', { exact: true }).waitFor();
    const last = page.getByText(`${alarms.length}号出线开关柜 A相电流`, { exact: true });
    await page.mouse.move(200, 500);
    // Scrolling makes the list ask for its next page. The last alarm appears only when all pages
    // are loaded, so none of that loading is timed.
    while (!(await last.count())) {
      await page.mouse.wheel(0, 5000);
      await page.waitForTimeout(100);
    }
    // Kept across rounds, so that no alarm is confirmed twice: of 500, the first round takes 500,
    // 499 and 498, and the next starts at 497.
    let next = alarms.length;
    return async () => {
      const from = performance.now();
      for (let count = 0; count < IN_A_ROW; count++) {
        // The level's name before the number anchors it: without it, 50 would also match the card
        // of 450.
        const card = page.getByRole('link').filter({ hasText: new RegExp(`严重${next--}号`) });
        await card.getByRole('button', { name: '确认' }).click();
        await card.getByText('已确认').waitFor();
      }
      // Read before the pause, which lasts 7000 ms for 10 pages and 4300 ms for one and must not
      // count.
      const taken = performance.now() - from;
      // What is read once the user pauses.
      await page.waitForTimeout(4000 + pageCount * DELAY);
      return taken;
    };
  };
  try {
    return await compare(ROUNDS, await listOf(10), await listOf(1));
  } finally {
    await Promise.all(pages.map(page => page.close()));
  }
}

module.exports = [{ name: 'alarm-confirm', aim: 2, needs: ['app'], measure }];
