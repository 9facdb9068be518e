/*
 * Runs the statistics screens against the demo backend and checks both what they show and what
 * they ask for. `open` fixes the clock, draws a stack with a plain opener, lets a test file
 * records or prepare replies, and only then goes to the screen. From there `press` and `choose`
 * act on it, `figure` and `chips` read it, and `sentTo` reads the request bodies in the order they
 * were sent. The detail screens are replaced by one that prints its params.
 */
import '~/core/testing/listSizes';
import { fireEvent, screen, within } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { DAY, formatTime, timeOf } from '~/backend/world/clock';
import { equipmentOf } from '~/backend/world/equipment';
import { flaws } from '~/backend/world/flows/flaws';
import { faultRecords, repairs } from '~/backend/world/flows/repairs';
import { findUser, TOP_ORG } from '~/backend/world/organisations';
import { stackLayout } from '~/core/navigation/layouts';
import { useNavigation } from '~/core/navigation/navigation';
import { useHandedParams } from '~/core/navigation/params';
import { calls, draw, settle } from '~/core/testing/draw';
import { debugRecordModule, repairModule } from '~/services/repair/slice';

import { completionText } from './dashboard/figures';
import { FlawStatistics } from './FlawStatistics';
import { FlawStatisticsQuery } from './FlawStatisticsQuery';
import { RankingList } from './RankingList';
import { RepairStatistics } from './RepairStatistics';
import { RepairStatisticsQuery } from './RepairStatisticsQuery';

/**
 * The keys serve as route names, so `open` takes exactly these.
 */
const screens = { FlawStatistics, FlawStatisticsQuery, RankingList, RepairStatistics, RepairStatisticsQuery };
/**
 * Stands in for each detail screen and prints the params it was handed as JSON, which `opened`
 * parses back. Params that are undefined vanish on the way.
 */
const Opened = () => <Text testID="opened">{JSON.stringify(useHandedParams())}</Text>;
const opened = () => JSON.parse(screen.getByTestId('opened').props.children);

/**
 * Takes the last of several matches unless told otherwise; a text may stand on the screen more
 * than once, so `at` 0 picks the first instead.
 */
async function press(name: string, at = -1) {
  await settle(() => fireEvent.press(screen.getAllByText(name).at(at)!));
  await settle(undefined, 400);
}
/**
 * Looks only inside the filter panel, as the same word can also stand on the screen outside it.
 */
const choose = (name: string) => settle(() => fireEvent.press(within(screen.getByLabelText('过滤')).getByText(name)));
const chips = () => screen.getAllByText(/^(流程环节|时间范围|完成情况)：/).map(({ props }) => props.children);
/**
 * Lines to `/_relay` are left out because `answer` posts the method's name there too, and its own
 * call would otherwise count as a request of the screen. The body is read from the first brace on.
 */
const sentTo = (part: string) =>
  calls.sent.filter(line => line.includes(part) && !line.startsWith('/_relay')).map(line => JSON.parse(line.slice(line.indexOf('{'))));
/** The value that stands above a figure's name. */
const figure = (name: string) => {
  // Relies on the order of the texts: the value must come directly before its name, and the first
  // text equal to the name counts. An unknown name gives undefined.
  const texts = screen.getAllByText(/./).map(({ props }) => props.children);
  return texts[texts.indexOf(name) - 1];
};

/**
 * Sets the reply for requests that match, under status 200 and a `ReplyCode` of 0000, so that a
 * test reaches the parsing of odd contents and not the handling of errors.
 */
const answer = (match: string, reply: unknown) =>
  fetch('/_relay/faults', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ match, status: 200, headers: { ReplyCode: '0000' }, reply }),
  });

/** A Wednesday. The demo's records are dated back from the year before, so this year holds only what a test files. */
const NOW = timeOf('2024-07-17 11:00:00');

/**
 * `prepare` runs while only the opener is drawn, so the first requests of the screen already meet
 * the filed records, lost calls or set replies.
 */
