/** @jest-environment node */
import { call } from '~/core/api/call';
import { getPrettyErrorMessage } from '~/core/errors/errorWording';
import { AuthActions, authReducer, type AuthUser } from '~/core/login/auth';
import { clearLoginToken } from '~/core/login/loginToken';
import type { AppStore } from '~/core/store/AppStore';
import { async2 } from '~/core/store/asyncThunk';
import { configStore } from '~/core/store/configStore';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { deviceHierarchyModule, DeviceSelector, loadDeviceHierarchy } from './deviceHierarchy';
import {
  DefaultTreeviewName,
  describeDeviceNode,
  deviceInfo2Node,
  getDeviceNodeKey,
  type DeviceNodes,
  type DeviceRecord,
} from './deviceNode';
import { deviceNodeIter, findDeviceNode } from './deviceNodeIter';
import { searchDevice } from './endpoints';
import { loadDevicePath } from './loadDevicePath';
import { MonitorDeviceSelectors, monitorDeviceModule, setMonitorDevice } from './monitorDevice';

/**
 * Shared by the tests of this file; its `sent` log goes on growing until `asked` empties it.
 */
const backEnd = startLocalBackEnd();
const treeviewName = DefaultTreeviewName;

/**
 * Made anew for each test. The helpers below read the variable when called, so they work on the
 * current store.
 */
let store: AppStore;
/**
 * The `!` is for the types only: the result is undefined as long as nothing has been loaded, and
 * some tests check just that.
 */
const treeview = () => DeviceSelector.treeview(store.getState())!;
/**
 * Without a target this loads the top level. `unwrap` turns a rejected thunk into a rejected
 * promise, which the failure tests rely on.
 */
const load = (target: object = {}) => store.dispatch(loadDeviceHierarchy({ treeviewName, ...target })).unwrap();
/** The calls of the tree since the last time. */
const asked = () => backEnd.sent.splice(0).flatMap(({ line }) => /devtree\/GetDev(\w+)/.exec(line)?.[1] ?? []);

beforeEach(async () => {
  store = configStore([
    { namespace: 'auth', reducer: authReducer, ofUser: false },
    { namespace: 'async2', reducer: async2, ofUser: false },
    deviceHierarchyModule,
    monitorDeviceModule,
  ]);
  // Signs in only after the persistor has given its first notice.
  await new Promise<void>(resolve => store.persistor.subscribe(resolve));
  backEnd.signIn();
  // The load takes the user number from this state and refuses to run without a signed-in user.
  store.dispatch(AuthActions.loggedIn({ loginToken: 'any', user: { userId: 'u-demo', userNo: 'demo' } as AuthUser, appInfo: [] }));
});

/**
 * Record id and entity id differ on purpose: `entity(1)` has entity id 1 but the key `0_n1`, so
 * mixing the two up shows.
 */
const entity = (id: string | number, more: Partial<DeviceRecord> = {}): DeviceRecord => ({
  type: '0',
  id: `n${id}`,
  entityId: id,
  className: 'Bay',
  name: `${id}号`,
  ...more,
});
/**
 * The first number is the group's own id, the second the entity it belongs to: `group(7, 1)` has
 * the key `1_7_1`.
 */
const group = (id: number, entityId: number, more: Partial<DeviceRecord> = {}): DeviceRecord => ({
  ...entity(entityId),
  type: '1',
  id,
  ...more,
});

/**
 * Despite the name `fail`, this gives a regular reply, with these records as the roots.
 */
const answerRoots = (...treeNodes: DeviceRecord[]) => backEnd.fail({ match: 'GetDevTreeRootNodes', reply: { treeNodes } });

// Types 0 and 9 are told apart by their own id alone, groups also by their entity, whether its id
// is a number or a text.
test.each([
  [{ type: '0', id: 1024, entityId: 5 }, '0_1024'],
  [{ type: '9', id: 1, entityId: 5 }, '9_1'],
  [{ type: '1', id: 7, entityId: 1024 }, '1_7_1024'],
  [{ type: '2', id: 7, entityId: '1024' }, '2_7_1024'],
])('%j has the key %s', (record, key) => expect(getDeviceNodeKey(record as DeviceRecord)).toBe(key));

