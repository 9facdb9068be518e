/*
 * Tests the solar dashboards on two levels. Replies, figures and chart options are checked by
 * calling the functions directly; the pages are opened by route over a simulated backend and read
 * by their visible texts. `answerWith` replaces the reply of requests that match a part of their
 * line, and `calls` both records what was sent and says which requests fail or are slow. As that
 * state is shared, a test that counts requests empties `sent` first.
 */
import dayjs from 'dayjs';
import { router, type Href } from 'expo-router';
import { fireEvent, screen, within } from 'expo-router/testing-library';

import { entity, list } from '~/backend/micro';
import { stationsUnder } from '~/backend/world/solarStations';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { messageEmitter } from '~/core/kit/Messager';
import { normalizeParams } from '~/core/navigation/params';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';

import { consumptionOption, generationOption, planOption } from './chartOptions';
import { getAlarmProfile, getPowerPlanData, getPowerProfile, getPowerStationProfile } from './endpoints';
import { formatKMGT } from './formatKMGT';
import { PVDashboardPage } from './PVDashboardPage';
import { EquivalentUtilizationHour } from './RankingScreen';
import { StationDashboardPage } from './StationDashboardPage';

// Stands in for the real chart and renders only its children. What a chart would show is checked
// through its options instead.
jest.mock('~/core/chart/ECharts', () => ({ ECharts: ({ children }: { children?: unknown }) => children ?? null }));

const routes = {
  // An empty screen, to which a test can go in order to leave the dashboard and come back.
  index: () => null,
  'pv/dashboard/index': PVDashboardPage,
  'pv/dashboard/station': StationDashboardPage,
  EquivalentUtilizationHour,
};

/**
 * The requests named in `lost` fail from the start, since they are set before the page is opened.
 */
async function open(href: Href, lost: string[] = []) {
  await draw(routes, { lost });
  await settle(() => router.push(href));
}
/**
 * Settles twice: once for the press itself, then for what it set off, with `time` for work that
 * takes longer.
 */
async function press(text: string, time?: number) {
  await settle(() => fireEvent.press(screen.getByText(text)));
  await settle(undefined, time);
}
const sent = (part: string) => calls.sent.filter(line => line.includes(part));
/**
 * Builds a ranking in the order given, with ids and falling values from the position: 9, then 8,
 * and so on. 丙站 gets null instead, to show that a station without a figure keeps its row.
 */
const ranked = (...names: string[]) => list(names.map((name, id) => ({ id, name, utilizationHour: name === '丙站' ? null : 9 - id })));
/**
 * Reads the two-character station names in the order in which they stand on the screen.
 */
const names = (inside: Pick<typeof screen, 'getAllByText'> = screen) => inside.getAllByText(/^.站$/).map(text => text.props.children);

describe('replies', () => {
  it('are converted where the service is loose, and refused where it is not', () => {
    // Covers three cases at once: a number as text, a null, and a level that is left out.
    expect(getAlarmProfile.take(entity({ 严重: '2', 普通: null }))).toEqual({ 严重: 2, 普通: null, 轻微: 0 });
    expect(getPowerProfile.take(entity({ powerGeneration: '', utilizationHour: 3.5 }))).toEqual({
      powerGeneration: null,
      utilizationHour: '3.5',
    });
    expect(() => getAlarmProfile.take(entity({ 严重: '多' }))).toThrow();
    // The other two fields are right, so the refusal comes from the capacity being a text.
    expect(() => getPowerStationProfile.take(entity({ powerStationCount: 1, inverterCount: 1, capacity: '5' }))).toThrow();
  });

  it('keep a value that is no figure as a gap, which moves no axis', () => {
    // 20,000 lifts the energy axis to MWh and 130 lifts the percentage axis above 100, while "x"
    // and "--" end as null and count for neither.
    const reply = entity({ cats: ['2026-12-05', 6], vals: ['20000', null], plans: [1, 'x'], completionRates: ['--', '130'] });
    expect(planOption(getPowerPlanData.take(reply), 'month')).toMatchObject({
      xAxis: { data: ['05', 6] },
      yAxis: [{ name: 'MWh' }, { max: 130 }],
      series: [{ data: [1, null] }, { data: [20_000, null] }, { data: [null, 130] }],
    });
    // "3" has no dash and stays whole; "2026-04" loses its year.
    expect(consumptionOption({ xaxis: ['3', '2026-04'], yaxis: [] }, 'year')).toMatchObject({ xAxis: { data: ['3', '04'] } });
  });
});

it.each([
  [1000, [1000, 'k'], 'kWh'],
  [10_000, [10, 'M'], 'kWh'],
  [10_000.5, [10.0005, 'M'], 'MWh'],
  [5e12, [5000, 'T'], 'GWh'],
])('%d kWh is the figure %j, over an axis in %s', (kWh, figure, name) => {
  // The figure and the axis change units by different rules. The figure moves on above 1000, so
  // 10,000 kWh reads 10 M while the axis is still in kWh. 5e12 is divided three times and stays at
  // 5000, because T is the last prefix.
  expect(formatKMGT(kWh)).toEqual(figure);
  expect(generationOption({ cats: [], vals: [kWh] })).toMatchObject({ yAxis: { name } });
});

