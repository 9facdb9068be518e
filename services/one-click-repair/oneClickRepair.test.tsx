import { fireEvent, screen } from 'expo-router/testing-library';

import { repairs } from '~/backend/world/flows/repairs';
import { findUser } from '~/backend/world/organisations';
import { Alert } from '~/core/device/alert';
import { checkPermission } from '~/core/device/permissions';
import { getPosition } from '~/core/device/position';
import { stackLayout } from '~/core/navigation/layouts';
import { calls, draw, settle } from '~/core/testing/draw';
import { putAway } from '~/core/testing/putAway';
import { openerOf, press, sentTo, toasts, type } from '~/core/testing/recordScreens';
import { repairModule } from '~/services/repair/slice';

import { OneClickRepair } from './OneClickRepair';

jest.mock('~/core/device/position', () => ({ getPosition: jest.fn() }));
jest.mock('~/core/device/permissions', () => ({ checkPermission: jest.fn() }));

beforeEach(() => {
  jest.mocked(checkPermission).mockResolvedValue('granted');
  jest.mocked(getPosition).mockResolvedValue({ coords: { latitude: 31.3, longitude: 120.62 } } as never);
});

async function open(params?: object, slow: string[] = []) {
  await draw({ _layout: stackLayout({}), index: openerOf('OneClickRepair', params), OneClickRepair }, { modules: [repairModule] });
  calls.slow = slow;
  await press('open');
}

const report = { factoryId: '12000101', factoryName: '凯盛食品配电房', address: '东门', businesssource: '10' };
const file = (status: string, fields: object = {}) => repairs.add({ ...report, ...fields }, { author: 'democustomer', status }).record;
const address = () => screen.getByLabelText('报修位置').props.value;

test('a late address leaves the typed one alone, until the user asks for it', async () => {
  await open(undefined, ['regeo']);
  await type('报修位置', '三号厂房');
  await settle(undefined, 2000);
  expect(address()).toBe('三号厂房');
  await settle(() => fireEvent.press(screen.getByLabelText('定位')), 2000);
  expect(address()).toContain('苏州市');

  await type('报修位置', '');
  await type('报修电话', '');
  await press('保存');
  expect(toasts).toEqual(['用电单位必填\n报修地址必填\n联系电话必填\n报修描述必填']);
});

test('the address is that of the first words, wherever the report is finished, also after the app was closed', async () => {
  const carryTo = (latitude: number, longitude: number) =>
    jest.mocked(getPosition).mockResolvedValue({ coords: { latitude, longitude } } as never);
  await open();
  await settle(undefined, 1000);
  const first = address();
  carryTo(31.9, 118.8);
  await putAway(300_000);
  const second = address();
  expect([first, second]).toEqual([expect.stringContaining('苏州市'), expect.stringContaining('南京市')]);
  await type('报修描述', '异响');
  carryTo(31.3, 120.62);
  await putAway(300_000);
  expect(address()).toBe(second);

  screen.unmount();
  const alert = jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, _buttons, options) => options?.onDismiss?.());
  await open();
  expect(alert.mock.lastCall?.[1]).toContain('是否继续填写');
  expect([address(), screen.getByLabelText('报修描述').props.value]).toEqual([second, '异响']);
  await settle(() => fireEvent.press(screen.getByLabelText('定位')), 2000);
  expect(address()).toBe(first);
});

test('a finished report is rated once, on its own tab', async () => {
  const { uuid } = file('end');
  await open({ uuid });
  expect(screen.queryByText('保存')).toBeNull();
  await press('评价');
  await settle(() => fireEvent.press(screen.getByLabelText('4星')), 1000);
  await press('保存');
  const [sent] = sentTo('SaveRepairData');
  expect(sent).toMatchObject({ ...report, starLevel: 4, evaluateResult: '比较满意，仍可改善' });
  expect(repairs.get(uuid, findUser('democustomer')!).record).toMatchObject({ starLevel: '4', sfpj: '已评价' });
  expect(screen.queryByText('保存')).toBeNull();
  expect(screen.getByLabelText('4星')).toBeChecked();
});

test.each([
  ['gzqx', {}],
  ['end', { starLevel: '3', evaluateResult: '一般' }],
])('a report at %s with %j can only be read', async (status, fields) => {
  await open({ uuid: file(status, fields).uuid });
  expect(address()).toBe('东门');
  await press('评价');
  expect(screen.getByLabelText('5星')).toBeDisabled();
  expect(screen.queryByText('保存')).toBeNull();
});
