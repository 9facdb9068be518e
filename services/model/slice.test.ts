import { DAY, startOfDay } from '~/backend/world/clock';
import { valuesOf } from '~/backend/world/deviceBook/records';
import { unitOfOrg } from '~/backend/world/energyUnits';
import { equipment, equipmentOf, removeEquipment } from '~/backend/world/equipment';
import { measuresOf } from '~/backend/world/plant/measuresOf';
import { energyBetween } from '~/backend/world/plant/power';
import { readingOf } from '~/backend/world/readings';
import { billOf } from '~/backend/world/tariff';
import { call } from '~/core/api/call';
import { AuthActions, type AuthUser } from '~/core/login/auth';
import { configStore } from '~/core/store/configStore';
import { holdFirst } from '~/core/testing/answerWith';
import { coreModules } from '~/core/testing/coreModules';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';
import { delay } from '~/core/tools/basics';

import { createEntity, getEntity, modifyEntity, removeEntity } from './endpoints';
import { modelModule } from './slice';
import { modelEntityModified, modelNodeRemoved } from './state/actions';
import { initialModelEntityModify, initialModelEntityPaste, loadTreeviewNodeContext } from './state/loaders';
import { loadLevelOf, loadModelNodes, normalizeModelNodes } from './state/loadModelNodes';
import { ModelSelector } from './state/ModelSelector';
import { DefaultTreeviewName as TREE, type TreeNode } from './vocabulary';

const backEnd = startLocalBackEnd();
const [STATION, ROOM, INCOMING, TRANSFORMER, FEEDER] = [11000101, 11000103, 11000104, 11000106, 11000107];
const className = 'PowerTransformer';
const deviceOf = (id: number) => equipment().get(id)!;

function signIn(userNo = 'demo') {
  const store = configStore([...coreModules, modelModule]);
  store.dispatch(AuthActions.loggedIn({ loginToken: 'token', user: { userNo } as AuthUser, appInfo: [] }));
  backEnd.signIn(userNo);
  return store;
}

describe('the tree', () => {
  it('lists what stands under its root, keeps known levels over a refresh, and forgets a removed node', async () => {
    const { dispatch, getState } = signIn();
    await dispatch(loadModelNodes(TREE));
    await dispatch(loadModelNodes(TREE, String(STATION)));
    await dispatch(loadModelNodes(TREE));
    const station = ModelSelector.node(getState(), TREE, String(STATION))!;
    expect(station.parent).toBe(String(ModelSelector.rootNode(getState(), TREE)?.id));
    expect(station.children).toContain(String(ROOM));

    dispatch(modelNodeRemoved(TREE, station));
    expect(ModelSelector.nodesIndexs(getState(), TREE)).not.toContain(String(STATION));
    await dispatch(loadModelNodes(TREE, String(STATION)));
    expect(ModelSelector.nodeAsyncState(getState(), TREE, String(STATION))).toEqual({ loading: false, error: expect.any(Error) });
  });

  it.each([STATION, ROOM])('no longer lists the node %s once its level is read again after a deletion, nor by a late reply', async id => {
    const { dispatch, getState } = signIn();
    await dispatch(loadModelNodes(TREE));
    await dispatch(loadModelNodes(TREE, String(STATION)));
    const listed = () => [
      ...ModelSelector.nodesIndexs(getState(), TREE)!,
      ...ModelSelector.node(getState(), TREE, String(STATION))!.children!,
    ];
    expect(listed()).toContain(String(id));
    holdFirst('GetDevTreeChildNodes', 300);
    const earlier = dispatch(loadModelNodes(TREE, id === STATION ? undefined : String(STATION)));
    await delay(150);
    removeEquipment(id);
    await dispatch(loadLevelOf(TREE, ModelSelector.node(getState(), TREE, String(id))!));
    await earlier;
    expect(listed()).not.toContain(String(id));
  });

  it.each(['__proto__', 'constructor'])('knows no node called %s, and writes nothing into what all objects share', async id => {
    const { dispatch, getState } = signIn();
    const shared = [Object.prototype, Object].map(one => Reflect.ownKeys(one).length);
    await dispatch(loadModelNodes(TREE, id));
    await dispatch(loadModelNodes(id, id));
    expect(ModelSelector.node(getState(), TREE, id)).toBeUndefined();
    expect(ModelSelector.nodeAsyncState(getState(), TREE, id)).toMatchObject({ loading: false });
    expect([Object.prototype, Object].map(one => Reflect.ownKeys(one).length)).toEqual(shared);
  });

  it('stores nested nodes level by level', () => {
    const node = (id: string, ...children: TreeNode[]): TreeNode => ({ id, type: '0', entityId: id, className: 'Bay', children });
    const stored = normalizeModelNodes('top', [node('a', node('b', node('c'))), node('d')]);
    expect(stored.map(({ id, parent, children }) => `${parent}>${id}>${children ?? ''}`)).toEqual(['top>a>b', 'top>d>', 'a>b>c', 'b>c>']);
  });

  it.each([
    ['demo', INCOMING, { readEnabled: true, modifyEnabled: true, addibleSubClasses: [{ className: 'Breaker', name: '断路器' }] }],
    ['demomfa', ROOM, { readEnabled: true, addibleSubClasses: [] }],
    ['demosales', ROOM, { addibleSubClasses: [] }],
  ])('tells what %s may do at %d', async (userNo, id, rights) => {
    const { dispatch, getState } = signIn(userNo);
    await dispatch(loadTreeviewNodeContext(id));
    expect(ModelSelector.treeviewNodeContext(getState(), id)).toEqual(rights);
  });
});

