import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { usersOfDept } from '~/backend/world/organisations';
import { goBack } from '~/core/navigation/navigation';
import type { AppStore } from '~/core/store/AppStore';
import { calls, draw, settle } from '~/core/testing/draw';

import { OrganizationActions, putOrganization } from './organizationSlice';
import { PickOrganization } from './PickOrganization';
import { usePickOrganization, type PickOrganizationOptions } from './usePickOrganization';

const form = {} as { pick: ReturnType<typeof usePickOrganization> };
function Form() {
  Object.assign(form, { pick: usePickOrganization() });
  return null;
}

let store: AppStore;
const answered = jest.fn();
const open = (options: PickOrganizationOptions) =>
  settle(async () => {
    const result = await form.pick(options);
    answered(result.type, 'nodes' in result ? result.nodes.map(({ key }) => key) : []);
  }, 500);
const press = (text: string) => settle(() => fireEvent.press(screen.getByText(text)), 300);
const search = (text: string) => settle(() => fireEvent.changeText(screen.getByPlaceholderText('搜索'), text));

beforeEach(async () => {
  answered.mockReset();
  store = await draw({ index: Form, PickOrganization });
});

test('one tap picks one, and back cancels', async () => {
  await open({ pickable: 'O' });
  await press('安全监察部');
  expect(answered).not.toHaveBeenCalled();
  await press('Korvane电力苏州分公司');
  expect(answered.mock.calls).toEqual([['Picked', ['O_1100']]]);
  await open({});
  await settle(goBack);
  expect(answered).toHaveBeenLastCalledWith('Cancelled', []);
});

test('earlier picks that the tree has not reached are handed over with the new one, known or not', async () => {
  const gone = { type: 'U' as const, userNo: 'KV9999', userName: '已离职' };
  await open({ multiple: true, pickable: 'U', defaultPickedKeys: ['U_demonew', gone, { type: 'U', userNo: '' }, 'U_KV8888'] });
  await press('安全监察部');
  await press(usersOfDept('10000004')[0]!.userName);
  await press('完成');
  expect(answered.mock.calls).toEqual([['Picked', ['U_demonew', 'U_KV9999', `U_${usersOfDept('10000004')[0]!.userNo}`]]]);
});

test('a search opens the way to somebody three levels down, and asks for nothing twice', async () => {
  await open({});
  await search('陈志');
  await search('陈志远');
  expect(screen.queryByText('运维一班')).toBeNull();
  await settle(undefined, 1500);
  await settle(() => fireEvent(screen.getByPlaceholderText('搜索'), 'submitEditing', { nativeEvent: { text: '陈志远' } }), 1000);
  expect(screen.getByText('运维一班')).toBeTruthy();
  expect(calls.sent.filter((line, at) => calls.sent.indexOf(line) !== at)).toEqual([]);
  await settle(() => fireEvent.press(screen.getAllByText('陈志远').at(-1)!));
  expect(answered).toHaveBeenCalledWith('Picked', ['U_demo']);
});

test('a search that is cleared while it runs leaves no hits', async () => {
  await open({});
  calls.slow = ['keyword='];
  await search('陈');
  await settle(undefined, 800);
  await search('');
  calls.sent = [];
  await settle(undefined, 3000);
  expect(calls.sent).toEqual([]);
  expect(screen.queryByText(/^陈/)).toBeNull();
});

test('a search that failed says so, and finds somebody when it is tried again', async () => {
  await open({});
  calls.lost = ['user/simple/list/keyword'];
  await search('陈志远');
  await settle(undefined, 1000);
  expect(screen.getByText('搜索失败')).toBeTruthy();
  expect(screen.queryByText('没有数据')).toBeNull();
  calls.lost = [];
  await press('重试');
  await settle(undefined, 1000);
  expect(screen.queryByText('搜索失败')).toBeNull();
  expect(screen.getByText('运维一班')).toBeTruthy();
});

test('a tree that fails to load says so and can be loaded again', async () => {
  calls.lost = ['GetOrg '];
  await open({});
  expect(screen.getByText('网络异常')).toBeTruthy();
  expect(screen.queryByText('没有数据')).toBeNull();
  calls.lost = [];
  await press('重试');
  expect(screen.getByText('Korvane电力服务有限公司')).toBeTruthy();
});

test('parents that go round in a circle end where they began', async () => {
  const dept = (deptNo: string) => ({ deptNo, deptName: `部门${deptNo}`, deptType: '01' });
  calls.lost = ['Get'];
  store.dispatch(putOrganization([dept('a')]));
  store.dispatch(OrganizationActions.nodes([dept('b')], 'D_a'));
  store.dispatch(OrganizationActions.nodes([dept('a')], 'D_b'));
  await open({ root: { type: 'D', deptNo: 'a' } });
  await search('部门');
  expect(screen.getAllByText(/^部门/)).toHaveLength(2);
});
