import '~/core/testing/listSizes';
import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { stackLayout } from '~/core/navigation/layouts';
import { PickList } from '~/core/pick/PickList';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';

import { DeviceElecReport } from './DeviceElecReport';

async function open(mode: string, lost?: string[]) {
  await draw({ _layout: stackLayout({}), index: () => null, DeviceElecReport, PickList }, { lost });
  await settle(() => router.navigate(`/DeviceElecReport?mode=${mode}`));
  await settle();
}

const press = (text: string | RegExp) => settle(() => fireEvent.press(screen.getByText(text)));
const reports = () => calls.sent.filter(line => line.includes('analysis'));

test("the panel's changes load once, when it closes; the bar's load at once", async () => {
  await open('monthly');
  await press(/有限公司$/);
  await press('低压室');
  expect(reports()).toHaveLength(1);
  await settle(() => fireEvent.press(screen.getByLabelText('关闭')));
  await settle();
  expect(screen.getByText(/^1P1 /)).toBeTruthy();
  await press('抄表月');
  await press('抄表月');
  expect(reports().map(line => /"type":"(\d)"/.exec(line)?.[1])).toEqual(['1', '1', '2']);
});

test('another customer begins with its first room, also one that was chosen before', async () => {
  const customer = (name: string, id: number) => ({ name, children: [id, id + 1].map(room => ({ id: room, name: `${room}号房` })) });
  answerWith('RoomTree', () => ({ devices: [customer('甲厂', 1), customer('乙厂', 3)] }));
  await open('daily');
  await press('甲厂');
  await press('2号房');
  for (const name of ['甲厂', '乙厂', '乙厂', '甲厂']) {
    const control = screen.getAllByText(name).at(-1)!;
    await settle(() => fireEvent.press(control), 1000);
  }
  expect(screen.getByRole('checkbox', { checked: true })).toHaveTextContent('1号房');
});

test.each([
  ['RoomTree', '加载用电客户失败'],
  ['eledayanalysis', '加载失败'],
])('without an answer to %s it says "%s", and recovers', async (lost, text) => {
  await open('daily', [lost]);
  expect(screen.getByText(text)).toBeTruthy();
  calls.lost = [];
  await press('重试');
  await settle();
  expect(screen.getByText('10kV进线柜')).toBeTruthy();
});

test('a customer without rooms asks for no report, and none is missed while they load', async () => {
  answerWith('RoomTree', () => ({ devices: [{ name: '空置厂房' }] }), 1000);
  await open('daily');
  expect(screen.queryByText('没有用电客户')).toBeNull();
  await settle(undefined, 1000);
  expect(screen.getByText('请选择配电房')).toBeTruthy();
  expect(reports()).toEqual([]);
});
