/** @jest-environment node */
import { createApp } from '../app';
import { BUSINESS } from '../legacy';
import { DAY, SECOND, startOfDay, timeOf } from '../world/clock';
import { resetDemoData } from '../world/demoTable';
import { findUser } from '../world/organisations';
import { serviceToken, signIn } from '../world/signIns';

/**
 * The clock is frozen here for each test, and the expected times below are reckoned from this
 * moment.
 */
const NOW = timeOf('2026-07-15 11:20:00');
/**
 * Ids of the demo data. The tests rely on their traits: the room holds 25 bays, the transformer
 * cannot be switched remotely, the slow device takes 40 s, and the failing one keeps its state.
 */
const [ROOM, INCOMING, TRANSFORMER, FEEDER, SLOW, FAILING] = [11000103, 11000104, 11000106, 11000107, 11000123, 11000125];

/**
 * One app serves all tests, so the state between them is cleared by the reset in `beforeEach`.
 */
const app = createApp();

beforeEach(() => {
  // The clock is faked before the reset, so that demo data made anew starts from `NOW`. The
  // functions left real let promises and streamed bodies go on while the clock stands still.
  jest.useFakeTimers({ now: NOW, doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] });
  resetDemoData();
});
afterEach(() => jest.useRealTimers());

/**
 * Signs a user in and returns short forms of the calls. Each way of calling carries its own proof
 * of the sign-in: a `Token` header, a session cookie or an `h-ds-token` header. The user must
 * exist in the demo data, or signing in fails.
 */
function as(userNo: string) {
  const login = signIn(findUser(userNo)!);
  const token = serviceToken({ ...login, kind: 'login', issued: NOW });
  const post = (path: string, body: string, headers: Record<string, string>) => app.request(path, { method: 'POST', body, headers });
  const json = async (path: string, body: unknown, headers: Record<string, string>) =>
    (await post(path, JSON.stringify(body), { 'content-type': 'application/json', ...headers })).json();
  /** A refusal comes back as its text. */
  const named = async (ServiceName: string, fields: Record<string, string | number>) => {
    // A form carries only text, so numbers are written out first.
    const body = new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)])).toString();
    const reply = await post('/web/mobile/rest/mobileWorkService.view', body, {
      'content-type': 'application/x-www-form-urlencoded',
      ServiceName,
      Token: token,
    });
    // The `ReplyCode` header decides whether the body is read as JSON, which lets a test compare a
    // refusal directly with its message.
    return reply.headers.get('ReplyCode') === '0000' ? reply.json() : reply.text();
  };
  const micro = async (path: string, body: unknown = {}) =>
    (await json(`/bsgw/${path}`, body, { cookie: `SESSION=${login.session}` })).data;
  return {
    named,
    micro,
    // The real parameters travel as JSON inside one field of the form.
    resource: (method: string, param: object) => named(BUSINESS, { module: 'Resource_Handler', method, param: JSON.stringify(param) }),
    tree: (method: string, body: object) =>
      json(`/model-openservice/devtree/${method}`, body, { 'h-ds-accesskey': 'FAKEACCESSKEY000', 'h-ds-token': token }),
    // Asks for a single pair and gives back the list, which is empty when there is no reading.
    current: async (key: number, value: string) =>
      (await micro('spm-common-microservice-business/measure/current/list', [{ key, value }])).list,
  };
}

async function bySoap(DEVID: number, MEASURETAG: string) {
  const pairs = JSON.stringify({ DEVIDLIST: [{ DEVID, MEASURETAG }] });
  const body = `<Envelope><Body><batchQueryMeasureJSON><devJsonStr>${pairs}</devJsonStr></batchQueryMeasureJSON></Body></Envelope>`;
  const reply = await (await app.request('/webservice/dataCenterService', { method: 'POST', body })).text();
  // The JSON comes back inside XML with its quotes escaped, so they are restored before parsing.
  // Without a `<return>` element the test fails right here.
  return JSON.parse(/<return>(.*)<\/return>/.exec(reply)![1]!.replaceAll('&quot;', '"')).content;
}

