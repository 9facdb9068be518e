/*
 * Drives the device picker and the form rows built on it through the screen, and checks what
 * reaches the caller or the form. `Caller` exposes the hook's function, `open` starts a pick with
 * it, and `press` and `search` act as the user would. Both ways of answering, the `onPicked`
 * callback and the promise, end up in `answered`, whose calls also prove their order. The `calls`
 * switches make chosen requests fail or take long, and its log shows what was sent.
 */
import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { changeEquipment } from '~/backend/world/equipment';
import { catchUp } from '~/core/device/returns';
import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { goBack } from '~/core/navigation/navigation';
import { calls, draw, settle } from '~/core/testing/draw';

import { deviceHierarchyModule } from './deviceHierarchy';
import { FieldDevicePicker, type FieldDevicePickerProps } from './FieldDevicePicker';
import { FieldDevicesPicker } from './FieldDevicesPicker';
import { PickDevice } from './PickDevice';
import { usePickDevice, type PickDeviceOptions } from './usePickDevice';

/**
 * Filled on each render of `Caller`, so that tests can call the hook's function from outside a
 * component.
 */
const caller = {} as { pick: ReturnType<typeof usePickDevice> };
function Caller() {
  Object.assign(caller, { pick: usePickDevice() });
  return null;
}

const answered = jest.fn();
/**
 * Returns while the pick is still open; its promise ends only when a device is picked or the
 * picker is left.
 */
const open = (options: PickDeviceOptions = {}) =>
  settle(async () => {
    const result = await caller.pick({
      ...options,
      // The level is looked up inside the callback because `state` is a getter that reads the tree
      // as it is at that moment.
      onPicked: ({ type, state, nodes: [first] }) => answered('onPicked', type, state?.getNodeState(first?.key ?? '')?.level),
    });
    // A cancelled result has no `nodes` and is noted with an empty list.
    answered(result.type, 'nodes' in result ? result.nodes.map(({ name }) => name) : []);
  }, 500);
/**
 * Takes the last match, as the same text can be on the screen more than once.
 */
const press = (text: string) => settle(() => fireEvent.press(screen.getAllByText(text).at(-1)!), 300);
const search = (text: string, time = 1500) => settle(() => fireEvent.changeText(screen.getByPlaceholderText('搜索'), text), time);

beforeEach(() => answered.mockReset());

describe('the picker', () => {
  beforeEach(() => draw({ index: Caller, PickDevice }, { modules: [deviceHierarchyModule] }));

  it('answers with the first row that can be picked, or with "Cancelled"', async () => {
    const withoutSolar: PickDeviceOptions['transform'] = ({ data }) => data?.className !== 'EpowerSystem';
    await open({ pickable: ['SwitchRoom'], transform: withoutSolar });
    // A station is not pickable here, so the tap only opens it and nothing is answered.
    await press('恒润食品配电房');
    expect(screen.queryByText('恒润食品光伏电站')).toBeNull();
    expect(answered).not.toHaveBeenCalled();
    await press('高压室');
    // The callback comes before the promise. Level 1 is the second level, as counting starts at 0.
    expect(answered.mock.calls).toEqual([
      ['onPicked', 'Picked', 1],
      ['Picked', ['高压室']],
    ]);

    answered.mockReset();
    await open();
    await settle(goBack);
    // A single entry, so `onPicked` is not called when the picker is left.
    expect(answered.mock.calls).toEqual([['Cancelled', []]]);
  });

  it('finds a device below groups, and shows the way to it', async () => {
    await open();
    await search('恒润食品集');
    // Collects the names that are not on the screen, so a failure lists just those.
    expect(['恒润食品配电房', '低压室', '集中器'].filter(name => !screen.queryByText(name))).toEqual([]);
    expect(screen.queryByText('高压室')).toBeNull();
    await press('恒润食品集中器');
    expect(answered).toHaveBeenLastCalledWith('Picked', ['恒润食品集中器']);
  });

  it('reads anew what it holds from before a pause, the top level at once and another when it is opened', async () => {
    await open({ pickable: 'Bay' });
    await press('恒润食品配电房');
    // Both levels have been loaded by now, so the next opening finds the old names in the store
    // unless they are read again.
    await settle(goBack);
    changeEquipment(11000101, { name: '甲站' });
    changeEquipment(11000102, { name: '甲室' });
    await settle(catchUp, 3000);
    await open({ pickable: 'Bay' });
    await press('甲站');
    expect(screen.getByText('甲室')).toBeTruthy();
  });

  it('says that a search has failed, below what is loaded and matches', async () => {
    await open();
    calls.lost = ['SearchUserDevList'];
    await search('恒润食品');
    // The loaded row matches by itself and stays, although the remote part of the search failed.
    expect(screen.getByText('恒润食品配电房')).toBeTruthy();
    expect(screen.getByText('搜索失败')).toBeTruthy();
    calls.lost = [];
    await press('重试');
    await settle(undefined, 1000);
    expect(screen.queryByText('搜索失败')).toBeNull();
    expect(screen.getByText('恒润食品集中器')).toBeTruthy();
  });

  it('forgets a search that is cleared while it runs', async () => {
    await open();
    calls.slow = ['SearchUserDevList'];
    // Waits for less than the default time, so the slow search is still running when the text is
    // cleared.
    await search('恒润食品集', 1000);
    await search('');
    // Emptied after the clearing, so that anything sent from here on would come from the forgotten
    // search.
    calls.sent = [];
    await settle(undefined, 3000);
    expect(calls.sent).toEqual([]);
    expect(screen.queryByText(/集中器/)).toBeNull();
  });

  it('keeps earlier picks that the tree has not reached, and shows the first ones again when none is left', async () => {
    const breaker = { entityId: 11010108, name: '1P1断路器', className: 'Breaker' };
    // Three kinds of earlier pick: a record with a name, which stays without a node; an id whose
    // node is loaded, which becomes that node; and an id that nothing matches, which drops out.
    // The taps then add one station and take the preselected one away.
    await open({ multiple: true, defaultPickedDeviceIds: [breaker, 11000201, 'gone'] });
    await press('恒润食品配电房');
    await press('瑞丰智能装备配电房');
    await press('完成');
    expect(answered).toHaveBeenLastCalledWith('Picked', ['1P1断路器', '恒润食品配电房']);

    await open({ multiple: true, defaultPickedDeviceIds: ['11000201'] });
    // This tap takes away the only pick. With nothing left the defaults count again, so the same
    // station is answered.
    await press('瑞丰智能装备配电房');
    await press('完成');
    expect(answered).toHaveBeenLastCalledWith('Picked', ['瑞丰智能装备配电房']);
  });

  it('says why there is no tree, and loads it again', async () => {
    calls.lost = ['GetDevTreeRootNodes'];
    await open();
    expect(screen.getByText('网络异常')).toBeTruthy();
    // The empty text must not stand beside the error, as nothing is known about the data yet.
    expect(screen.queryByText('没有数据')).toBeNull();
    calls.lost = [];
    await press('重试');
    expect(screen.getByText('恒润食品配电房')).toBeTruthy();
  });

  it('opens below a device of its own, once that is loaded', async () => {
    await open({ root: { entityId: '11000201', className: 'FactoryStation' } });
    await press('瑞丰智能装备配电房');
    expect(answered).toHaveBeenLastCalledWith('Picked', ['瑞丰智能装备配电房']);
    // The device's own node serves as the top, so the root nodes are not asked for.
    expect(calls.sent.filter(line => line.includes('GetDevTreeRootNodes'))).toEqual([]);
  });

  it('waits for its preparation, which may fail or be left', async () => {
    let isReady = false;
    // The first run returns `false`, which counts as a failure. The retry runs the function again
    // and gets options, whose `pickable` then keeps the station from being answered.
    await open({ initializer: () => isReady && { title: '选择配电房', pickable: 'SwitchRoom' } });
    expect(screen.getByText('初始化失败')).toBeTruthy();
    isReady = true;
    await press('重试');
    await press('恒润食品配电房');
    expect(answered).not.toHaveBeenCalled();
    await settle(goBack);

    // This promise never settles, so leaving is the only way out, and it must still answer.
    await open({ initializer: () => new Promise(() => {}) });
    expect(screen.getByText('初始化中')).toBeTruthy();
    await settle(goBack);
    expect(answered.mock.calls).toEqual([
      ['Cancelled', []],
      ['Cancelled', []],
    ]);
  });
});

