import { useMemo, useState } from 'react';
import { View } from 'react-native';

import { createLoader, few, many, type SampleDevice } from '~/core/tree/samples';
import { CalendarIcon, ClockIcon } from '~/core/ui/icons';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Tabs, TabsList, TabsTrigger } from '~/core/ui/Tabs';
import { Text } from '~/core/ui/Text';
import { Tree } from '~/core/ui/tree/Tree';
import { TreeNodeDefault } from '~/core/ui/tree/TreeNodeDefault';
import type { TreeNodeData } from '~/core/ui/tree/useTreeState';

const toNode = ({ key, name = '', isLeaf, children, disabled }: SampleDevice): TreeNodeData => ({
  id: key,
  label: name,
  hasChildren: !isLeaf,
  disabled,
  children: children?.map(toNode),
});
const nodes = few.map(toNode);

function Lazy() {
  const [load] = useState(createLoader);
  const roots = ['甲组', '首次加载失败'].map((label, index) => ({ id: index ? 'broken' : 'a', label, hasChildren: true }));
  return <Tree data={roots} onLoadChildren={id => load(id).then(devices => devices.map(toNode))} />;
}

function Many() {
  return <Tree data={useMemo(() => many(17, 3).map(toNode), [])} selectionMode="multiple" />;
}

const samples = {
  单选: () => <Tree data={nodes} selectionMode="single" defaultSelectedIds={['t1']} />,
  多选: () => (
    <Tree
      data={nodes}
      selectionMode="multiple"
      defaultExpandedIds={['north']}
      renderItem={row => (
        <TreeNodeDefault
          {...row}
          expandOnPress
          icon={({ expanded }) => <SvgIcon as={expanded ? CalendarIcon : ClockIcon} className="size-5" />}
        />
      )}
    />
  ),
  懒加载: Lazy,
  '5000 个': Many,
};

export default function NewTrees() {
  const [shown, setShown] = useState('单选');
  const Sample = samples[shown as keyof typeof samples];
  return (
    <View className="flex-1 gap-2 bg-background">
      <Tabs value={shown} onValueChange={setShown}>
        <TabsList className="m-2">
          {Object.keys(samples).map(name => (
            <TabsTrigger key={name} value={name} className="flex-1">
              <Text>{name}</Text>
            </TabsTrigger>
          ))}
        </TabsList>
      </Tabs>
      <Sample key={shown} />
    </View>
  );
}