async function open(route: keyof typeof screens, params?: object, prepare?: () => unknown) {
  function Opener() {
    const { navigate } = useNavigation();
    return <Text onPress={() => navigate(route, params)}>open</Text>;
  }
  jest.useFakeTimers({ now: timeOf('2023-06-01') });
  // The lists are read while the clock still stands in 2023, as the demo's records take their
  // dates from it. Read after the next line, they would mix with the records that the tests count.
  for (const flow of [flaws.distribution, repairs, faultRecords]) flow.list(findUser('demo')!);
  jest.setSystemTime(NOW);
  const targets = { Flaw: Opened, RepairTask: Opened, DebugRecord: Opened };
  await draw({ _layout: stackLayout({}), index: Opener, ...screens, ...targets }, { modules: [repairModule, debugRecordModule] });
  // Set again because drawing may have moved the fake clock on, and the periods are reckoned from
  // it.
  jest.setSystemTime(NOW);
  await prepare?.();
  await press('open');
}

/**
 * The id is looked up among the top organisation's stations, while the name is made up from the
 * same index, so the cards can be told apart by it.
 */
const unit = (at: number) => ({ factoryId: String(equipmentOf(TOP_ORG, 'FactoryStation')[at]?.id), factoryName: `${at}号配电房` });
/**
 * Days are counted back from `NOW`: 1 gives 11:00 on Tuesday, 16 July.
 */
const filing = (daysAgo: number, status?: string) => ({ author: 'demo', status, createdAt: NOW - daysAgo * DAY });

function fileFlaws() {
  const day = (days: number) => formatTime(NOW + days * DAY);
  // Unit, days ago, step, level, deadline and elimination in days from now. Three days ago was Sunday.
  const cases = [
    [1, 0, 'QXXQ', '10', 5],
    [1, 1, 'QXXQ', '20', -0.5],
    [2, 2, 'END', '30', -1, -1.5],
    [2, 3, 'END', '30', -2, -1],
    [2, 40, 'QXYS', '10', 100, -30],
  ] as const;
  for (const [at, daysAgo, status, flawLevel, due, done] of cases) {
    // A flaw without an elimination day keeps `xqTime` undefined. Of the five, the first three
    // fall in this week, the fourth only in the month and the year, and the last, from 7 June,
    // only in the year.
    const times = { clqxDate: day(due), xqTime: done && day(done) };
    flaws.distribution.add({ ...unit(at), ...times, flawLevel, tbrId: 'demo', tbrName: '陈志远' }, filing(daysAgo, status));
  }
}

// The share is rounded up: 1 of 3 reads 34%, and 199 of 200 reads 100%. 7 of 25 is exactly 28%,
// but 7 / 25 * 100 comes out slightly above 28 in floating point, so rounding that up would give
// 29%. Nothing at all reads 0% and not NaN.
test.each([
  [0, 0, '0%'],
  [1, 2, '34%'],
  [7, 18, '28%'],
  [199, 1, '100%'],
])('%i done and %i open read %s', (done, undone, text) => {
  expect(completionText(done, undone)).toBe(text);
});

