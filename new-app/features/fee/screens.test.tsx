/*
 * Opens the three fee pages in a router with canned replies, presses through them, and checks the
 * texts shown and the requests sent. Replies are changed with answerWith or fail, and requests are
 * made to fail or lag through `calls`. That object also records what was sent, which lastQuery
 * reads. A changed reply has to be in place before the page asks for it.
 */
import '~/core/testing/listSizes';
import dayjs from 'dayjs';
import { router, Stack, type Href } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { call } from '~/core/api/call';
import { queryClient } from '~/core/query/queryClient';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { fail, press } from '~/core/testing/recordScreens';
import { YearMonthSelect } from '~/core/ui/YearMonthSelect';

import { PowerAdjustmentPage } from './adjustment/PowerAdjustmentPage';
import { BasicElectricityPage } from './basic/BasicElectricityPage';
import { ElectricityConsumptionPage } from './consumption/ElectricityConsumptionPage';
import { getPriceModelChartData } from './consumption/endpoints';
import { FeeTreePicker } from './FeeTreePicker';

// Charts draw nothing here; their options have tests of their own.
jest.mock('~/core/chart/ECharts', () => ({ ECharts: () => null }));
// The sheet slides by reanimated, which the router's test library empties.
jest.mock('~/core/ui/BottomSheet', () => {
  // Jest lifts jest.mock above the imports, so the factory has to fetch its components itself.
  const { ScrollView, Text, View } = require('react-native');
  return {
    // Children exist only while the sheet is open, so a test can tell from a missing text that it
    // has closed.
    BottomSheet: ({ open, children }: { open?: boolean; children: unknown }) => (open ? children : null),
    BottomSheetContent: View,
    BottomSheetHeader: View,
    BottomSheetTitle: Text,
    SheetScrollElement: (props: object) => <ScrollView {...props} />,
  };
});

/**
 * The blank index is where each test starts, before it pushes a page.
 */
const routes = {
  _layout: () => <Stack />,
  index: () => null,
  basic: BasicElectricityPage,
  energy: ElectricityConsumptionPage,
  adjustment: PowerAdjustmentPage,
};

/**
 * Requests that contain one of the `lost` texts fail from the start, until a test empties
 * calls.lost.
 */
async function open(href: Href, lost: string[] = []) {
  await draw(routes, { lost });
  // Requests follow one another: the account list gives the selection, and on the energy page the
  // price models come before the chart. Hence a second settle.
  await settle(() => router.push(href), 500);
  await settle();
}

/**
 * Query of the latest request whose line contains `path`. Without such a request it is an empty
 * object, so an expected field fails the test.
 */
const lastQuery = (path: string) =>
  Object.fromEntries(new URLSearchParams(/\?(\S*)/.exec(calls.sent.findLast(line => line.includes(path)) ?? '')?.[1]));
/**
 * Undefined means that the figure isn't on the screen at all, unlike "--", which is a figure
 * without a value.
 */
const kpi = (label: string) => screen.queryByTestId(label)?.props.children;
/**
 * Makes a function that returns the reply, as answerWith takes it; fail takes the reply itself,
 * hence the extra call there.
 */
const entity = (value: unknown) => () => ({ code: 200, type: 'EntityData', data: { message: '', entity: value } });
const accounts = (list: object[]) => () => ({ code: 200, type: 'ListData', data: { message: '', list } });

// Of a repeated `house` the first counts, and parameters that match nothing lead to the usual
// start. `house` is the customerId on the basic page, but the id on the energy page. The last two
// rows ask for the same point and bay, yet each page settles on a bay of its own.
test.each([
  ['/basic', '苏州Korvane研发基地-3211001001-进线总表'],
  ['/basic?house=3211001002&house=3211001001', '苏州Korvane研发基地-3211001002-2号变'],
  ['/basic?org=130010&house=1100102&mete=none', '苏州Korvane研发基地-3211001001-进线总表'],
  ['/energy?org=120010', '南京Korvane研发基地-3212001001-进线总表'],
  ['/energy?org=110001&house=1100102', '苏州Korvane研发基地-3211001002-2号变'],
  ['/energy?mete=711001006&bay=11001009', '苏州Korvane研发基地-3211001001-1号变-1P1 主楼动力'],
  ['/adjustment?mete=711001006&bay=11001009', '苏州Korvane研发基地-3211001001-1号变-1P2 裙楼空调'],
])('%s begins with %s', async (href, title) => {
  await open(href);
  // Only the first two dashes part the title; the rest is joined again, since a bay follows its
  // point after another dash.
  const [org = '', account = '', ...below] = title.split('-');
  for (const part of [org, `-${account}`, `-${below.join('-')}`]) expect(screen.getByText(part)).toBeTruthy();
  expect(screen.getByText('历史对比')).toBeTruthy();
});

