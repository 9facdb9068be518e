import '~/core/testing/listSizes';
import dayjs from 'dayjs';
import { fireEvent, screen, within } from 'expo-router/testing-library';

import { findUser } from '~/backend/world/organisations';
import { changes, isOpen } from '~/backend/world/roster';
import { call } from '~/core/api/call';
import { dictCodeModule } from '~/core/pick/dictCodes';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { press, sentTo, toasts } from '~/core/testing/recordScreens';

import { stateOf } from './changes';
import { DutySchedule } from './DutySchedule';
import { sendChange, withdrawChange } from './endpoints';
import { rangeOf, weeksOf } from './weeks';

async function open(lost: string[] = []) {
  await draw({ index: () => <DutySchedule /> }, { lost, modules: [dictCodeModule] });
  await settle(undefined, 500);
  await settle(undefined, 500);
}

/** Opens the month in which a request waits for the demo user's answer, and gives its day. */
async function openAsked() {
  await open();
  const { date } = changes().find(change => isOpen(change) && change.asked.userNo === 'demo')!;
  if (!dayjs().isSame(date, 'month')) await settle(() => fireEvent.press(screen.getByLabelText('下个月')), 500);
  await settle(undefined, 500);
  return date;
}

test.each([
  ['2026-06', '2026-06-01', '2026-07-05'],
  ['2026-05', '2026-04-27', '2026-05-31'],
  ['2027-02', '2027-02-01', '2027-02-28'],
])('the weeks of %s run from %s to %s', (month, startDate, endDate) => {
  expect(rangeOf(dayjs(month))).toEqual({ startDate, endDate });
});

test("a day shows the last of its records, and a neighbouring month's day none", () => {
  const duties = ['2026-04-30', '2026-05-01', String(new Date(2026, 4, 1, 8).getTime())].map(zbDate => ({ zbDate }));
  const [, , , april, may] = weeksOf(dayjs('2026-05'), duties)[0]!;
  expect([april?.duty, may?.duty]).toEqual([undefined, duties[2]]);
});

test.each([
  [{ status: 'sq' }, '申请中', 'cancel,send', ''],
  [{ status: 'qr' }, '确认中', 'cancel', 'refuse,agree'],
  [{ status: 'gd', isAgree: '2' }, '已拒绝', '', ''],
  [{ status: 'qr', recordFlag: 'DELETE' }, '已取消', '', ''],
  [{ status: '' }, '', '', ''],
])('a request with %j reads "%s"', (fields, text, ofApplicant, ofAsked) => {
  const states = ['a', 'b', 'c'].map(userNo => stateOf({ beforeZbldId: 'a', nowZbldId: 'b', ...fields }, userNo).join(' '));
  expect(states).toEqual([ofApplicant, ofAsked, ''].map(offered => `${text} ${offered}`));
});

test('agreeing, pressed twice, is sent once and hands the day over', async () => {
  const date = await openAsked();
  const day = () => within(screen.getByTestId(date));
  await settle(() => fireEvent(screen.getByTestId(date), 'longPress'));
  expect(toasts).toEqual(['只可对自己调班']);

  calls.slow = ['SendLeader'];
  await settle(() => [1, 2].forEach(() => fireEvent.press(screen.getByText('同意'))), 1500);
  await settle(undefined, 500);
  expect(sentTo('SendLeader')).toEqual([expect.objectContaining({ zbDate: date, isAgree: 1, nowPhone: findUser('demo')!.mobile })]);
  expect(day().getByText('陈志远')).toBeTruthy();
  expect(day().getByLabelText('有调班记录')).toBeTruthy();

  await settle(() => fireEvent(screen.getByTestId(date), 'longPress'));
  await press('我要调班');
  await press('发送');
  expect(toasts.at(-1)).toBe('请选择调班人');
});

test('a request that has just been sent is not withdrawn by a second press on the same spot', async () => {
  const request = { uuid: 'c1', status: 'sq', beforeZbldId: 'demo', zbDate: dayjs().format('YYYY-MM-DD') };
  answerWith('ChangeList', () => ({ status: 0, result: [request] }));
  answerWith('SendLeader', () => ({ status: ((request.status = 'qr'), 0) }));
  answerWith('DeleteLeader', () => ({ status: 0 }));
  await open();
  calls.slow = ['SendLeader'];
  await settle(() => fireEvent.press(screen.getByText('发送')), 1200);
  await press('取消');
  expect(sentTo('DeleteLeader')).toEqual([]);
  await press('取消');
  expect(sentTo('DeleteLeader')).toEqual([{ uuid: 'c1' }]);
});

const midMonth = () => screen.queryByTestId(dayjs().format('YYYY-MM-15'));

test.each([
  ['days', 'DutyList'],
  ['units', 'AQSC_DWPZ'],
])('%s that fail to load come with another try', async (_, lost) => {
  await open([lost]);
  expect(midMonth()).toBeNull();
  calls.lost = [];
  await press('重试');
  await settle(undefined, 500);
  expect(midMonth()).toBeTruthy();
});

test('the roster from before an answer does not stay when the new one fails to load', async () => {
  const date = await openAsked();
  calls.lost = ['DutyList'];
  await press('同意');
  await settle(undefined, 500);
  expect(screen.queryByTestId(date)).toBeNull();
  expect(screen.getByText('重试')).toBeTruthy();
});

test("it begins with the user's own unit where that is among those below it", async () => {
  const { orgNo } = findUser('demo')!;
  const list = ['1200', orgNo].map(value => ({ value, name: value, content1: orgNo, content2: '03' }));
  await open(['AQSC_DWPZ']);
  calls.lost = [];
  answerWith('AQSC_DWPZ', () => ({ code: 200, type: 'ListData', data: { message: '', list } }));
  await press('重试');
  await settle(undefined, 500);
  expect(sentTo('DutyList')).toEqual([expect.objectContaining({ orgNo })]);
});

test("the service refuses a second open request for a day, one's own answer, and withdrawing another's", async () => {
  await open();
  const waiting = (userNo: string) =>
    changes().find(change => isOpen(change) && change.status === 'qr' && change.applicant.userNo === userNo)!;
  const { uuid, orgNo, date } = waiting('demo');
  const again = { dutyUuid: `duty-${orgNo}-${date}`, orgNo, zbDate: date, nowZbldId: 'demomfa', changeWatchReason: '出差' };
  const writes = [call(sendChange, again), call(sendChange, { uuid, isAgree: 1 }), call(withdrawChange, { uuid: waiting('demomfa').uuid })];
  const refusals = Promise.all(writes.map(write => write.catch((error: Error) => error.message)));
  await settle();
  expect(await refusals).toEqual(['该值班日已有未完成的调班申请', '只有被申请人可以答复', '只有申请人可以取消']);
});
