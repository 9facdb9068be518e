/** @jest-environment node */
import { equipmentOf } from '~/backend/world/equipment';
import { MeasureRequest } from '~/core/api/legacy/MeasureRequest';
import { AuthActions, authReducer, type AuthUser } from '~/core/login/auth';
import { mountCentre, type Notices } from '~/core/notice/notices';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import type { AppStore } from './AppStore';
import { configStore } from './configStore';
import locationReducer, { reportCurrentLocation } from './locationMiddleware';
import { measure } from './measure';
import { DcuActions, FireRelevantActions, resReducer, resSaga } from './res';
import { codeInvalid, loadCode, loadEventTypeList } from './resource/codeTypes';
import { loadDevTreeNodesByDev, loadDevTreeNodesByParent, loadRootDevTreeNodes } from './resource/deviceTree';
import { loadOrgDcu, queryMeterByIdentifier } from './resource/meters';
import { loadOrganizationLayer, loadOrganizationPath } from './resource/organizations';
import { resource } from './resource/resource';
import { loadFactoryInfo, loadFactoryList } from './resource/stations';

const backEnd = startLocalBackEnd();

const userOf = (userNo: string, subBuroNo: string) => ({ userId: `u-${userNo}`, userNo, subBuroNo }) as AuthUser;

let store: AppStore;
const slice = () => store.getState().resource;

function signIn(userNo: string, orgNo = '110001') {
  backEnd.signIn(userNo);
  store.dispatch(AuthActions.loggedIn({ loginToken: 'any', user: userOf(userNo, orgNo), appInfo: [] }));
}

beforeEach(async () => {
  store = configStore([
    { namespace: 'auth', reducer: authReducer, ofUser: false },
    { namespace: 'resource', reducer: resource, ofUser: true },
    { namespace: 'measure', reducer: measure, ofUser: true },
    { namespace: 'res', reducer: resReducer, saga: resSaga, ofUser: true },
    { namespace: 'locaton', reducer: locationReducer, ofUser: false },
  ]);
  await new Promise<void>(resolve => store.persistor.subscribe(resolve));
  signIn('demo');
});

describe('a dispatched request', () => {
  test('resolves to its outcome, and is skipped while the same load runs', async () => {
    const [first, second] = await Promise.all([store.dispatch(loadOrgDcu('110001')), store.dispatch(loadOrgDcu('110001'))]);
    expect(first).toMatchObject({ success: true, result: { type: 'ORG_DCU' } });
    expect(second).toEqual({ success: true, result: 'ignored' });
    expect(slice().orgDcuLoad['110001']).toMatchObject({ isRequesting: false, lastRequestFail: false });
  });

  test('shows the note of its failure, unless told not to, and never rejects', async () => {
    let notices: Notices = {};
    const unmount = mountCentre(drawn => {
      notices = drawn;
    });
    await backEnd.fail({ match: 'getMeasureSource', headers: { ReplyCode: '8000' }, reply: '维护中' });
    expect(await store.dispatch(loadOrgDcu('1').dontNote())).toMatchObject({ success: false, error: { replyCode: '8000' } });
    expect(notices).toEqual({});
    await store.dispatch(loadOrgDcu('1'));
    expect(notices['-7']).toMatchObject({ title: '请求异常', text: '维护中', type: 'warn' });
    expect(slice().orgDcuLoad['1']).toMatchObject({ isRequesting: false, lastRequestFail: { replyCode: '8000' } });
    unmount();
  });
});