// The basic page goes on to the next organisation and so asks for two lists. The energy page
// analyses the account itself, and the adjustment page stops with its empty text.
test.each([
  ['/basic', '南京Korvane研发基地', 2],
  ['/energy', '-3211001001', 1],
  ['/adjustment', '暂无可用数据', 1],
])('with a first account that has no point, %s shows %s', async (href, text, listsAsked) => {
  answerWith('customer/list?orgNo=110010', accounts([{ id: 1100101, customerId: '3211001001', assetList: null }]));
  await open(href);
  expect(screen.getByText(text)).toBeTruthy();
  expect(calls.sent.filter(line => line.includes('customer/list'))).toHaveLength(listsAsked);
});

// The energy page puts the first bay in for the split point; the adjustment page sends the point
// with an empty bay.
test.each([
  ['/energy', 'statistic/chart', { pointPrimaryId: '711001006', assetPrimaryId: '11001007' }],
  ['/adjustment', 'chargeadjust/fee', { meteId: '711001006', bayId: '' }],
])('%s: a split point that is picked without a bay', async (href, path, query) => {
  await open(href);
  await press('切换');
  await press('1号变');
  expect(lastQuery(path)).toMatchObject(query);
  expect(screen.queryByText('选择企业/户号/计量点')).toBeNull();
});

test('the tree loads what the cache has dropped, tries a failed organisation again, and takes any id', async () => {
  answerWith('orgNo=120010', accounts([{ id: 'a_1', customerId: '户A', assetList: [{ id: 'b_2', meteringPoint: '点B' }] }]));
  answerWith('houseId=a_1', entity({}));
  await open('/basic', ['orgNo=120010']);
  // Without its cached list the tree has to ask for the first organisation's accounts again.
  queryClient.removeQueries({ queryKey: ['BASIC_ELECTRICITY', 'customer-list'] });
  await press('切换');
  await settle();
  await press('进线总表');
  // This point is the one the page began with. Pressing it leaves the sheet open, and the next
  // presses go on in the same tree.
  expect(screen.UNSAFE_queryByType(FeeTreePicker)).not.toBeNull();

  await press('南京Korvane研发基地');
  expect(screen.queryByText('户A')).toBeNull();
  calls.lost = [];
  // The second press must send the request again, not settle for the earlier failure.
  await press('南京Korvane研发基地');
  await press('户A');
  await press('点B');
  // Ids with letters and an underscore have to reach the service unchanged.
  expect(lastQuery('chargebasic/need')).toMatchObject({ subburo: '120010', houseId: 'a_1', meteId: 'b_2' });
});

// Fails twice: first the account list, then the figures of a month picked later.
test('"重试" repeats a failed start, and keeps selection and month', async () => {
  await open('/adjustment', ['customer/list']);
  calls.lost = [];
  await press('重试');
  await press('切换');
  await press('1号变');

  // React logs what a boundary catches.
  const log = jest.spyOn(console, 'error').mockImplementation(() => {});
  // Set only now, so that the point is chosen while requests still succeed.
  calls.lost = ['chargeadjust'];
  const month = dayjs().subtract(1, 'month');
  await settle(() => fireEvent(screen.UNSAFE_getByType(YearMonthSelect), 'valueChange', month.toDate()));
  await settle();
  // Restored before the retry, so that errors from then on are logged again.
  log.mockRestore();
  calls.lost = [];
  await press('重试');
  // The retry must ask for the picked point and the new month, not for those the page began with.
  expect(lastQuery('chargeadjust/curve')).toMatchObject({ meteId: '711001006', startDate: month.format('YYYY-MM') });
  expect(kpi('功率因数')).toMatch(/^0\.9\d$/);
});

// The month select has to stay on the screen while figures are pending or have failed; otherwise
// the second pick finds nothing to fire at.
test.each(['slow', 'lost'] as const)('another month can be picked though the figures of one are %s', async state => {
  await open('/basic');
  const pickMonthsAgo = (ago: number) =>
    settle(() => fireEvent(screen.UNSAFE_getByType(YearMonthSelect), 'valueChange', dayjs().subtract(ago, 'month').toDate()), 500);
  // React logs what a boundary catches.
  const log = jest.spyOn(console, 'error').mockImplementation(() => {});
  calls[state] = ['chargebasic'];
  await pickMonthsAgo(2);
  // Figures of the previous month must not stand under the new one.
  expect(kpi('容量选择')).toBeUndefined();
  calls[state] = [];
  await pickMonthsAgo(1);
  expect(kpi('容量选择')).toBeTruthy();
  // Leaves time for slow replies of the abandoned month before the last request is checked.
  await settle(undefined, 1000);
  log.mockRestore();
  expect(lastQuery('chargebasic/fee')).toMatchObject({ startDate: dayjs().subtract(1, 'month').format('YYYY-MM') });
});

// Of these texts only "容量选择合理" counts as reasonable, and then no excess is shown. An empty amount
// reads as 0 but a null one as "--"; without any analysis there is neither verdict nor excess.
test.each([
  [{ months: '容量选择合理', total_months: 0 }, '合理', undefined],
  [{ months: '容量选择不合理', total_months: '12345.678' }, '不合理', '¥ 12,345.68'],
  [{ total_months: '' }, '不合理', '¥ 0'],
  [{ months: '偏高', total_months: null }, '不合理', '¥ --'],
  [null, '--', undefined],
])('the basic fee of %j is %s', async (analysis, verdict, excess) => {
  answerWith('chargebasic/fee', entity({ analysis }));
  await open('/basic');
  expect([kpi('容量选择'), kpi('多缴纳（元）')]).toEqual([verdict, excess]);
});