test('a group is told with its surroundings, and never inside itself', () => {
  // The child `1_2_5` is the group made in the next line; `gone` has no node and must drop out of
  // the description.
  const property = { ...deviceInfo2Node(group(1, 5, { type: '2' })), children: ['1_2_5', 'gone'] };
  const byClass = { ...deviceInfo2Node(group(2, 5)), parent: property.key };
  const nodes: DeviceNodes = { [property.key]: property, [byClass.key]: byClass };
  // Neither direction leads back: a child is described without its parent, and a parent without
  // its children. Otherwise the description would contain itself without end.
  expect(describeDeviceNode(nodes, property)).toMatchObject({ expended: false, children: [{ id: 2, parent: undefined }] });
  expect(describeDeviceNode(nodes, byClass)).toMatchObject({ parent: { id: 1, children: [] } });
});

describe('the top level', () => {
  it('is what stands below a single root', async () => {
    await load();
    // The root came without children, so a second call fetches them.
    expect(asked()).toEqual(['TreeRootNodes', 'TreeChildNodes']);
    const [first] = treeview().nodeIndexs!;
    // The root is missing from the top level but still begins the path of each node below it.
    expect(DeviceSelector.nodePath(store.getState(), treeviewName, first!).map(({ type }) => type)).toEqual(['9', '0']);
  });

  // A single root that brings its children along needs no second call, and several roots are the
  // top level themselves. No roots give an empty list, which differs from the undefined of a tree
  // not loaded yet.
  it.each<[string, DeviceRecord[], string[]]>([
    ['none', [], []],
    ['a root with its children', [entity(1, { children: [entity(2), entity(3)] })], ['0_n2', '0_n3']],
    ['several roots', [entity(1), entity(2)], ['0_n1', '0_n2']],
  ])('%s', async (_, roots, indexes) => {
    await answerRoots(...roots);
    await load();
    expect(asked()).toEqual(['TreeRootNodes']);
    expect(treeview().nodeIndexs).toEqual(indexes);
  });

  it('comes again without closing what is open below', async () => {
    await load();
    const [first] = treeview().nodeIndexs!;
    await load({ key: first });
    const { children } = treeview().nodes[first!]!;
    expect(children!.length).toBeGreaterThan(1);
    // The new records of the top level say nothing about children, so the ones known before must
    // be kept.
    await load();
    expect(treeview().nodes[first!]!.children).toEqual(children);
  });

  it('copes with a node that names itself as its parent', async () => {
    // The second root keeps this from being the single-root case, which would ask for the children
    // of the first.
    await answerRoots(entity(1, { parent: entity(1) }), entity(2));
    await load();
    // Climbing by parent would never end here if a node could be met twice.
    expect(DeviceSelector.nodePath(store.getState(), treeviewName, '0_n1').map(({ key }) => key)).toEqual(['0_n1']);
    expect(DeviceSelector.lackingNodeKey(store.getState(), treeviewName, [1, 5])).toBe('0_n1');
  });
});

describe('a load', () => {
  it.each<[string, object, string, string[]]>([
    ['of an unknown key', { key: '0_1' }, 'Cant find node 0_1 in treeview DeviceManageTree', []],
    [
      'of an unknown device',
      { entityId: 5, className: 'Bay' },
      'Cant find device tree node of id 5 className Bay in treeview DeviceManageTree',
      ['TreeNodes'],
    ],
  ])('%s fails', async (_, target, message, calls) => {
    // An unknown key fails before any request, an unknown device only after the service was asked.
    // Neither leaves a tree behind, since only a fulfilled load reaches the reducer.
    await expect(load(target)).rejects.toMatchObject({ message, prettyMessage: '没有找到该设备' });
    expect(asked()).toEqual(calls);
    expect(treeview()).toBeUndefined();
  });

  it('of a device brings its node and what is below', async () => {
    await load({ entityId: 11000101, className: 'FactoryStation' });
    const key = treeview().entity2Node[11000101]!;
    expect(treeview().nodes[key]!.children!.length).toBeGreaterThan(1);
    // Loading one device doesn't make the top level count as loaded.
    expect(treeview().nodeIndexs).toBeUndefined();
  });

  it('shows as running whatever the class name', async () => {
    // The load is going to fail, as there is no such device; the empty `catch` keeps that from
    // surfacing as an unhandled rejection.
    const running = load({ entityId: 5, className: 'Bay' }).catch(() => {});
    const isLoading = (target: object) => DeviceSelector.isLoadingDeviceHierarchy({ treeviewName, ...target })(store.getState());
    // Ids are compared as texts, so "5" matches 5, and the class name is not compared. A target
    // without an id means the top level and is not this load.
    expect([isLoading({ entityId: '5', className: 'Breaker' }), isLoading({ entityId: 6 }), isLoading({})]).toEqual([true, false, false]);
    await running;
  });

  it('is for whoever asked, and what was loaded goes with them', async () => {
    await load();
    // Started while signed in and left running, so that the sign-out hits it midway.
    const late = load({ key: treeview().nodeIndexs![0] });
    clearLoginToken();
    store.dispatch(AuthActions.loggedOut());
    await expect(late).rejects.toBeDefined();
    expect(treeview()).toBeUndefined();
    // Drops the calls made so far; what counts is that a load without a user sends nothing.
    asked();
    await expect(load()).rejects.toMatchObject({ message: '用户未登录' });
    expect(asked()).toEqual([]);
  });
});

