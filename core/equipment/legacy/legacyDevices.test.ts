import { AuthActions, type AuthUser } from '~/core/login/auth';
import type { AppStore } from '~/core/store/AppStore';
import { calls, draw, settle } from '~/core/testing/draw';
import { fail } from '~/core/testing/recordScreens';

import { DeviceActions, getDeviceTreeNodePath, getRootBay } from './DeviceActions';
import { deviceModule } from './deviceModule';
import { createDeviceTreeDataSourceSelector, findNodePath, findRootBay, selectTreeRootKeys, selectTreeTable } from './selectors';
import { addSearchHistory, baysLoaded, nodesLoaded, removeSearchHistory, requestDeviceSearch } from './slice';

const treeViewName = 'DeviceManageTree';
const INCOMING_BAY = 11000104;

let store: AppStore;
beforeEach(async () => {
  store = await draw({ index: () => null }, { modules: [deviceModule] });
});

const sent = (part: string) => calls.sent.filter(line => line.includes(part));
const namesOf = (nodes?: { name?: string }[]) => nodes?.map(({ name }) => name);

/** Lets the time pass that the calls need. */
async function done<Result>(work: Promise<Result>) {
  await settle(() => work.catch(() => {}));
  return work;
}

describe('the tree', () => {
  it('loads its top level once for all who ask meanwhile, and then the level below a node', async () => {
    await done(Promise.all([1, 2].map(() => store.dispatch(DeviceActions.loadTree({ treeViewName })))));
    expect(sent('getDevTreeNodes')).toHaveLength(1);

    const [parentId = ''] = selectTreeRootKeys(store.getState(), treeViewName)!;
    await done(Promise.resolve(store.dispatch(DeviceActions.loadTree({ treeViewName, parentId }))));
    const table = selectTreeTable(store.getState(), treeViewName)!;
    expect(table[parentId]!.children!.map(key => table[key])).toContainEqual(expect.objectContaining({ name: '高压室', parentId }));

    const found = createDeviceTreeDataSourceSelector()(store.getState(), { treeViewName, matchText: 'gys' })!;
    expect(found.nextIdentifies(parentId)?.map(key => found.get(key)?.name)).toEqual(['高压室']);
  });

  it('finds the way to a device, asking only for one that it lacks', async () => {
    const pathTo = (id: number, options = {}) => done(store.dispatch(getDeviceTreeNodePath(id, options)));
    expect(await pathTo(INCOMING_BAY, { lazy: true })).toBeUndefined();
    expect(namesOf(await pathTo(INCOMING_BAY))).toEqual(['恒润食品配电房', '高压室', '10kV进线柜']);
    await pathTo(INCOMING_BAY);
    expect(sent('getDevTreeNodes')).toHaveLength(1);
    // Such a load tells nothing of the organisation's top level.
    expect(await pathTo(INCOMING_BAY, { strict: true })).toBeUndefined();
    await expect(pathTo(7)).rejects.toThrow('cant forward target device (7)');
  });

  it('tells the places of a device apart, keeps known children, and ends at a node that is its own parent', () => {
    const node = (viewId: number, deviceId: number, name: string) => ({ viewId, deviceId, name });
    store.dispatch(nodesLoaded({ treeViewName }, [{ ...node(1, 1, '别处'), children: [node(4, 112, '别的'), node(5, 12, '先')] }]));
    store.dispatch(nodesLoaded({ treeViewName, orgNo: '1000' }, [{ ...node(1, 2, '本单位'), children: [node(6, 12, '后')] }]));
    store.dispatch(nodesLoaded({ treeViewName }, [node(1, 2, '本单位'), { ...node(9, 9, '环'), children: [node(9, 9, '环')] }]));

    const pathTo = (id: number, strict?: boolean) => namesOf(findNodePath(store.getState(), treeViewName, id, strict));
    expect([pathTo(12), pathTo(12, true), pathTo(9), pathTo(9, true)]).toEqual([['别处', '先'], ['本单位', '后'], ['环'], undefined]);
    expect(selectTreeTable(store.getState(), treeViewName)?.['1_2']?.children).toEqual(['6_12']);
  });
});

