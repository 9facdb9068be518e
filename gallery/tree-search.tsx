import { useMemo, useState } from 'react';
import { Text, View } from 'react-native';

import { Empty } from '~/core/kit/Empty';
import { CommonTreeNode } from '~/core/kit/tree/CommonTreeNode';
import { TreeList } from '~/core/kit/tree/TreeList';
import { TreeSearchOverlay } from '~/core/pick/TreeSearchOverlay';
import { few, many } from '~/core/tree/samples';

/** Some 5,000 nodes below a search bar. */
export default function TreeSearchPage() {
  const data = useMemo(() => [...few, ...many(17, 3)], []);
  const [last, setLast] = useState('');
  return (
    <View style={{ flex: 1, backgroundColor: 'white' }}>
      <TreeSearchOverlay
        onSearch={(text, submitted) => setLast(submitted ? `已搜索“${text}”` : `正在输入“${text}”`)}
        onCancel={() => setLast('已取消')}
      >
        {({ searchText, expandedKeys, filter, onTreeStateChange, onNodeExpand }) => (
          <TreeList
            directory
            data={data}
            expandedKeys={expandedKeys}
            filter={filter}
            onTreeStateChange={onTreeStateChange}
            onNodeExpand={onNodeExpand}
            renderNode={row => <CommonTreeNode {...row} match={searchText} />}
            ListEmptyComponent={<Empty text="没有相符的设备" />}
          />
        )}
      </TreeSearchOverlay>
      <Text style={{ padding: 8 }}>{last}</Text>
    </View>
  );
}
