import type { AnalysisObject } from '~/core/energy/ModelTreePicker';
import { useHeldList } from '~/core/energy/useHeldList';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import type { TreeNode } from '../state/endpoints';
import { ArchitectureTreeSelector, departmentTree, setActiveArchitectureBuild, systemTree, type ServedTree } from '../state/tree';
import { useFactory } from './useFactory';
import { asObject, useUnifyArchitectureFactory } from './useUnifyArchitectureFactory';

// Each gives the node that all screens share, how to choose another, and the lists to wait for. Without a choice the unit stands in.

export function useArchitectureBuild() {
  const dispatch = useAppDispatch();
  const unify = useUnifyArchitectureFactory();
  const [unit, , units] = useFactory();
  const active = useAppSelector(state => ArchitectureTreeSelector.treeState(state).build.active);
  const choose = (node: AnalysisObject) => {
    unify(node);
    dispatch(setActiveArchitectureBuild(node));
  };
  return [active ?? (unit && asObject(unit)), choose, [units]] as const;
}

export function useTreeChoice(tree: ServedTree) {
  const dispatch = useAppDispatch();
  const unify = useUnifyArchitectureFactory();
  const [unit, , units] = useFactory();
  const roots = useHeldList(tree, tree.selectNodes);
  const node = useAppSelector(tree.selectActive) ?? roots.items?.find(root => root.id === unit?.id) ?? roots.items?.[0];
  const choose = (chosen: TreeNode) => {
    unify(asObject(chosen));
    dispatch(tree.setActive(chosen));
  };
  return [node && asObject(node), choose, [units, roots]] as const;
}

export const useArchitectureSystem = () => useTreeChoice(systemTree);
export const useArchitectureDepartment = () => useTreeChoice(departmentTree);
