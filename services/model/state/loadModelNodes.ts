import { omit } from 'es-toolkit';

import { call } from '~/core/api/call';
import { getDeviceTreeChildNodes, getDeviceTreeRootNode } from '~/core/equipment/endpoints';
import type { AppDispatch, RootState } from '~/core/store/AppStore';

import type { StoredNode, TreeNode } from '../vocabulary';
import { modelOutdated, nodeLoad, userNoOf, type Level } from './actions';
import { ModelSelector } from './ModelSelector';

const idOf = ({ id }: TreeNode) => String(id);

/** The nodes and all that they nest, level by level. */
export function normalizeModelNodes(parentId: string | undefined, nodes: readonly TreeNode[]): StoredNode[] {
  const work = nodes.map(node => ({ node, parent: parentId }));
  for (const { node } of work) work.push(...(node.children ?? []).map(child => ({ node: child, parent: idOf(node) })));
  return work.map(({ node, parent }) => ({ ...node, parent, children: node.children?.length ? node.children.map(idOf) : undefined }));
}

async function levelUnder(parentNode: TreeNode, userName: string): Promise<Level> {
  const children = await call(getDeviceTreeChildNodes, { parentNode, userName });
  return { indexs: children.map(idOf), nodes: normalizeModelNodes(idOf(parentNode), children) };
}

/** The top level is what stands under the tree's one root, which is stored but never listed. */
async function topLevel(treeviewName: string, userName: string): Promise<Level> {
  const [root] = await call(getDeviceTreeRootNode, { treeviewName, userName });
  if (!root) return { indexs: [], nodes: [] };
  const { indexs, nodes } = await levelUnder(root, userName);
  return { indexs, nodes: [...normalizeModelNodes(undefined, [root]), ...nodes] };
}

/** After a reload of the page, the levels above are loaded first: `way` has the ids from the top one down to the parent. */
export const loadModelNodes =
  (treeviewName: string, parent?: string, way: readonly string[] = []) =>
  (dispatch: AppDispatch, getState: () => RootState): Promise<void> => {
    const nodeOf = (id: string) => ModelSelector.node(getState(), treeviewName, id);
    async function request(state: RootState) {
      if (parent === undefined) return topLevel(treeviewName, userNoOf(state));
      for (const [at, id] of way.entries()) if (!nodeOf(id)) await dispatch(loadModelNodes(treeviewName, way[at - 1]));
      const node = nodeOf(parent);
      if (!node) throw new Error(`The node ${parent} is not loaded`);
      return levelUnder(omit(node, ['parent', 'children']), userNoOf(state));
    }
    return dispatch(nodeLoad.run({ treeviewName, parent }, { request }));
  };

/** Reads the level again on which a node stands, after a write that may have changed it. */
export const loadLevelOf =
  (treeviewName: string, { id, parent }: StoredNode) =>
  (dispatch: AppDispatch, getState: () => RootState) => {
    const isOnTop = ModelSelector.nodesIndexs(getState(), treeviewName)?.includes(String(id));
    dispatch(modelOutdated());
    return dispatch(loadModelNodes(treeviewName, isOnTop ? undefined : parent));
  };