describe('the dashboard of flaws', () => {
  const figures = () => ['缺陷消缺', '缺陷验收', '缺陷归档', '完成率', '及时率'].map(figure);

  it('counts the flaws of each period, and asks for each period once', async () => {
    await open('FlawStatistics', undefined, fileFlaws);
    // This week holds three flaws, one of them finished, hence 34%. One was eliminated before its
    // deadline and one is open past it, which gives 50%; the flaw that is due in five days does
    // not weigh in.
    expect(figures()).toEqual(['2', '0', '1', '34%', '50%']);
    expect(screen.getByText('1. 1号配电房')).toBeTruthy();
    await press('本月');
    // The month adds a flaw that was finished a day late: 2 of 4 are finished, but only 1 of 3 was
    // in time.
    expect(figures()).toEqual(['2', '0', '2', '50%', '34%']);
    await press('本年');
    // The year adds one that was eliminated well in time but is not yet archived: 2 of 5 finished,
    // 2 of 4 in time. Unit 2 now leads with three flaws against two.
    expect(figures()).toEqual(['2', '1', '2', '40%', '50%']);
    expect(screen.getByText('1. 2号配电房')).toBeTruthy();
    await press('本周');
    expect(figures()).toEqual(['2', '0', '1', '34%', '50%']);
    // Going back to the week sends no fourth request.
    expect(sentTo('getFlawInTimeStatistics')).toEqual([{ dateLimit: 0 }, { dateLimit: 1 }, { dateLimit: 2 }]);
  });

  it('fails as a whole, tries again, and shows no late reply under another period', async () => {
    await open('FlawStatistics', undefined, () => {
      fileFlaws();
      // Losing a single one of the dashboard's requests is enough to hide all its blocks.
      calls.lost = ['getFlawFinishStatistics'];
    });
    expect(screen.queryByText('工单情况')).toBeNull();
    expect(screen.getByText('加载失败')).toBeTruthy();
    calls.lost = [];
    await press('重试');

    // Only the year's replies are held back. They arrive during the long wait below, when the week
    // is chosen again; the year would show 1 for 缺陷验收, the week shows 0.
    calls.slow = ['"dateLimit":2'];
    await press('本年');
    expect(screen.queryByText('工单情况')).toBeNull();
    await press('本周');
    await settle(undefined, 6000);
    expect(figure('缺陷验收')).toBe('0');
  });

  it('takes what a reply leaves out for nothing', async () => {
    await open('FlawStatistics', undefined, async () => {
      fileFlaws();
      // A null field and an absent one both read 0, and the 9 under `QXSH` enters none of the
      // figures. The timeliness gets no set reply, so it keeps its 50%.
      await answer('getFlawStatusStatistics', { QXXQ: '4', QXYS: null, QXSH: 9 });
      for (const method of ['getFlawFactoryStatistics', 'getFlawFinishStatistics']) await answer(method, '');
    });
    expect(figures()).toEqual(['4', '0', '0', '0%', '50%']);
    expect(screen.getByText('暂无数据')).toBeTruthy();
  });

  it('leads to the ranking of its period, which can be changed there', async () => {
    await open('FlawStatistics', undefined, fileFlaws);
    await press('本年');
    await press('更多', 0);
    const firstCard = () =>
      screen
        .getAllByText(/^(\d号配电房|\d+)$/)
        .map(({ props }) => props.children)
        .slice(0, 6);
    // Its name, place and total, then general, urgent and serious flaws.
    expect(firstCard()).toEqual(['2号配电房', 1, 3, 1, 0, 2]);
    await press('时间范围：本年');
    await choose('本周');
    await choose('确定');
    expect(firstCard()).toEqual(['1号配电房', 1, 2, 1, 1, 0]);
    // The first request carries the dashboard's period, the second the one chosen here, and each
    // starts at the first page.
    expect(sentTo('getFactoryFlawList')).toEqual([2, 0].map(dateLimit => ({ dateLimit, start: 0, limit: 20 })));
  });

  it('leads to the flaws of a step, whose filter counts only when it is confirmed', async () => {
    await open('FlawStatistics', undefined, fileFlaws);
    await press('缺陷消缺');
    await press('过滤');
    await choose('归档');
    await choose('取消');
    expect(chips()).toEqual(['流程环节：消缺']);
    await press('过滤');
    await choose('填报');
    await choose('确定');
    expect(chips()).toEqual(['流程环节：填报,消缺']);
    // Only two requests: the cancelled choice sent none. The steps go out in the order of the
    // process, not in the order they were chosen.
    expect(sentTo('queryFlawList')).toEqual(['QXXQ', 'QXTB,QXXQ'].map(status => ({ status, start: 0, limit: 20 })));

    await press('1号配电房', 0);
    expect(flaws.distribution.get(opened().uuid, findUser('demo')!).record.flawLevel).toBe('20');
    expect(opened().enabled).toBe(false);
  });
});

describe('a ranking', () => {
  it('without a period asks for none, and works out the other patrols', async () => {
    // Only the total and two parts are sent; the third is 20 - 6 - 3 = 11, looked for below.
    const row = { userNo: 'u1', userName: '李工', count: 20, jhxs: 6, lsxs: 3 };
    await open('RankingList', { type: 'patrol' }, () => answer('getUserPatrolList', [row]));
    expect(chips()).toEqual(['时间范围：']);
    expect(sentTo('getUserPatrolList')).toEqual([{ start: 0, limit: 20 }]);
    expect(screen.getByText('11')).toBeTruthy();
  });

  // Every plain object inherits `toString`, so a bare look-up in the table of rankings would find
  // something for it. Such a type has to be refused like any unknown one.
  it.each([
    [{ type: 'toString' }, 'wrong page type'],
    [undefined, /页面已关闭/],
  ])('opened with %j says %s', async (params, text) => {
    await open('RankingList', params);
    expect(screen.getByText(text)).toBeTruthy();
  });
});