describe('readings', () => {
  // One reading is asked for through every service, and all must agree on its time and value.
  it.each(['GEN_Pt', 'GEN_Ia', 'GEN_SupWh', 'R1_T'])("every service tells the same %s, by China's clock", async tag => {
    const demo = as('demo');
    const [reading] = await demo.current(INCOMING, tag);
    expect(reading).toEqual({ DEV_ID: INCOMING, MEASURETAG: tag, T: '2026-07-15 11:20:00', VALUE: expect.any(Number) });
    expect(await bySoap(INCOMING, tag)).toEqual([reading]);

    // Two digits mean a difference of less than 0.005, which leaves room for rounding in the
    // curves.
    const near = expect.closeTo(reading.VALUE, 2);
    const day = await demo.named('measure_data', { devId: INCOMING, tag, start: startOfDay(), end: startOfDay() + DAY - 1 });
    // The end asked for is the last millisecond of today, yet the curve must stop at the present:
    // it runs from midnight to 11:20.
    expect([day[0][0], day.at(-1)]).toEqual([startOfDay(), [NOW, near]]);
    const today = await demo.resource('getMeasureHistory', { devId: INCOMING, measureTag: tag });
    expect(today.at(-1)).toEqual({ time: '11:20', value: near });
  });

  // Every object inherits `constructor`, so a lookup of tags that also finds inherited names would
  // take it for a measure.
  it.each([
    ['a tag of another class', 'demo', TRANSFORMER, 'GEN_STATE'],
    ['a tag that every object has', 'demo', FEEDER, 'constructor'],
    ['a room', 'demo', ROOM, 'GEN_Ua'],
    ["another customer's device", 'demowell', FEEDER, 'GEN_Ua'],
  ])('there are none for %s', async (_, userNo, devId, tag) => {
    const user = as(userNo);
    expect(await user.current(devId, tag)).toEqual([]);
    expect(await user.named('measure_data', { devId, tag, start: startOfDay(), end: NOW })).toEqual([]);
    // The tag must be missing from the list of measures too, not just lack values.
    expect(await user.resource('getMeasureConfig', { devId })).not.toContainEqual(expect.objectContaining({ measureTag: tag }));
  });
});

describe('a switching command', () => {
  // With `wait` set to 'false' the reply comes at once and gives the command's id instead of its
  // outcome.
  const open = (devId: number, userNo = 'demo') => as(userNo).named('send_yk_command', { devId, wait: 'false', command: 'divide' });

  // The columns are the device, the seconds until the outcome, whether it succeeds, and the state
  // afterwards. All start at 1, so the failing device still shows 1.
  it.each([
    [FEEDER, 3, true, 0],
    [SLOW, 40, true, 0],
    [FAILING, 3, false, 1],
  ])('to %i is done after %i s, with success %s', async (devId, seconds, success, state) => {
    const demo = as('demo');
    const { done, commandId } = await open(devId);
    expect(done).toBe(false);
    // This is deliberately not awaited yet: the reply comes only once the fake clock moves, so
    // awaiting it here would hang. The wait of 60 s is longer than the slowest command's 40 s.
    const outcome = demo.named('send_yk_command', { commandId, wait: 60_000 });

    // Stops one millisecond short, 2999 ms for the 3 s command, to prove that the state has not
    // changed early. The single millisecond further down then brings the change.
    await jest.advanceTimersByTimeAsync(seconds * SECOND - 1);
    expect(await demo.current(devId, 'GEN_STATE')).toMatchObject([{ VALUE: 1 }]);
    await jest.advanceTimersByTimeAsync(1);
    expect(await outcome).toEqual({ done: true, success, commandId, commandTime: NOW + seconds * SECOND });
    expect(await demo.current(devId, 'GEN_STATE')).toMatchObject([{ VALUE: state }]);
    // The end lies a day ahead, but only what has happened may appear: the state at the start and
    // the one at the moment of the outcome.
    const curve = await demo.named('measure_data', { devId, tag: 'GEN_STATE', start: NOW, end: NOW + DAY });
    expect(curve).toEqual([
      [NOW, 1],
      [NOW + seconds * SECOND, state],
    ]);
  });

  it("is refused for another's device and for one without remote control, and its outcome is told to no stranger", async () => {
    expect(await open(FEEDER, 'demowell')).toBe('设备不存在或无权操作');
    expect(await open(TRANSFORMER)).toBe('该设备不支持遥控');
    // The command is a valid one of the first user, so the refusal that follows is due to the
    // stranger alone.
    const { commandId } = await open(FEEDER);
    expect(await as('demowell').named('send_yk_command', { commandId, wait: 0 })).toBe('遥控命令不存在');
  });

  it('does not reach demo data that was put back meanwhile', async () => {
    expect(await open(FEEDER)).toMatchObject({ done: false });
    // The reset falls between the command and its effect after 3 s. Five seconds then pass, enough
    // for a leftover timer to fire, and the state must still be 1.
    resetDemoData();
    await jest.advanceTimersByTimeAsync(5 * SECOND);
    expect(await as('demo').current(FEEDER, 'GEN_STATE')).toMatchObject([{ VALUE: 1 }]);
  });
});