describe('the archive', () => {
  test('keeps stations, the device tree and meters under their keys', async () => {
    await store.dispatch(loadFactoryList());
    await store.dispatch(loadFactoryInfo('110001', 5));
    const [station] = Object.values(slice().factoryStation);
    expect(slice().dev[station!.id]).toMatchObject({ id: station!.id, className: 'FactoryStation' });

    await store.dispatch(loadRootDevTreeNodes('DeviceManageTree'));
    const { devTree } = slice();
    const root = devTree.node[devTree.root.DeviceManageTree![0]!]!;
    await store.dispatch(loadDevTreeNodesByParent(root, 'DeviceManageTree'));
    const key = `${root.viewId}_${root.devId}`;
    const [child] = slice().devTree.node[key]!.children!;
    expect(slice().devTree.node[child!]).toMatchObject({ parentId: key, treeName: 'DeviceManageTree' });
    expect(slice().devTree.load[key]).toMatchObject({ isRequesting: false });
    await store.dispatch(loadDevTreeNodesByDev(root.devId, 'FactoryStation'));
    expect(slice().devTree.root).toEqual({ DeviceManageTree: devTree.root.DeviceManageTree });

    await store.dispatch(loadOrgDcu('110001'));
    const [dcu] = slice().orgDcu['110001']!;
    const { meters } = slice().dcu[dcu!]!;
    expect(slice().meter[meters[0]!]).toMatchObject({ dcu });

    store.dispatch(AuthActions.loggedOut());
    expect(slice().devTree).toEqual({ node: {}, load: {}, root: {} });
    expect(slice().factoryStation).not.toEqual({});
  });

  test('shows organisations by level and by the way to one', async () => {
    await store.dispatch(loadOrganizationLayer('1000', 'O', '总部'));
    expect(slice().organization.node.O_1000).toMatchObject({ name: '总部', children: expect.arrayContaining(['O_1100', 'D_10000001']) });
    await store.dispatch(loadOrganizationPath('110001', 'O', '1000'));
    expect(slice().organization.node.O_110001).toMatchObject({ parentId: 'O_1100' });
    expect(slice().organization.node.O_1100!.children).toContain('O_110001');
  });

  test('keeps a record of a path unattached when its parent is missing', () => {
    const node = (nodeId: string, lvl: number, trunk: boolean) => ({ nodeId, nodeType: 'O', nodeName: nodeId, lvl, trunk });
    const records = [node('root', 0, true), node('lost', 3, false), node('child', 1, false), null];
    store.dispatch({ type: 'LOAD_ORGANIZATION_PATH', targetId: 'x', targetType: 'O', rootId: 'root', records });
    expect(slice().organization.node).toEqual({
      O_root: { id: 'root', type: 'O', name: 'root', children: ['O_child'] },
      O_lost: { id: 'lost', type: 'O', name: 'lost' },
      O_child: { id: 'child', type: 'O', name: 'child', parentId: 'O_root' },
    });
  });

  test('loads the codes that became invalid, and the event types of the user', async () => {
    store.dispatch(codeInvalid('Unknown', 'EventLevel'));
    expect(slice().codeInvalid).toEqual(['EventLevel', 'Unknown']);
    await store.dispatch(loadCode());
    expect(slice().code.EventLevel!.map(({ name }) => name)).toEqual(['轻微', '普通', '严重']);
    expect(slice().codeInvalid).toEqual([]);
    expect(store.dispatch(loadCode())).toBeUndefined();
    await store.dispatch(loadEventTypeList());
    expect(slice().eventType['110001']).toContain('遥测越限');
  });

  test('drops the late answer for an earlier meter', async () => {
    await backEnd.fail({ match: '4111', delay: 50 });
    await Promise.all([store.dispatch(queryMeterByIdentifier('4111')), store.dispatch(queryMeterByIdentifier('4222'))]);
    expect(slice().queryMeterIdentifier).toMatchObject({ identifier: '4222', dev: [], isRequesting: false });
  });

  test('lists a device by the view that showed it last', () => {
    const see = (treeviewNodeId: number) =>
      store.dispatch({ type: 'DEV_TREE', devId: 9, records: [{ name: 'a', entityId: 9, treeviewNodeId, leaf: true }] });
    [1, 2, 1].forEach(see);
    expect(slice().dev[9]!.views).toEqual([2, 1]);
  });
});

