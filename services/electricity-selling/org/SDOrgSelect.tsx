import { useMemo, useState } from 'react';

import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { CommonTreeNode } from '~/core/kit/tree/CommonTreeNode';
import { TreeList } from '~/core/kit/tree/TreeList';
import { useHandedParam, useNavigationParam } from '~/core/navigation/navigation';
import { useAnswer } from '~/core/pick/pickerAnswer';
import { TreePicker, usePickerTreeInset } from '~/core/pick/TreePicker';
import { AsyncSelectors } from '~/core/store/asyncThunk';
import { useAppSelector } from '~/core/store/hooks';

import { loadSDOrg, SDOrgSelector } from '../slice';
import { getNodeKey, nodesOf } from '../state/orgTree';
import { pickerRows } from './pickerRows';
import type { OrgSelectParams } from './useOrgSelect';
import { useSellingTree } from './useSellingTree';

const useParam = <Name extends keyof OrgSelectParams>(name: Name) => useHandedParam<OrgSelectParams[Name]>(name);

/** Picks teams, salesmen or companies. */
export function SDOrgSelect() {
  const selectableType = useNavigationParam('selectableType');
  const node = useParam('node');
  const multiple = useParam('multiple');
  const onSelected = useParam('onSelected');
  const defaultKeys = [useParam('defaultSelectedNode') ?? []].flat().map(getNodeKey);

  const [tree, { loading, retry }] = useSellingTree({ afresh: true });
  const isReloading = useAppSelector(SDOrgSelector.isLoading);
  const error = useAppSelector(state => AsyncSelectors.latestError(state, loadSDOrg));
  const rows = useMemo(() => pickerRows(tree, { node, selectableType }), [tree, node, selectableType]);
  const [keys, setKeys] = useState<readonly string[]>(defaultKeys);
  const answer = useAnswer();
  const paddingBottom = usePickerTreeInset();

  if (!tree.loaded) return loading ? <Empty text="加载中" /> : <Empty text="加载失败" onRetry={retry} />;
  const chosen = nodesOf(tree, keys);
  return (
    <TreePicker filterSearchResult={false} onComplete={chosen.length ? () => answer(() => onSelected?.(chosen)) : undefined}>
      {({ searchText, expandedKeys, filter, onNodeExpand, onTreeStateChange }) => (
        <TreeList
          {...{ expandedKeys, filter, onNodeExpand, onTreeStateChange }}
          data={rows}
          multipleSelect={multiple}
          selectedKeys={keys}
          defaultExpandedKeys={defaultKeys}
          defaultExpandParent
          onNodeSelect={({ nextSelectedKeys }) => setKeys(nextSelectedKeys)}
          onLoadNodes={retry}
          refreshControl={<CustomRefreshControl loading={isReloading} error={error} onRefresh={() => void retry()} />}
          renderNode={row => <CommonTreeNode {...row} match={searchText} />}
          contentContainerStyle={{ paddingBottom }}
          ListEmptyComponent={rows.length ? null : <Empty text="暂无数据" retry={!isReloading} onRetry={retry} />}
        />
      )}
    </TreePicker>
  );
}