describe('repairs', () => {
  function fileRepairs() {
    // Three orders at different steps, only one of them finished, and one fault record, all by the
    // same person and from yesterday.
    for (const status of ['gzqx', 'gzgd', 'end']) repairs.add({ ...unit(1), fzrId: 'demo', fzrName: '陈志远' }, filing(1, status));
    faultRecords.add({ ...unit(2), clResult: '30', clrId: 'demo', clrName: '陈志远', conditionState: '等待备件' }, filing(1));
  }

  it('are counted by period, but for two blocks', async () => {
    await open('RepairStatistics', undefined, fileRepairs);
    expect(['已完成', '未完成', '完成率'].map(figure)).toEqual(['1', '2', '34%']);
    // Three of the blocks send the period, the other two send none.
    expect(sentTo('Repair_Handler')).toEqual([{ dateLimit: 0 }, { dateLimit: 0 }, { dateLimit: 0 }, {}, {}]);
  });

  it("a person's total is of orders and fault records", async () => {
    await open('RankingList', { type: 'repair', dateLimit: 0 }, fileRepairs);
    // The place, then the total of 3 orders + 1 fault record, then these two parts.
    expect(screen.getAllByText(/^\d+$/).map(({ props }) => props.children)).toEqual([1, 4, 3, 1]);
  });

  // 抢修 alone is neither all the open steps nor the final one, so the completion stays blank. Two
  // cards appear for 未完成, as the orders filed stand at 抢修 and 归档 but none at 受理.
  it.each([
    ['故障抢修', '流程环节：抢修', '完成情况：', 'gzqx', 1],
    ['已完成', '流程环节：完成', '完成情况：已完成', 'end', 1],
    ['未完成', '流程环节：受理,抢修,归档', '完成情况：未完成', 'gzsl,gzqx,gzgd', 2],
  ])('%s opens the orders with %s', async (name, steps, completion, status, count) => {
    await open('RepairStatistics', undefined, fileRepairs);
    await press('本月');
    await press(name);
    expect(chips()).toEqual([steps, '时间范围：本月', completion]);
    // The month chosen on the dashboard comes along, and the completion shows only as steps in
    // `status`, never as a field of its own.
    expect(sentTo('QueryRepairData')).toEqual([{ buro: findUser('demo')?.buroNo, status, dateLimit: 1, start: 0, limit: 20 }]);
    expect(screen.getAllByText('1号配电房')).toHaveLength(count);
  });

  it("the orders' steps and completion follow each other", async () => {
    await open('RepairStatisticsQuery');
    // Each row starts from the filter that the row before it left. Choosing 未完成 a second time
    // lifts the completion but leaves its steps, and a new period touches neither. Lifting the
    // last step clears both, since no steps match neither completion.
    for (const [name, steps, completion] of [
      ['完成', '完成', '已完成'],
      ['未完成', '受理,抢修,归档', '未完成'],
      ['未完成', '受理,抢修,归档', ''],
      ['本周', '受理,抢修,归档', ''],
      ['已完成', '完成', '已完成'],
      ['完成', '', ''],
    ] as const) {
      await press('过滤');
      await choose(name);
      await choose('确定');
      expect(chips()).toEqual([`流程环节：${steps}`, '时间范围：本周', `完成情况：${completion}`]);
    }
  });

  it('未处理 opens the fault records, and 过滤 belongs to the tab in front', async () => {
    await open('RepairStatistics', undefined, fileRepairs);
    await press('未处理');
    expect(sentTo('queryDebugRecordList')).toEqual([{ finished: false, dateLimit: 0, start: 0, limit: 20 }]);
    // Each tab comes to the front twice, so a panel that stayed with the tab opened first or last
    // would be noticed.
    for (const [tab, hasSteps] of [
      ['抢修工单', true],
      ['故障告警', false],
      ['抢修工单', true],
      ['故障告警', false],
    ] as const) {
      await press(tab);
      await press('过滤');
      expect(within(screen.getByLabelText('过滤')).queryByText('受理') !== null).toBe(hasSteps);
      await choose('取消');
    }
    await press('等待备件');
    expect(opened()).toEqual({ uuid: faultRecords.list(findUser('demo')!)[0]?.record.uuid, enabled: false });
  });
});
