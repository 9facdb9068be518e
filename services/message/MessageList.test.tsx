import '~/core/testing/listSizes';
import { Stack } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { mailboxOf } from '~/backend/world/mailboxes';
import { Alert } from '~/core/device/alert';
import { Messager } from '~/core/kit/Messager';
import { calls, draw, settle } from '~/core/testing/draw';
import { fail } from '~/core/testing/recordScreens';

import { MessageList } from './MessageList';

const warn = jest.spyOn(Messager, 'warn');
const alert = jest.spyOn(Alert, 'alert').mockImplementation((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());

const press = (name: string) => settle(() => fireEvent.press(screen.getAllByRole('button', { name }).at(-1)!), 500);
const marks = (checked = true) => screen.queryAllByRole('checkbox', { checked }).length;
const sent = (path: string) => calls.sent.filter(line => line.includes(path)).map(line => JSON.parse(line.slice(line.indexOf('{'))));

beforeEach(async () => {
  await draw({ _layout: () => <Stack />, index: MessageList });
  await settle(undefined, 500);
});

test('the filter chooses the kinds; all of them stand in a fixed order', async () => {
  await settle(() => fireEvent.press(screen.getByRole('radio', { name: '报告' })), 500);
  const kinds = sent('QueryMessageList').map(({ moduleTypes }) => moduleTypes);
  expect(kinds[0]).toBe(
    'patral,repair,flaw,quick,aqsc_flaw,aqscpatrol,ptmpatrol,ptm_flaw,pdm_tsdgzp,pdm_daily_report,pdm_month_report,' +
      'aqsc_czp,aqsc_gzp,ptm_bddzczp,ptm_aqcsczp,ptm_bdyzgzp,ptm_bdezgzp,aqsc_tb',
  );
  expect(kinds.at(-1)).toBe('pdm_daily_report,pdm_month_report');
  expect(screen.getAllByText(/[日月]报/).length).toBeGreaterThan(0);
  expect(screen.queryByText('巡视')).toBeNull();
});

test('messages are deleted together, also those that another filter hides', async () => {
  await press('删除');
  await press('删除');
  expect(warn).toHaveBeenCalledWith('请选择要删除的消息');
  expect(alert).not.toHaveBeenCalled();

  await press('全选');
  const chosen = marks();
  const [spared, second] = mailboxOf('demo');
  await settle(() => fireEvent.press(screen.getAllByRole('checkbox')[0]!));
  expect(marks(false)).toBe(1);
  await settle(() => fireEvent.press(screen.getByRole('radio', { name: '报告' })), 500);
  await press('删除');

  const [{ uuid }] = sent('DeleteMessageData');
  expect([spared, second].map(message => uuid.split(',').includes(message?.uuid))).toEqual([false, true]);
  expect(uuid.split(',').length).toBeGreaterThanOrEqual(chosen - 1);
  expect(sent('QueryMessageList').at(-1)).toMatchObject({ start: 0 });
  expect(screen.queryAllByRole('checkbox')).toEqual([]);
});

test('a delete without a reply is told, ends the choosing, and has the list read again', async () => {
  const told = jest.spyOn(Messager, 'warn');
  await press('删除');
  await press('全选');
  const before = sent('QueryMessageList').length;
  calls.lost = ['DeleteMessageData'];
  await press('删除');
  expect(told.mock.lastCall?.[0]).toBe('结果未知，请核对后再试');
  expect(sent('QueryMessageList')).toHaveLength(before + 1);
  expect(screen.queryAllByRole('checkbox')).toEqual([]);
});

test('a delete that fails once its screen was left says how much stayed', async () => {
  const told = jest.spyOn(Messager, 'error');
  await press('删除');
  await settle(() => fireEvent.press(screen.getAllByRole('checkbox')[0]!));
  await fail({ match: 'DeleteMessageData', status: 500 });
  calls.slow = ['DeleteMessageData'];
  await press('删除');
  screen.unmount();
  await settle(undefined, 1000);
  expect(told).toHaveBeenCalledTimes(1);
  expect(told.mock.lastCall?.[0]).toMatch(/^1 条消息删除失败: /);
});
