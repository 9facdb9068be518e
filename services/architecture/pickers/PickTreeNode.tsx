import { useState } from 'react';

import { useHeldList } from '~/core/energy/useHeldList';
import { Button } from '~/core/kit/Button';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { SafeAreaView } from '~/core/kit/SafeAreaView';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TreeList } from '~/core/kit/tree/TreeList';
import { useHandedParam } from '~/core/navigation/navigation';
import { useAnswer } from '~/core/pick/pickerAnswer';
import { AsyncSelectors } from '~/core/store/asyncThunk';
import { useAppSelector } from '~/core/store/hooks';
import type { TreeNodeSource } from '~/core/tree/descriptor';

import type { TreeNode } from '../state/endpoints';
import { departmentTree, systemTree, type ServedTree } from '../state/tree';

const getNodes: TreeNodeSource<TreeNode, readonly TreeNode[]> = (parent, roots) =>
  (parent ? (parent.data?.children ?? []) : roots).map(data => ({ key: data.id, name: data.name, isLeaf: !data.childrensize, data }));

function PickTreeNode({ tree }: { tree: ServedTree }) {
  const onSelected = useHandedParam<(node: TreeNode) => void>('onSelected');
  const defaultSelectedKeys = useHandedParam<string[]>('defaultSelectedKeys');
  const { items: roots, loading, retry } = useHeldList(tree, tree.selectNodes);
  const isPending = useAppSelector(tree.isLoading);
  const error = useAppSelector(state => AsyncSelectors.latestError(state, tree.load));
  const [tapped, setTapped] = useState<TreeNode>();
  const answer = useAnswer();
  return (
    <SafeAreaView style={styles.screen}>
      {roots ? (
        <TreeList<TreeNode, readonly TreeNode[]>
          data={roots}
          getNodes={getNodes}
          defaultSelectedKeys={defaultSelectedKeys}
          defaultExpandedKeys={defaultSelectedKeys}
          defaultExpandParent
          initialScrollKey={defaultSelectedKeys?.[0]}
          onNodeSelect={({ node, selected }) => setTapped(selected ? node.data : undefined)}
          refreshControl={<CustomRefreshControl loading={isPending} error={error} onRefresh={retry} />}
          ListEmptyComponent={<Empty text="暂无数据" onRetry={isPending ? undefined : retry} />}
        />
      ) : (
        <Empty text={loading ? '加载中' : '加载失败'} onRetry={loading ? undefined : retry} />
      )}
      <Button title="确定" onPress={() => answer(() => tapped && onSelected?.(tapped))} style={styles.submit} />
    </SafeAreaView>
  );
}

export const PickArchitectureDepartment = () => <PickTreeNode tree={departmentTree} />;
export const PickArchitectureSystem = () => <PickTreeNode tree={systemTree} />;

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: 'white' },
  submit: { borderRadius: 0 },
});
