import { useMemo, useRef, useState } from 'react';
import { View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { Empty } from '~/core/kit/Empty';
import { notifyError } from '~/core/kit/errorNotice';
import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { TreeList, type TreeListHandle } from '~/core/kit/tree/TreeList';
import { createLoader, few, many, type Device } from '~/core/tree/samples';
import type { TreeNodeState } from '~/core/tree/TreeNodeState';

type Table = Readonly<Record<string, Device[] | undefined>>;
const ROOT = '';

const nodesOf = (parent: TreeNodeState<Device> | undefined, table: Table) =>
  table[parent?.key ?? ROOT]?.map(device => ({ ...device, data: device }));

function Lazy() {
  const [table, setTable] = useState<Table>({});
  const [load] = useState(createLoader);
  const request = (node?: TreeNodeState<Device>) =>
    load(node?.key).then(nodes => setTable(known => ({ ...known, [node?.key ?? ROOT]: nodes })), notifyError);
  return <TreeList directory data={table} getNodes={nodesOf} onLoadNodes={request} ListEmptyComponent={<Empty loading />} />;
}

const samples = {
  单选: () => <TreeList data={few} defaultExpandedKeys={['t1']} defaultExpandParent defaultSelectedKeys={['t1']} />,
  目录: () => <TreeList directory multipleSelect data={few} defaultExpandedKeys={['north', 'room1']} />,
  勾选: () => <TreeList checkable selectable={false} data={few} defaultExpandedKeys={['north', 'room1']} defaultCheckedKeys={['t1']} />,
  懒加载: Lazy,
  '5000 个': Many,
};

function Many() {
  const data = useMemo(() => many(17, 3), []);
  const tree = useRef<TreeListHandle>(null);
  return (
    <>
      <View style={{ flexDirection: 'row', gap: 8, padding: 8 }}>
        <Button size="small" title="展开" onPress={() => data.forEach(({ key }) => tree.current?.expand(key, true))} />
        <Button size="small" title="滚到 9-9" onPress={() => tree.current?.scrollToNode({ key: 'n-9-9', animated: true })} />
      </View>
      <TreeList ref={tree} checkable data={data} />
    </>
  );
}

export default function LegacyTrees() {
  const names = Object.keys(samples) as (keyof typeof samples)[];
  const [shown, setShown] = useState(names[0]!);
  const Sample = samples[shown];
  return (
    <View style={{ flex: 1, backgroundColor: 'white' }}>
      <SegmentedControl values={names} selectedIndex={names.indexOf(shown)} onValueChange={(_, index) => setShown(names[index]!)} />
      <Sample key={shown} />
    </View>
  );
}
