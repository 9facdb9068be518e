import { Stack, usePathname } from 'expo-router';
import { fireEvent, screen, within } from 'expo-router/testing-library';
import type { ComponentType } from 'react';
import { Text } from 'react-native';

import { patrols, WALKING } from '~/backend/world/flows/patrols';
import { repairs } from '~/backend/world/flows/repairs';
import { findUser } from '~/backend/world/organisations';
import { Messager } from '~/core/kit/Messager';
import { AuthActions, AuthSelector } from '~/core/login/auth';
import { useUnnormalizeParams } from '~/core/navigation/params';
import { withAuthCheck } from '~/core/people/withAuthCheck';
import { useAppSelector } from '~/core/store/hooks';
import { calls, draw, settle } from '~/core/testing/draw';
import { patrolModule } from '~/services/patrol/slice';
import { repairModule } from '~/services/repair/slice';
import { type Stat, StatContext } from '~/services/usage/useStat';

import { AllService } from './AllService';
import { getGroupModule, getServiceModule, ModuleList } from './registry';
import { ServiceBar } from './ServiceBar';
import type { AnyModule } from './serviceModule';
import { ServicesSelector } from './ServicesSelector';
import { selectOwnKeys, servicesModule } from './slice';
import { useCallModule } from './useCallModule';

// The real one measures its tiles, and nothing has a size in tests.
jest.mock('react-native-sortables', () => {
  const { createElement } = require('react');
  const { View } = require('react-native');
  const Grid = ({ data, renderItem }: { data: string[]; renderItem: (row: { item: string }) => unknown }) =>
    createElement(View, { testID: 'own' }, ...data.map(item => renderItem({ item })));
  return { __esModule: true, default: { Grid } };
});

const everything = ModuleList.flatMap(({ permission }) => permission ?? []);

/** The keys of the modules that the usage records heard of. */
let hinted: string[];

async function open(Screen: () => React.ReactNode, permissions = everything) {
  hinted = [];
  const hintTargetModule: Stat['hintTargetModule'] = ({ key }) => void hinted.push(key);
  const Layout = () => (
    <StatContext value={{ hintTargetModule } as Stat}>
      <Text testID="path">{usePathname()}</Text>
      <Stack />
    </StatContext>
  );
  const Opened = () => {
    const params = useUnnormalizeParams();
    return <Text testID="opened">{JSON.stringify(params, (_, value) => (value instanceof Function ? 'function' : value))}</Text>;
  };
  const Home = () => (useAppSelector(AuthSelector.isHasPermissionCreator('/held')) ? null : <Screen />);
  const screens = { AlarmHistory: Opened, DeviceElecReport: Opened, CommonScan: Opened, AllService: Opened };
  const store = await draw({ _layout: Layout, index: Home, ...screens }, { modules: [servicesModule, patrolModule, repairModule] });
  const user = AuthSelector.user(store.getState())!;
  const appInfo = permissions.map(AppCode => ({ AppCode, AppName: '', Remark: '' }));
  await settle(() => store.dispatch(AuthActions.loggedIn({ loginToken: '', user, appInfo })));
  return store;
}

const press = (name: string) => settle(() => fireEvent.press(screen.getAllByRole('button', { name })[0]!), 1000);

describe('all services', () => {
  const begin = async () => {
    const store = await open(AllService);
    const layout = { x: 0, y: 0, width: 360, height: 76 };
    await settle(() => fireEvent(screen.getByTestId('own-services'), 'layout', { nativeEvent: { layout } }));
    return store;
  };
  const own = () =>
    within(screen.getByTestId('own'))
      .getAllByText(/./)
      .map(({ props }) => props.children);

  it('lets the user choose as many as fit, and keeps them when done', async () => {
    const info = jest.spyOn(Messager, 'info');
    const store = await begin();
    const before = own();
    await press('编辑');
    for (let more = 0; more < 5; more += 1) await press('添加');
    expect(own()).toHaveLength(11);
    expect(info).toHaveBeenCalledWith('已达到最大自选数量');
    await press('移除');
    await press('取消');
    expect(own()).toEqual(before);
    expect(selectOwnKeys(store.getState())).toBeUndefined();

    await settle(() => fireEvent(screen.getByTestId('own'), 'dragEnd', { data: ['Monitor', 'Flaw'] }));
    await press('编辑');
    await press('完成');
    expect(selectOwnKeys(store.getState())).toEqual(['Monitor', 'Flaw']);
  });
});

