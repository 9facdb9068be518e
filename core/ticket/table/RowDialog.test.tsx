import { fireEvent, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { leftSaves } from '~/core/form/keptEdits';
import { whenFree } from '~/core/form/openForms';
import { useNavigation, useNavigationParam } from '~/core/navigation/navigation';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { OverlaidStack } from '~/core/testing/OverlaidStack';
import { answer, asked } from '~/core/testing/questions';
import { press, type } from '~/core/testing/recordScreens';

import type { RowGroup, RowTable } from '../model/RowTable';
import type { TicketKind } from '../model/TicketKind';
import { ServerTable } from './ServerTable';

const kind: TicketKind = {
  kind: '操作票',
  route: 'Ticket',
  path: '/tickets',
  infix: '',
  statusPrefix: '',
  period: '',
  card: { about: [] },
  steps: {},
};
const input = { label: '操作项目：', field: 'item' };
const groupOf = (type: string): RowGroup => ({ title: type, filter: { type }, columns: [['项目', 'item', 1]], inputs: [input] });
const table: RowTable = {
  of: 'Steps',
  groups: [groupOf('一次'), groupOf('二次')],
  dialog: { body: row => row },
  batch: { path: '/batch', input, body: row => row },
};

const form = createForm();
function Ticket() {
  const uuid = useNavigationParam('uuid') ?? '';
  return (
    <Form form={form}>
      <ServerTable kind={kind} table={table} ticket={uuid} enabled />
    </Form>
  );
}
function Tickets() {
  const { navigate } = useNavigation();
  const open = (uuid: string) => <Text onPress={() => navigate('Ticket', { uuid })}>{uuid}</Text>;
  return (
    <>
      {open('A')}
      {open('B')}
    </>
  );
}

const pressAt = (name: string, at: number) => settle(() => fireEvent.press(screen.getAllByText(name)[at]!), 700);
/** Starts the app, and opens a dialog by a button or row of a ticket's table. */
async function open(ticket: string, name: string, at = 0) {
  await draw({ _layout: OverlaidStack, index: Tickets, Ticket });
  await press(ticket);
  await pressAt(name, at);
}
function endApp() {
  screen.unmount();
  leftSaves.clear();
}
const close = () => settle(() => fireEvent.press(screen.getByLabelText('关闭')));
const typed = () => screen.getByLabelText(input.label).props.value;

const unsaved = '在此填写的内容尚未保存，是否继续填写？';
const unknown = '在此提交的内容结果未知，可能已经保存，是否继续填写？';

beforeEach(() => answerWith('querySteps', () => ({ results: [{ uuid: '1', item: '核对' }] })));

test('what was typed when the app ended is offered in the same dialog of the same ticket alone, until that is closed', async () => {
  await open('A', '批量新增');
  await type(input.label, '验电 接地');
  const others: [string, string, number?][] = [
    ['B', '批量新增'],
    ['A', '新增'],
    ['A', '批量新增', 1],
    ['A', '核对'],
  ];
  for (const other of others) {
    endApp();
    await open(...other);
    expect(asked()).toEqual([]);
    await close();
  }
  endApp();
  await open('A', '批量新增');
  expect(asked()).toEqual([unsaved]);
  await answer('继续填写');
  expect(typed()).toBe('验电 接地');
  await close();
  await pressAt('批量新增', 0);
  expect([asked(), typed()]).toEqual([[], '']);
});

test.each([
  ['saved', [], () => void answerWith('/batch', () => ({ code: 200 }))],
  ['refused', [unsaved], () => void answerWith('/batch', () => ({ code: 500 }))],
  ['sent without a reply', [unknown], () => void calls.lost.push('/batch')],
])('what was %s before the app ended is offered accordingly', async (_, offered, prepare) => {
  await open('A', '批量新增');
  prepare();
  await type(input.label, '验电 接地');
  await press('确定');
  endApp();
  await open('A', '批量新增');
  expect(asked()).toEqual(offered);
});

test('nothing is read anew beneath a row before its table has been loaded behind it', async () => {
  await open('A', '批量新增');
  await type(input.label, '验电 接地');
  answerWith('/batch', () => ({ code: 200 }));
  calls.slow = ['querySteps'];
  await press('确定');
  expect(screen.queryByLabelText(input.label)).toBeNull();
  const read = jest.fn();
  void whenFree().then(read);
  await settle();
  expect(read).not.toHaveBeenCalled();
  await settle(undefined, 4000);
  expect(read).toHaveBeenCalled();
});

test('whoever goes back to look for what got no reply finds his text again, and is asked once before it is sent again', async () => {
  const repeated = '上次的内容可能已经保存，再次提交可能会重复。请先返回核对。';
  await open('A', '批量新增');
  await type(input.label, '验电 接地');
  calls.lost = ['/batch'];
  await press('确定');
  await press('确定');
  expect(asked()).toEqual([repeated]);
  await answer('返回核对');
  calls.lost = [];
  answerWith('/batch', () => ({ code: 200 }));
  await settle(undefined, 700);
  await pressAt('批量新增', 0);
  expect(asked()).toEqual([unknown]);
  await answer('继续填写');
  await press('确定');
  expect(asked()).toEqual([repeated]);
  await answer('仍然提交');
  await settle();
  expect([asked(), calls.sent.filter(line => line.includes('/batch')).length]).toEqual([[], 1]);
  expect(screen.queryByText('确定')).toBeNull();
});