describe('measurements', () => {
  test('are laid over the older ones, tag by tag', async () => {
    const read = () => store.getState().measure;
    const reading = (value: number) => ({ value, t: 1 });
    store.dispatch({ type: 'DEV_MEASURE', record: { 5: { A: reading(1), B: reading(2) } } });
    store.dispatch({ type: 'DEV_MEASURE', record: { 5: { B: undefined, C: reading(3) } } });
    expect(read().dev[5]).toEqual({ A: reading(1), C: reading(3) });

    await store.dispatch(MeasureRequest.setup(11000107, 'GEN_Ua').result(record => ({ type: 'DEV_MEASURE', record })));
    expect(read().dev[11000107]!.GEN_Ua!.value).toBeGreaterThan(200);

    const records = [{ time: '08:30', value: 7 }, { value: 1 }, { time: '09:00' }, { time: 'noon', value: 1 }];
    store.dispatch({ type: 'MEASURE_HISTORY', devId: 5, measureTag: 'A', records });
    expect(read().history).toEqual({ '5_A': [[510, 7]] });
    store.dispatch({ type: 'PV_MEASURE', epowerid: 8, isRequesting: true });
    expect(read().orgMeasureLoad[8]).toEqual({ isRequesting: true });
  });
});

describe('counts', () => {
  const until = (done: () => boolean) =>
    new Promise<void>(resolve => {
      const stop = store.subscribe(() => done() && (stop(), resolve()));
    });

  test('of two organisations load at once, and a failed one leaves nothing behind', async () => {
    const res = () => store.getState().res;
    await backEnd.fail({ match: '"rootOrgNo":"9"', headers: { ReplyCode: '8000' }, reply: '' });
    for (const orgNo of ['110001', '9', undefined]) store.dispatch(DcuActions.loadCount(orgNo));
    expect(res().dcu.countPending).toEqual({ 110001: true, 9: true });
    await until(() => !Object.values(res().dcu.countPending).includes(true));
    expect(res().dcu.count).toEqual({ 110001: equipmentOf('110001', 'COMMTERM').length });
    await store.dispatch(FireRelevantActions.loadRelevant());
    expect(res().fireRelevant).toMatchObject({ 110001: true });

    store.dispatch(AuthActions.loggedOut());
    store.dispatch(DcuActions.loadCount());
    expect(Object.values(res().dcu.countPending)).toEqual([false, false]);
  });
});

test('what one user saw is gone when another signs in, not when the same one comes back', async () => {
  await store.dispatch(loadFactoryList());
  store.dispatch({ type: 'DEV_MEASURE', record: { 5: { A: { value: 1, t: 1 } } } });
  const { resource: archive, measure: measured } = store.getState();
  store.dispatch(AuthActions.loggedOut());
  signIn('demo');
  expect(slice().factoryStation).toBe(archive.factoryStation);
  expect(store.getState().measure).toBe(measured);
  store.dispatch(AuthActions.loggedOut());
  signIn('demofew');
  expect(slice()).toEqual(resource(undefined, { type: '' }));
  expect(store.getState().measure.dev).toEqual({});
});

test('positions pass once in three seconds, or at once from afar', () => {
  jest.useFakeTimers();
  const at = (metres: number) => ({ latitude: 0, longitude: metres / 111_194.9 });
  const current = () => Math.round((store.getState().locaton.current?.longitude ?? -1) * 111_194.9);
  const report = (metres: number) => {
    store.dispatch(reportCurrentLocation(at(metres)));
    return current();
  };
  expect([report(0), report(1), report(2)]).toEqual([0, 0, 0]);
  jest.advanceTimersByTime(3000);
  expect(current()).toBe(2);
  expect([report(9), report(13), report(14), report(15)]).toEqual([2, 13, 14, 14]);
  jest.advanceTimersByTime(3000);
  expect(current()).toBe(15);
  jest.useRealTimers();
});
