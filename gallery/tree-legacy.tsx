import { useMemo, useRef, useState } from 'react';
import { View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { Empty } from '~/core/kit/Empty';
import { notifyError } from '~/core/kit/errorNotice';
import { SegmentedControl } from '~/core/kit/SegmentedControl';
import { TreeField } from '~/core/kit/tree/TreeField';
import { TreeHeader } from '~/core/kit/tree/TreeHeader';
import { TreeList, type TreeListHandle } from '~/core/kit/tree/TreeList';
import { TreeProvider } from '~/core/kit/tree/TreeProvider';
import { TreeProviderList } from '~/core/kit/tree/TreeProviderList';
import { GeneralDataSource } from '~/core/tree/dataSource';
import { createLoader, few, many, type SampleDevice } from '~/core/tree/samples';
import type { TreeNodeState } from '~/core/tree/TreeNodeState';

type Table = Readonly<Record<string, SampleDevice[] | undefined>>;
const ROOT = '';

const nodesOf = (parent: TreeNodeState<SampleDevice> | undefined, table: Table) =>
  table[parent?.key ?? ROOT]?.map(device => ({ ...device, data: device }));

function Lazy() {
  const [table, setTable] = useState<Table>({});
  const [load] = useState(createLoader);
  const request = (node?: TreeNodeState<SampleDevice>) =>
    load(node?.key).then(nodes => setTable(known => ({ ...known, [node?.key ?? ROOT]: nodes })), notifyError);
  return <TreeList directory data={table} getNodes={nodesOf} onLoadNodes={request} ListEmptyComponent={<Empty loading />} />;
}

const units = {
  campus: { name: '东湖产业园', children: ['plant', 'office'] },
  plant: { name: '一号厂房能耗单元', children: ['line'] },
  line: { name: '注塑生产线' },
  office: { name: '办公楼', children: ['floor'] },
  floor: { name: '三层会议室空调及照明用电能耗单元' },
};
type Unit = { name: string; children?: string[] };
const source = GeneralDataSource.of<string, Unit>(units, ['campus', 'line']);

/** Built from separate pieces: what is open and selected, the list, and one row. */
function Composed() {
  return (
    <TreeProvider dataSource={source} selectable={({ key }) => key !== 'campus'}>
      <TreeProviderList
        renderItem={({ item: { identifier, level } }) => (
          <TreeField<string, Unit> identifier={identifier}>
            {({ node, nodeChildren, selected, expanded, pending, select, expand, handle }) => (
              <TreeHeader
                title={node?.name}
                highlight={identifier === 'plant' ? [2, 3] : undefined}
                offset={level * 26}
                isLeaf={!nodeChildren}
                selectable={identifier !== 'campus'}
                selected={selected}
                expanded={expanded}
                pending={pending}
                select={select}
                expand={() => {
                  if (identifier === 'office' && !expanded) handle(() => new Promise(resolve => setTimeout(resolve, 800)));
                  expand();
                }}
              />
            )}
          </TreeField>
        )}
      />
    </TreeProvider>
  );
}

const samples = {
  单选: () => <TreeList data={few} defaultExpandedKeys={['t1']} defaultExpandParent defaultSelectedKeys={['t1']} />,
  目录: () => <TreeList directory multipleSelect data={few} defaultExpandedKeys={['north', 'room1']} />,
  勾选: () => <TreeList checkable selectable={false} data={few} defaultExpandedKeys={['north', 'room1']} defaultCheckedKeys={['t1']} />,
  懒加载: Lazy,
  组合: Composed,
  五千个: Many,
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