it('starting values serve the newest request, and do not outlast a change of their entity', async () => {
  const { dispatch, getState } = signIn();
  const modify = { className, entityId: TRANSFORMER };
  const paste = { className, sourceEntityId: TRANSFORMER, parentId: ROOM, parentClassName: 'SwitchRoom' };
  await Promise.all([dispatch(initialModelEntityModify(modify)), dispatch(initialModelEntityPaste(paste))]);
  expect(ModelSelector.entityInitial(getState(), modify)).toBeUndefined();
  expect(ModelSelector.entityInitial(getState(), paste)?.value).toMatchObject({ capacity: 630 });
  expect(ModelSelector.entityInitial(getState(), paste)?.value).not.toHaveProperty('ID');

  const loading = dispatch(initialModelEntityModify(modify));
  dispatch(modelEntityModified(className, TRANSFORMER, { name: '新名' }));
  await loading;
  expect(ModelSelector.entityInitial(getState(), modify)).toBeUndefined();
});

describe('the service', () => {
  const create = (of: string, parentId: number, valueMap: object) =>
    call(createEntity, { className: of, parentId, parentClassName: '', valueMap: { runStatus: '10', capacity: 400, ...valueMap } });
  const remove = (devId: number) => call(removeEntity, { className: '', devId });

  it.each<[string, string, () => Promise<unknown>, object]>([
    ['a name that is taken', 'demo', () => create(className, ROOM, { name: '1号变压器' }), { name: '设备名称“1号变压器”已存在' }],
    ['a broken rule', 'demo', () => create(className, ROOM, { name: '新', capacity: 0 }), { capacity: '额定容量超出允许范围' }],
    ['a parent that is gone', 'demo', () => create(className, 5, { name: '新' }), { message: '新增设备失败,设备不存在或已被删除' }],
    ['a reader', 'demomfa', () => create(className, ROOM, { name: '新' }), { message: '新增设备失败,没有权限修改该设备' }],
    ['deleting a room with devices', 'demo', () => remove(ROOM), { message: expect.stringMatching(/^删除设备失败,其下还有/) }],
    ['deleting what feeds others', 'demo', () => remove(TRANSFORMER), { message: expect.stringContaining('供电回路') }],
  ])('refuses %s', async (_, userNo, write, failure) => {
    signIn(userNo);
    await expect(write()).rejects.toMatchObject(failure);
  });

  it('accepts every demo device of a station as it stands', async () => {
    signIn();
    const classes = [
      className,
      'FactoryStation',
      'Bay',
      'Breaker',
      'COMMMETER',
      'SCREEN',
      'Inverter',
      'EpowerSystem',
      'Controller',
    ] as const;
    for (const of of classes) {
      const [device] = equipmentOf('1000', of);
      const before = valuesOf(device!);
      await call(modifyEntity, { className: of, devId: device!.id, valueMap: before });
      expect(await call(getEntity, { className: of, devId: device!.id })).toEqual(JSON.parse(JSON.stringify(before)));
    }
  });

  it('leaves readings and bills whole when devices come, change their names and go', async () => {
    signIn();
    const week = { from: startOfDay() - 7 * DAY, to: startOfDay() };
    const past = () => [energyBetween(deviceOf(INCOMING), week.from, week.to), billOf(deviceOf(INCOMING), week).total];
    const before = past();
    const bay = Number(await create('Bay', ROOM, { name: '备用柜' }));
    const added = [bay, await create('Breaker', bay, { name: '备用断路器' }), await create(className, ROOM, { name: '3号变压器' })];
    for (const device of added.map(id => deviceOf(Number(id)))) {
      for (const tag of Object.keys(measuresOf(device))) expect(readingOf(device, tag)).not.toBeNaN();
    }
    await remove(FEEDER + 1);
    expect(past()).toEqual(before);

    const [feeder] = equipmentOf('110006', 'Bay').filter(({ name }) => name.endsWith('电梯'));
    await call(modifyEntity, { className: 'Bay', devId: feeder!.id, valueMap: { ...valuesOf(feeder!), name: '扶梯柜' } });
    const lifts = unitOfOrg('110006')
      ?.items.flatMap(({ parts }) => parts)
      .find(({ name }) => name === '电梯');
    expect(lifts?.draws.map(({ source }) => source)).toContain(feeder!.id);
  });
});