it('shows a tile for every service that somebody may open', async () => {
  const store = await open(AllService);
  const missing: string[] = [];
  for (const { key, module, sections } of ServicesSelector.filteredModuleTree(store.getState())) {
    await settle(() => fireEvent.press(screen.getByRole('tab', { name: module.name })), 500);
    const tiles = within(screen.getByTestId(key));
    const services = sections.flatMap(section => section.services.map(service => service.module));
    missing.push(...services.flatMap(({ name, displayName = name }) => (tiles.queryAllByText(displayName).length ? [] : [displayName])));
  }
  expect(missing).toEqual([]);
});

describe('a module opens', () => {
  const opened = async (module: AnyModule, permissions?: string[]) => {
    const Home = () => {
      const callModule = useCallModule();
      return <Text onPress={() => callModule(module)}>open</Text>;
    };
    await open(Home, permissions);
    await settle(() => fireEvent.press(screen.getByText('open')), 500);
    const { __unnormalize, ...params } = JSON.parse(screen.queryByTestId('opened')?.props.children ?? '{}');
    return [screen.getByTestId('path').props.children, params];
  };
  const more: AnyModule = { key: 'more', name: '更多', displayIconSource: 0, href: '/AllService', route: ['AlarmHistory'] };

  it.each<[string, AnyModule, string, object]>([
    ['its screen under its name', getServiceModule('AlarmHistory'), '/AlarmHistory', { title: '报警历史' }],
    ['its link before its routes', more, '/AllService', { title: '更多' }],
    [
      'a link with values of its own',
      getServiceModule('MonthlyDeviceElecReport'),
      '/DeviceElecReport',
      { title: '设备月电量', mode: 'monthly' },
    ],
    ['all services on a group without a screen', getGroupModule('Iot'), '/AllService', { defaultGroupKey: 'Iot' }],
    ['the scanner with its handler', getServiceModule('MeterScan'), '/CommonScan', { title: '扫码读表', handler: 'function' }],
  ])('%s', async (_, module, path, params) => {
    expect(await opened(module)).toEqual([path, params]);
    expect(hinted).toEqual(module === more ? [] : [module.key]);
  });

  it('nothing for a group in which the user may open nothing', async () => {
    expect(await opened(getGroupModule('Iot'), [getGroupModule('Iot').permission!])).toEqual(['/', {}]);
  });
});

test('the tiles of patrols and repairs count current jobs, anew for whoever signs in', async () => {
  const store = await open(() => <ServiceBar services={['Patrol', 'Repair']} />);
  const unfinished = String(repairs.list(findUser('demo')!).filter(({ record }) => record.status !== 'end').length);
  const current = String(patrols.distribution.list(findUser('demo')!).filter(({ record }) => record.status === WALKING).length);
  const badges = () => screen.getAllByText(/^\d+$/).map(({ children }) => children.join(''));
  await settle(undefined, 500);
  expect(badges()).toEqual([current, unfinished]);
  expect(calls.sent.filter(line => /statTourTaskCurNum|QueryRepairTotal/.test(line))).toHaveLength(2);

  calls.lost = ['statTourTaskCurNum'];
  await settle(() => store.dispatch(AuthActions.loggedOut()), 500);
  expect(badges()).toEqual([unfinished]);
});

test('a screen is closed to whoever may not open its service', async () => {
  const [Open, Closed] = ['AlarmHistory', 'Flaw'].map(key => withAuthCheck(() => <Text>{key}</Text>, key)) as [
    ComponentType,
    ComponentType,
  ];
  await open(
    () => (
      <>
        <Open />
        <Closed />
      </>
    ),
    [getServiceModule('AlarmHistory').permission!],
  );
  expect(screen.getByText('AlarmHistory')).toBeTruthy();
  expect(screen.getByText('暂无权限')).toBeTruthy();
  expect(screen.queryByText('Flaw')).toBeNull();
});
