/*
 * Opens the device picker with different options and prints the answer. Each button passes one
 * entry of `ways` to `open`, which waits for the result and writes it as text. The multiple choice
 * also keeps its devices in state, so the next opening starts from them. Another button walks the
 * whole tree through the store.
 */
import { useState } from 'react';
import { ScrollView, Text } from 'react-native';

import { findDeviceNode } from '~/core/equipment/deviceNodeIter';
import { usePickDevice, type EarlierDevice, type PickDeviceOptions } from '~/core/equipment/usePickDevice';
import { Button } from '~/core/kit/Button';
import { useAppDispatch } from '~/core/store/hooks';

import { SignedIn } from './PickOrganization';

/** In a form since long ago: the tree has not reached it when the picker opens. */
const kept: EarlierDevice[] = [{ entityId: 11010108, name: '1P1断路器', className: 'Breaker' }];

/**
 * The keys are the button titles. For 只选配电室, `transform` returns a copy marked as a leaf for
 * switch rooms and `true` for other rows.
 */
const ways: Record<string, PickDeviceOptions> = {
  一台设备: {},
  多台设备: { multiple: true, title: '停电设备' },
  只选配电室: { pickable: 'SwitchRoom', transform: row => (row.data?.className === 'SwitchRoom' ? { ...row, isLeaf: true } : true) },
  光伏设备: { treeviewName: 'PhotovoltaicDeviceTree2', title: '光伏设备' },
  一座配电房内: { root: { entityId: 11000101, className: 'FactoryStation' } },
  没有这台设备: { root: { entityId: 1, className: 'FactoryStation' } },
  需要准备: {
    // Fails after 1.5 seconds: `setTimeout` hands the error to `reject` as its argument.
    initializer: () => new Promise((_, reject) => setTimeout(reject, 1500, new Error('Network request failed'))),
  },
};

/** Some 5,000 nodes, so that a search for "P" shows most of them at once. */
function LoadAll() {
  const dispatch = useAppDispatch();
  // The state is the button's own title, so it goes from the offer to the progress and then to the
  // count.
  const [state, setState] = useState('加载整棵树');
  const load = async () => {
    setState('加载中');
    let count = 0;
    // The callback adds one per call and returns undefined because of `void`. A plain local is
    // enough, as the title is set after the dispatch has finished.
    await dispatch(findDeviceNode(() => void (count += 1)));
    setState(`已加载 ${count} 个节点`);
  };
  return <Button title={state} onPress={() => void load()} />;
}

function PickDevicePage() {
  const pick = usePickDevice();
  const [devices, setDevices] = useState(kept);
  const [answer, setAnswer] = useState('');
  const open = async (options: PickDeviceOptions) => {
    // Spread after the options, so the devices in state become the defaults, but for a multiple
    // choice alone. Single choices neither read nor replace them.
    const earlier = options.multiple ? { defaultPickedDeviceIds: devices } : {};
    const result = await pick({ ...options, ...earlier, onPicked: ({ nodes }) => options.multiple && setDevices(nodes) });
    // Any result type other than Picked is shown as cancelled.
    setAnswer(result.type === 'Picked' ? `已选：${result.nodes.map(({ name }) => name).join('、')}` : '已取消');
  };
  return (
    <ScrollView contentContainerStyle={{ padding: 16, gap: 12 }}>
      {Object.entries(ways).map(([title, options]) => (
        <Button key={title} type="outline" title={title} onPress={() => void open(options)} />
      ))}
      <LoadAll />
      <Text>多台设备：{devices.map(({ name }) => name).join('、')}</Text>
      <Text>{answer}</Text>
    </ScrollView>
  );
}

export default () => (
  <SignedIn>
    <PickDevicePage />
  </SignedIn>
);