it('gives a root bay from the store, else from the server, and without an owner only where asked outright', async () => {
  expect(await store.dispatch(DeviceActions.getRootBay({}))).toBeNull();
  for (const _ of [1, 2])
    expect(await done(store.dispatch(DeviceActions.getRootBay({ orgNo: '110001' })))).toMatchObject({ id: INCOMING_BAY });
  expect(await done(store.dispatch(getRootBay()))).toMatchObject({ root: true });
  expect(sent(' bay ').map(line => line.split(' bay ')[1])).toEqual([
    'id=&from=&orgNo=110001&bayType=&root=true',
    'id=&from=&orgNo=&bayType=&root=true',
  ]);

  store.dispatch(baysLoaded(['\\3\\17', '\\3\\7'].map((pathId, at) => ({ id: at + 1, root: true, subburo: '9', pathId }))));
  expect(findRootBay(store.getState(), { from: 7 })?.id).toBe(2);
});

it('loads a factory station once, and keeps it from the next user', async () => {
  const get = (filter: { id?: string | number; orgNo?: string }) => store.dispatch(DeviceActions.getFactoryStation(filter));
  const [station, same] = await done(Promise.all([get({ orgNo: '110001' }), get({ orgNo: '110001' })]));
  expect(station).toMatchObject({ name: '恒润食品配电房', subburo: '110001', telephone: expect.any(String) });
  expect([same, await get({ id: station!.id }), await get({})]).toEqual([station, station, undefined]);
  expect(sent('getFactoryInfo')).toHaveLength(1);
  expect(await done(get({ id: 7 }))).toBeUndefined();

  store.dispatch(AuthActions.loggedIn({ loginToken: 'other', user: { userId: 'other' } as AuthUser, appInfo: [] }));
  expect(store.getState().device.factory).toEqual({});
});

it('searches the last text of a burst, and goes on page by page until the hits end', async () => {
  const type = (text: string, time: number) => settle(() => store.dispatch(requestDeviceSearch({ text, limit: 2 })), time);
  const asked = () => sent('queryDev').map(line => /param=(.*)/.exec(line)?.[1]);
  await type('恒', 400);
  await type('恒润食品', 400);
  await type('恒润食品', 200);
  expect(asked()).toEqual(['{"q":"恒润食品","start":0,"limit":2}']);

  calls.lost = ['queryDev'];
  await type('恒润食品', 50);
  expect(store.getState().device.search).toMatchObject({ list: { length: 2 }, pending: false, completed: false });

  calls.lost = [];
  for (let page = 0; page < 10; page++) await type('恒润食品', 50);
  const { list, completed } = store.getState().device.search;
  expect(completed).toBe(true);
  expect(new Set(list.map(hit => hit?.id)).size).toBe(list.length);
  expect(asked()).toHaveLength(Math.floor(list.length / 2) + 1);
});

it('searches on below a hit that can not be used', async () => {
  const headers = { ReplyCode: '0000' };
  for (const reply of [[{ id: 1 }, null], [{ id: 2 }]]) await fail({ match: 'queryDev', reply, headers, times: 1 });
  for (const time of [600, 50, 50]) await settle(() => store.dispatch(requestDeviceSearch({ text: '柜', limit: 2 })), time);
  expect(sent('"q":"柜"').map(line => /"start":(\d+)/.exec(line)?.[1])).toEqual(['0', '2']);
  expect(store.getState().device.search).toMatchObject({ list: [{ id: 1 }, null, { id: 2 }], completed: true });
});

it('remembers each searched text once', () => {
  for (const text of ['甲', '乙', '甲', '丙']) store.dispatch(addSearchHistory(text));
  store.dispatch(removeSearchHistory('乙'));
  expect(store.getState().device.history.search).toEqual(['甲', '丙']);
  store.dispatch(removeSearchHistory(undefined));
  expect(store.getState().device.history.search).toEqual([]);
});
