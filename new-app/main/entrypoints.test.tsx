/*
 * Takes the application centre through one long run: failed permissions, retry, editing up to the
 * limit, saving and searching. Each step starts from what the one before has left, so their order
 * matters. Names are counted because a favourite appears twice, once at the top and once in its
 * group.
 */
import { fireEvent, screen } from 'expo-router/testing-library';

import { calls, draw, settle } from '~/core/testing/draw';
import { selectOwnKeys, ServicesActions, servicesModule } from '~/services/registry/slice';

import { EntrypointPage } from './EntrypointPage';
import { Entrypoints } from './entrypoints';

const press = (name: string) => settle(() => fireEvent.press(screen.getAllByRole('button', { name })[0]!));
const count = (name: string) => screen.queryAllByRole('button', { name }).length;
const times = (name: string) => screen.queryAllByText(name).length;
const filter = (text: string) => settle(() => fireEvent.changeText(screen.getByPlaceholderText('输入名称过滤'), text));

test('the application centre', async () => {
  const store = await draw({ index: EntrypointPage }, { lost: ['authority/page'], modules: [servicesModule] });
  // Of these keys only `AlarmHistory` belongs to an entrypoint in the groups, hence the 1 of 8
  // further down.
  await settle(() => store.dispatch(ServicesActions.setMineServices(['Flaw', 'AlarmHistory', 'Wiring'])), 500);

  // Permissions that fail to load are no reason to drop what the user chose before.
  expect(count('编辑')).toBe(0);
  expect(times('还没有设置常用功能，请编辑后添加')).toBe(0);
  calls.lost = [];
  await press('重试');
  await settle(undefined, 500);
  expect(times('历史告警')).toBe(2);

  await press('编辑');
  expect(screen.getByText(/1\/8/)).toBeTruthy();
  for (let more = 0; more < 7; more += 1) await press('添加');
  expect([count('添加'), count('移除')]).toEqual([0, 8]);
  await press('移除');
  // Seven favourites are left, so the other four of the eleven entrypoints can be added.
  expect(count('添加')).toBe(Entrypoints.length - 7);

  await press('确认');
  const added = Entrypoints.map(({ key }) => key).filter(key => key !== 'AlarmHistory');
  // The seven additions went in catalogue order, and the removal then took the first of them,
  // which leaves positions 1 to 6 after `AlarmHistory`.
  expect(selectOwnKeys(store.getState())).toEqual(['AlarmHistory', ...added.slice(1, 7)]);

  await filter('lyxs');
  expect([times('利用小时'), times('系统效率'), times('告警中心')]).toEqual([2, 0, 0]);
  await filter('收益 工况');
  // Either word is enough for a match. `物联工况` counts twice because it is also a favourite.
  expect(['收益统计', '收益还原', '物联工况', '结算单'].map(times)).toEqual([1, 1, 2, 0]);
  await filter('  ');
  expect(times('告警中心')).toBe(1);
  expect(Entrypoints.filter(({ name }) => !times(name))).toEqual([]);
});