test('the times of the highest demand are listed six to a page', async () => {
  // Seven entries, one more than a page holds, so the second page is the last.
  const yaxis = Array.from({ length: 7 }, (_, hour) => ({ time: `${hour}时`, value: '10%' }));
  answerWith('chargebasic/need', entity({ maxneedtime: { yaxis } }));
  await open('/basic');
  await settle(() => fireEvent.press(screen.getByLabelText('下一页')));
  expect(screen.getByText('2/2')).toBeTruthy();
  expect(screen.getByLabelText('下一页')).toBeDisabled();
});

// The flag may come as number or text. The third row is reasonable because the customer avoids
// prices that wouldn't pay; without a flag there is no verdict.
test.each([
  [1, '分时合理', '合理'],
  ['0', '分时合理', '不合理'],
  [0, '分时不合理', '合理'],
  [undefined, '分时合理', '--'],
])('paying by the time of day %j, with the report %s, is %s', async (isTimeToUse, l2_statsReport, verdict) => {
  // The empty price gets its "¥" because only null shows a bare "--".
  answerWith('statistic/chart', entity({ isTimeToUse, summary: { l2_statsReport, l1_totalPower: '', l2_avgElePrice: '' } }));
  await open('/energy');
  expect(['分时合理性', '累计用电(kWh)', '平均电价'].map(kpi)).toEqual([verdict, '--', '¥ --']);
});

test('an unreadable price model is left out, and refused ones leave the chart without a model', async () => {
  // "xx" is no known slot, so this model fails its schema while its neighbour is kept.
  const broken = { uuid: 'broken', timeList: [{ time: 'xx', price: 1, count: 96, name: '' }] };
  await draw(routes);
  // The fault is set between drawing and pushing, which `open` would do in one go.
  await fail({ match: 'price/model', reply: entity([{ uuid: 'flat' }, broken])(), times: 1 });
  await settle(() => router.push('/energy'), 500);
  await settle();
  expect(lastQuery('statistic/chart').uuid).toBe('flat');

  // Here the refusal stands in the body's code, with no HTTP error status, so it means that there
  // are no models.
  await fail({ match: 'price/model', reply: { code: 500, type: 'ErrorData', data: { message: '没有电价' } }, times: 1 });
  await press('切换');
  // Another account changes the parameters, so the price models are asked for anew. It is picked
  // without a point, hence the empty ids below.
  await press('3211001002');
  await settle();
  expect(lastQuery('statistic/chart')).toMatchObject({ customerPrimaryId: '1100102', pointPrimaryId: '', assetPrimaryId: '' });
  // The key has to be absent, not sent with an empty or "undefined" value.
  expect(lastQuery('statistic/chart')).not.toHaveProperty('uuid');
  expect(screen.getByText('历史对比')).toBeTruthy();
});

// In contrast to the refusal above, these carry an HTTP error status. The endpoint has to pass the
// error on, since an empty list would look like an account without prices.
test.each([
  ['an ended session', { status: 401, reply: { code: 40100, type: 'ErrorData', data: { message: '用户未登录' } } }],
  ['a service that is down', { status: 503, reply: { code: 50000, type: 'ErrorData', data: { message: '服务不可用' } } }],
  ['a broken gateway', { status: 502, reply: 'Bad Gateway' }],
])('%s is not taken for a month without price models', async (_, fault) => {
  await draw(routes);
  await fail({ match: 'price/model', ...fault });
  const params = { orgNo: '110010', customerPrimaryId: '1100101', pointPrimaryId: '', assetPrimaryId: '', startAt: '', endAt: '' };
  // Calls the endpoint directly, so no page or boundary can swallow the error.
  await expect(call(getPriceModelChartData, params)).rejects.toThrow();
});

// The sign of cutAmount picks the label and is dropped from the amount: -1200.5 becomes a saving
// of ¥ 1,200.5, and 30 an extra charge.
test.each([
  [-1200.5, '0.85', '减少电费', '¥ 1,200.5', '1.1'],
  ['30', '0.90', '增加电费', '¥ 30', ''],
  ['n/a', '0.9', '减少电费', '--', '0.75'],
])('an adjustment of %j under the standard %s', async (cutAmount, pfstd, label, amount, most) => {
  // The unreadable `fullstd` must show as "--" without failing the reply, and the factor 0.9 is
  // written with two decimals.
  answerWith('chargeadjust/fee', entity({ adjustfee: { cutAmount }, analysis: { pfstd, fullstd: 'n/a' }, curmonth: { pdf: '0.9' } }));
  await open('/adjustment');
  expect([kpi('功率因数'), kpi(label)]).toEqual(['0.90', amount]);
  expect(screen.getByText(`功率因数考核标准${pfstd}，最大减收比例${most}%，奖励拿满率--%`)).toBeTruthy();
});
