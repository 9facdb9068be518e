/**
 * Measures whether a pushed alarm blocks the page for longer when more alarms are current. The
 * alarm service is answered here with as many records as `alarms` says, and the push is made
 * inside the page by calling the handler of its event stream. Each count has its own browser
 * context and yields a function that pushes one alarm and waits for the new total; `compareBlocks`
 * gets both functions.
 */
const { longestBlock, compareBlocks } = require('../lib/longestBlock');
const openHome = require('../lib/openHome');

const record = at => ({
  SOEID: at,
  DEV_ID: 11000107,
  DEV_NAME: `10kV出线${at}开关柜`,
  MEASURETAG: 'GEN_Ia',
  MEASURENAME: 'A相电流',
  EVENTTYPE: 101,
  EVENTLEVEL: 3,
  EVENTDESC: `苏州恒润食品有限公司10kV出线${at}电流越上限，报警值：512.3A`,
  T: '2026-03-01 10:00:00.123',
  VALUE: '{"VALUE":512.3}',
  ISPROCESSED: 0,
  ISRETURN: 0,
  ISHOLD: 0,
  ISALARM: 1,
  ISSOE: 0,
  BURO: '1000',
  SUBBURO: '110001',
  SOURCE: 'SCADA',
  ACTION: '动作',
  RUNNINGNUMBER: at,
});

/**
 * The records travel as JSON text inside XML, with quotes written as entities that the XML parser
 * turns back.
 */
const replyWith = count => {
  const list = JSON.stringify(Array.from({ length: count }, (_, at) => record(at))).replaceAll('"', '&quot;');
  return `<Envelope><Body><response><return><ResultCode>0</ResultCode><ResultText>${list}</ResultText></return></response></Body></Envelope>`;
};

/** In the page: a push as the phone's service hands it on. */
function push() {
  const request = {
    identifier: String(Math.random()),
    content: { title: '报警' },
    trigger: { type: 'push', payload: { service: 'alarm' } },
  };
  // Calls the handler as a real message would, with `data` as a string. The function runs inside
  // the page, so it can use only the page's globals and nothing from this module.
  globalThis.pushes.onmessage({ data: JSON.stringify({ date: Date.now(), request }) });
}

/** The longest block from the push of an alarm until it is counted, with 10,000 current alarms against 1,000. */
async function measure({ browser, app }) {
  const contexts = [];
  const pushing = async count => {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 }, locale: 'zh-CN', permissions: ['notifications'] });
    contexts.push(context);
    const page = await context.newPage();
    // The route reads this at each request, so raising it changes the next reply.
    let alarms = count;
    await page.route('**/dataCenterService', route => route.fulfill({ contentType: 'text/xml', body: replyWith(alarms) }));
    // Init scripts run before the page's own at each navigation, so the app's stream is made from
    // this subclass, which keeps the latest one within reach of `push`.
    await page.addInitScript(() => {
      globalThis.EventSource = class extends EventSource {
        constructor(...args) {
          super(...args);
          globalThis.pushes = this;
        }
      };
    });
    await openHome(page, app);
    await page.goto(`${app}/DistributionAndOperation`);
    await page.getByText(String(alarms), { exact: true }).waitFor();
    // A push before the app has set its handler would have nothing to call.
    await page.waitForFunction(() => globalThis.pushes?.onmessage);
    return () =>
      longestBlock(page, async () => {
        // Raised before the push, so that the read it sets off already finds one more: 1000
        // becomes 1001, and the wait ends when 1001 is shown. The next run goes on from there.
        alarms++;
        await page.evaluate(push);
        await page.getByText(String(alarms), { exact: true }).waitFor();
      });
  };
  try {
    return await compareBlocks(await pushing(10_000), await pushing(1000));
  } finally {
    // Runs after a failure too, and includes a context whose setup broke off, since each is noted
    // as soon as it exists.
    await Promise.all(contexts.map(context => context.close()));
  }
}

module.exports = [{ name: 'alarm-push', aim: 2, needs: ['app'], measure }];