describe('finding devices', () => {
  it.each([
    ['demo', 'DeviceManageTree', ['恒润食品配电房']],
    ['demo', 'PhotovoltaicDeviceTree2', []],
    ['demo', 'hdDeviceManageTree', []],
    ['demowell', 'DeviceManageTree', []],
  ])('for %s the way to an incoming bay in %s starts at %j', async (userNo, treeViewName, names) => {
    const tops = await as(userNo).resource('getDevTreeNodes', { treeViewName, targetDevId: INCOMING });
    // `toMatchObject` also compares the length of arrays, so an empty list of names demands an
    // empty reply.
    expect(tops).toMatchObject(names.map(name => ({ name })));
  });

  // The same workshops are sought by characters, by full spelling and by initials, the last in
  // capitals to show that case does not matter.
  it.each(['二号车间', 'erhaochejian', 'EHCJ'])('%s finds the workshops, page by page', async q => {
    const page = (start: number, limit: number) => as('demoincome').resource('queryDev', { q, start, limit });
    const hits: { name: string; className: string }[] = await page(0, 100);
    expect(hits.filter(({ name }) => !name.includes('二号车间'))).toEqual([]);
    expect(hits.map(({ className }) => className)).toEqual(expect.arrayContaining(['Bay', 'COMMMETER']));
    // The energy model has sections of the same name, which are no devices.
    expect(hits.map(({ className }) => className)).not.toContain('EF_YNDY');
    // Two pages of two must be the first four hits in the same order, without a gap or a repeat.
    expect([await page(0, 2), await page(2, 2)]).toEqual([hits.slice(0, 2), hits.slice(2, 4)]);
  });

  it('a large room comes in pages', async () => {
    const page = async (pageRequest: number) =>
      (await as('demo').tree('PaginationUserDevByClassName', { parentId: ROOM, className: 'Bay', pageSize: 20, pageRequest })).pageDatas;
    // The 25 bays fill one page of 20 and leave 5 for the next; pages count from 0 here.
    expect([(await page(0)).length, (await page(1)).length]).toEqual([20, 5]);
  });
});

it('controllers are online, in alarm or offline, and one that is online can be read anew', async () => {
  const demo = as('demo');
  const ask = (method: string, sbid = '') => demo.micro(`tqfcommon-microservice-business/wywl/${method}?sbid=${sbid}`);
  // Relies on the order of the demo controllers: the first is online, the second in alarm, the
  // third offline.
  const [online, alarmed, offline] = (await ask('queryHdKzqInfo')).list;
  expect([online, alarmed, offline]).toMatchObject([{ kzqstatus: '1' }, { kzqstatus: '3' }, { kzqstatus: '2' }]);

  const first = async () => (await ask('queryDevTagsAndRunDatas', online.sbid)).list[0];
  // Before the new reading the value is already five minutes old.
  expect(await first()).toMatchObject({ measurename: '运行状态', cvalue: '运行', time: '2026-07-15 11:15:00' });
  await ask('asynReadRunData', online.sbid);
  jest.advanceTimersByTime(3 * SECOND);
  // Reading anew takes effect with a delay: three seconds after the request, the value bears the
  // time two seconds after it.
  expect(await first()).toMatchObject({ time: '2026-07-15 11:20:02' });
  expect(await ask('asynReadRunData', offline.sbid)).toEqual({ message: '控制器离线' });
});