describe('the form row', () => {
  const draws = async (props: Partial<FieldDevicePickerProps>) => {
    const form = createForm({ initialValues: {} });
    const index = () => (
      <Form form={form}>
        <FieldDevicePicker name="customer" deviceProps={{ selectableClassNames: 'FactoryStation' }} {...props} />
      </Form>
    );
    await draw({ index, PickDevice }, { modules: [deviceHierarchyModule] });
    await press('选择用电单位');
    await press('恒润食品配电房');
    return form;
  };
  const picked = { id: '11000101', name: '恒润食品配电房', className: 'FactoryStation' };

  it('holds the device, its id as a text', async () => {
    const form = await draws({});
    expect(form.getState().values).toEqual({ customer: picked });
    expect(screen.getByText('恒润食品配电房')).toBeTruthy();
  });

  it('leaves the change to whoever wants to make it', async () => {
    const onValueChange = jest.fn();
    const form = await draws({ onValueChange });
    expect(form.getState().values).toEqual({});
    // The second argument carries `onChange`; only calling it writes to the form, and with
    // whatever value it is given.
    await settle(() => onValueChange.mock.calls[0][1].onChange('别的'));
    expect([onValueChange.mock.calls[0][0], form.getState().values]).toEqual([picked, { customer: '别的' }]);
  });
});

// Three ids stand against four comma-separated pieces of name, because device 7 is called "东变,备用".
// Pairing ids and pieces by position would therefore go wrong. A device that is taken away and
// picked again moves to the end.
test.each([
  ['another is picked', ['瑞丰智能装备配电房'], '7,11000101,8,11000201', '东变,备用,恒润食品配电房,西变,瑞丰智能装备配电房'],
  ['one is taken away', ['恒润食品配电房'], '7,8', '东变,备用,西变'],
  ['one is taken away and picked again', ['恒润食品配电房', '恒润食品配电房'], '7,8,11000101', '东变,备用,西变,恒润食品配电房'],
])('a row of several devices keeps the name that holds a comma when %s', async (_, taps, id, name) => {
  const devices = { id: '7,11000101,8', name: '东变,备用,恒润食品配电房,西变', className: 'Transformer,FactoryStation,Transformer' };
  const form = createForm({ initialValues: { devices } });
  const index = () => (
    <Form form={form}>
      <FieldDevicesPicker name="devices" tree={{}} onNoTree={() => {}} />
    </Form>
  );
  await draw({ index, PickDevice }, { modules: [deviceHierarchyModule] });
  await press(devices.name);
  for (const tap of taps) await press(tap);
  await press('完成');
  expect(form.getState().values.devices).toMatchObject({ id, name });
});