describe('the dashboard', () => {
  it('splits the energy into shares that make 100, and shows both ends of a ranking', async () => {
    // The second share is what the rounded first one leaves: 62.5 shows as 63, and 100 - 63 is 37.
    // Rounding 37.5 by itself would give 38 and a sum of 101.
    answerWith('app/overview/consumption', () => entity('62.5'));
    answerWith('SumData', () => entity({ powerGeneration: 12_345.6 }));
    // With six stations the two lists of five overlap, and the second runs from the last one
    // upwards.
    answerWith('UtilizationHourList', () => ranked('甲站', '乙站', '丙站', '丁站', '戊站', '己站'));
    await open('/pv/dashboard');
    for (const text of ['12.35 MWh', '63 %', '37 %']) expect(screen.getByText(text)).toBeTruthy();
    expect(names(within(screen.getByTestId('利用小时排名(前五)')))).toEqual(['甲站', '乙站', '丙站', '丁站', '戊站']);
    expect(names(within(screen.getByTestId('利用小时排名(后五)')))).toEqual(['己站', '戊站', '丁站', '丙站', '乙站']);
    // The blank after `type=3` shows that no further parameter follows, so the request names no
    // station.
    expect(sent('ratio/get')[0]).toContain(`?date_time=${dayjs().format('YYYY-MM-DD')}&type=3 `);
  });

  it('asks for all again at a pull, which ends at the first failure, and at a return', async () => {
    await open('/pv/dashboard');
    // Sorted on both sides, as only the set of requests matters and not the order in which they
    // leave.
    const requests = [...calls.sent].sort();
    const control = () => screen.UNSAFE_getByType(CustomRefreshControl).props;
    // `Object.assign` returns `calls`, which is truthy, so the refresh starts after the new
    // settings are in place. The slow request keeps the spinner turning long enough to be seen.
    const pull = (lost: string[]) => settle(() => Object.assign(calls, { sent: [], slow: ['OverView'], lost }) && control().onRefresh());

    await pull([]);
    expect([[...calls.sent].sort(), control().refreshing]).toEqual([requests, true]);
    await settle(undefined, 1000);
    expect(control().refreshing).toBe(false);
    await pull(['alarm-level']);
    // The slow request is still on its way here; the failed one alone has ended the spinner.
    expect(control().refreshing).toBe(false);

    await settle(() => router.push('/'), 1000);
    await settle(() => Object.assign(calls, { sent: [], lost: [] }) && router.back());
    expect([[...calls.sent].sort(), control().refreshing]).toEqual([requests, false]);
  });
});

describe("a station's dashboard", () => {
  // The first case lacks the fields altogether. The second has them, but with an empty `subburo`
  // and a zero latitude, which count as missing too.
  it.each([{}, { subburo: '', lat: '0', lng: '120.5' }])('with %j shows no alarms of others, and no map', async fields => {
    const toasts: unknown[] = [];
    const stop = messageEmitter.subscribe(event => event.type === 'show' && toasts.push(event.payload.text));
    // The id is one the simulated backend knows, so that the online figures at the end have a
    // reply.
    const station = { id: String(stationsUnder('110001')[0]!.id), name: '甲站', ...fields };
    await open({ pathname: '/pv/dashboard/station', params: normalizeParams({ station }) });
    await press('严重 (个)');
    await press('地理位置');
    stop();
    // No alarm request has gone out, neither at opening nor at the press, and the single message
    // comes from the map.
    expect([sent('alarm-level'), toasts]).toEqual([[], ['无该电站有效地理信息']]);
    expect(screen.getByTestId('逆变器离线')).toHaveTextContent('1 (个)逆变器离线');
  });

  it('gives way to that of all when it has no station', async () => {
    await open('/pv/dashboard/station?station=1');
    // The parameter is the bare text "1" and no station, so the page of all stations has to
    // appear, known by this text.
    expect(screen.getByText('光伏电站(个)')).toBeTruthy();
  });
});

it("a ranking turns round, and a failed period does not pass off the former one's rows", async () => {
  answerWith('type=day', () => ranked('甲站', '乙站', '丙站'));
  answerWith('type=month', () => ranked('乙站', '甲站'));
  // `order=down` turns the service's order round. The month fails from the start but is not asked
  // for until its tab is pressed.
  await open('/EquivalentUtilizationHour?order=down', ['type=month']);
  expect(names()).toEqual(['丙站', '乙站', '甲站']);
  // Three rows but two values: the one without a figure shows no unit either.
  expect(screen.getAllByText(/ h$/)).toHaveLength(2);
  await press('倒序');
  await press('月');
  // The day's names are back in the service's order, and the month's failure is told once.
  expect([names(), screen.queryAllByText('加载失败').length]).toEqual([['甲站', '乙站', '丙站'], 1]);
  calls.lost = [];
  await press('重试');
  // After the retry the month's own rows stand there, in an order that differs from the day's, so
  // they cannot be mistaken for it.
  expect([names(), screen.queryAllByText('加载失败').length]).toEqual([['乙站', '甲站'], 0]);
});