/** Fills the tree with nodes that list their children; those of the first level come first. */
function fill(indexes: string[], children: Record<string, string[] | undefined>, records: DeviceRecord[]) {
  // The parent is found by looking through the lists of children. A node that is in none of them
  // gets no parent.
  const parentOf = (key: string) => Object.keys(children).find(parent => children[parent]?.includes(key));
  // A key that is absent from `children` means not loaded, an empty list means loaded with nothing
  // below. The cases of the way to a device depend on this difference.
  const upsertNodes = records.map(deviceInfo2Node).map(node => ({ ...node, parent: parentOf(node.key), children: children[node.key] }));
  // Feeds the reducer directly, so no request is made.
  store.dispatch(loadDeviceHierarchy.fulfilled({ treeviewName, upsertNodes, updateNodes: [], indexes }, '', { treeviewName }));
}

describe('the way to a device', () => {
  it.each<[string, number[], string | undefined]>([
    ['is open', [1, 3], undefined],
    ['goes on in a closed group', [1, 5], '1_7_1'],
    ['passes over what stands above the tree', [9, 1, 5], '1_7_1'],
    ['is not through a device elsewhere', [1, 2], '1_7_1'],
    ['goes on below a closed device', [1, 3, 5], '0_n3'],
    ['is unknown', [8, 9], undefined],
    ['ends where nothing is', [2, 5], undefined],
  ])('%s', (_, ids, key) => {
    // Device 1 holds device 3 and the open group 6, which holds the closed group 7; device 2 is
    // loaded and empty. For 1, 5 the way gets to device 1, finds no node for 5 and looks through
    // the groups: 3 is passed over as an entity, 6 is open, so `1_7_1` is next. For 1, 2 the
    // result is the same, because device 2 is known but doesn't stand below 1.
    fill(['0_n1', '0_n2'], { '0_n1': ['0_n3', '1_6_1'], '1_6_1': ['1_7_1'], '0_n2': [] }, [
      entity(1),
      entity(2),
      entity(3),
      group(6, 1),
      group(7, 1),
    ]);
    expect(DeviceSelector.lackingNodeKey(store.getState(), treeviewName, ids)).toBe(key);
    // Ids may also come as texts, with the same outcome.
    expect(DeviceSelector.lackingNodeKey(store.getState(), treeviewName, ids.map(String))).toBe(key);
  });

  const find = async (searchName: string) => {
    // Takes the first hit; its `pathIds` are what the loader follows.
    const [found] = await call(searchDevice, { searchName, userName: 'demo' });
    return found!.pathIds;
  };

  it('opens level by level, groups included', async () => {
    // The top level must be there first: without a tree no next node can be named.
    await load();
    const ids = await find('1P3断路器');
    await store.runSaga(loadDevicePath, treeviewName, ids).toPromise();
    const path = DeviceSelector.nodePath(store.getState(), treeviewName, treeview().entity2Node[ids.at(-1)!]!);
    // The path holds a group, type 1, although the loader was given entity ids; it had to open
    // that level by itself.
    expect(path.map(({ type }) => type)).toEqual(['9', '0', '0', '1', '0', '0']);
    expect(path.at(-1)!.name).toBe('1P3断路器');
  });

  it('ends at a level that fails, and says why', async () => {
    await load();
    const ids = await find('1P3断路器');
    // Empties the log, so that the last check sees only the calls of the failing way.
    asked();
    await backEnd.fail({ match: 'GetDevTreeChildNodes', status: 500 });
    const failure: unknown = await store
      .runSaga(loadDevicePath, treeviewName, ids)
      .toPromise()
      .catch((error: unknown) => error);
    // The message names the node whose children could not be loaded, while the wording for the
    // user comes from the failure of the service.
    expect(failure).toMatchObject({ message: `Cant resolve device hierarchy on key ${treeview().entity2Node[ids[0]!]}` });
    expect(getPrettyErrorMessage(failure)).toBe('服务器开小差了');
    // One call only: after the first failure no deeper level is tried.
    expect(asked()).toEqual(['TreeChildNodes']);
  });
});

describe('a walk', () => {
  const walk = (mode?: 'dfs' | 'bfs') => deviceNodeIter(store.dispatch, store.getState, { mode });
  const names = async (nodes: ReturnType<typeof walk>) => {
    const met: unknown[] = [];
    // Steps by hand with `next`, so that the walk object itself is used up rather than one made by
    // its `asyncIterator`.
    for (let step = await nodes.next(); !step.done; step = await nodes.next()) met.push(step.value.entityId);
    return met;
  };

  it.each([
    ['dfs', ['A', 'A1', 'A11', 'A2', 'B']],
    ['bfs', ['A', 'B', 'A1', 'A2', 'A11']],
  ] as const)('%s meets each node once, also where one stands below itself', async (mode, order) => {
    // A2 lists itself as its child, which would keep a careless walk going forever. The remaining
    // nodes are leaves or have their children, so nothing has to be loaded.
    fill(['0_nA', '0_nB'], { '0_nA': ['0_nA1', '0_nA2'], '0_nA1': ['0_nA11'], '0_nA2': ['0_nA2'] }, [
      entity('A'),
      entity('A1'),
      entity('A11', { leaf: true }),
      entity('A2'),
      entity('B', { leaf: true }),
    ]);
    const nodes = walk(mode);
    expect(await names(nodes)).toEqual(order);
    // The first walk is used up by now; asking for its iterator starts again from the beginning.
    expect(await names(nodes[Symbol.asyncIterator]() as typeof nodes)).toEqual(order);
    expect(asked()).toEqual([]);
  });

  it('loads no more than it needs', async () => {
    const first = await store.dispatch(findDeviceNode(() => true));
    expect(first).toMatchObject({ className: 'FactoryStation' });
    // The first node is already there once the top level is loaded, so no deeper level is asked
    // for.
    expect(asked()).toEqual(['TreeRootNodes', 'TreeChildNodes']);
    const breaker = await store.dispatch(findDeviceNode(({ leaf, type }) => leaf && type === '0'));
    expect(breaker).toMatchObject({ name: '10kV进线柜断路器' });
  });

  it.each([
    ['dfs', '高压室'],
    ['bfs', undefined],
  ] as const)('%s goes on after a failure', async (mode, next) => {
    const station = { ...entity(11000101, { id: 11000101 }), treeviewName };
    // The station is the whole top level and its children are not loaded, so the second step has
    // to ask the service.
    fill(['0_11000101'], {}, [station]);
    const nodes = walk(mode);
    await nodes.next();
    // Limited to one failure, so a later request for the same children succeeds.
    await backEnd.fail({ match: 'GetDevTreeChildNodes', status: 500, times: 1 });
    const failing = nodes.next();
    // A step asked for while another is running is refused at once, and not queued as a native
    // async generator would do.
    await expect(nodes.next()).rejects.toThrow(TypeError);
    await expect(failing).rejects.toBeDefined();
    // Depth first, the walk still gets to the room below the station; breadth first, it has
    // nothing left and ends.
    expect((await nodes.next()).value?.name).toBe(next);
  });
});

describe('the monitored device', () => {
  const path = [
    { id: 1, name: '站', className: 'FactoryStation' },
    { id: 2, name: '柜', className: 'Bay' },
  ];
  const current = () => MonitorDeviceSelectors.root(store.getState()).current;

  // An empty key means the default one, and a single device is stored as a path of one.
  it.each([
    ['a path', () => setMonitorDevice(path), { '#Default': path }],
    ['one device', () => setMonitorDevice(path[0]!), { '#Default': [path[0]] }],
    ['a key and a path', () => setMonitorDevice('pv', path), { pv: path }],
    ['no key and one device', () => setMonitorDevice('', path[1]!), { '#Default': [path[1]] }],
  ])('is set by %s', (_, action, expected) => {
    store.dispatch(action());
    expect(current()).toEqual(expected);
  });

  it('stays when the cache is cleared, and goes with the user', () => {
    store.dispatch(setMonitorDevice(path));
    store.dispatch({ type: 'settings/clear_cache' });
    // The current device is the last of its path, here 2. A key that was never set has none.
    expect(MonitorDeviceSelectors.currentDeviceId(store.getState())).toBe(2);
    expect(MonitorDeviceSelectors.currentDeviceId(store.getState(), 'pv')).toBeUndefined();
    store.dispatch(AuthActions.loggedOut());
    expect(current()).toEqual({});
  });
});
