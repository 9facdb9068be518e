/*
 * Holds the system and department trees with the chosen node of each, and the chosen object of the
 * build tree. A fulfilled load goes through keepTree, which replaces the nodes and settles what
 * becomes of the choice, while the setter actions touch the choice alone. systemTree and
 * departmentTree bundle load, selectors and setter under equal names, so that code written for
 * ServedTree works with either.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';

import { createBureauLoad } from '~/core/energy/createUnitSlice';
import type { AnalysisObject } from '~/core/energy/ModelTreePicker';
import type { RootState } from '~/core/store/AppStore';
import { resetReducer } from '~/core/store/resetReducer';

import { getDepartmentTree, getSystemTree, type TreeNode } from './endpoints';

/**
 * Both held trees start as empty objects, so nodesLoaded is undefined, not false, before the first
 * fulfilled load.
 */
interface HeldTree {
  nodes?: TreeNode[];
  nodesLoaded?: boolean;
  active?: TreeNode;
}

export interface TreeState {
  system: HeldTree;
  department: HeldTree;
  /** The space tree is the device picker's; only its choice is held. */
  build: { active?: AnalysisObject };
}

const systemLoad = createBureauLoad('architecture/loadSystemTree', getSystemTree);
const departmentLoad = createBureauLoad('architecture/loadDepartmentTree', getDepartmentTree);

/**
 * Depth first, each parent before its children: A with children B and C, where B holds D, gives A,
 * B, D, C.
 */
const unfold = (nodes: readonly TreeNode[]): TreeNode[] => nodes.flatMap(node => [node, ...unfold(node.children ?? [])]);

/** A tree that its user loads again drops what he has chosen of it. */
function keepTree({ active }: HeldTree, { payload: nodes, meta }: ReturnType<typeof systemLoad.load.fulfilled>): HeldTree {
  // The new object has no active, so a load without isAnew clears the choice.
  if (!meta.arg?.isAnew) return { nodes, nodesLoaded: true };
  // The choice is looked up by id at any depth, so that active becomes the newly loaded node with
  // its present name and children. If that id is gone, the old node remains chosen.
  return { nodes, nodesLoaded: true, active: unfold(nodes).find(({ id }) => id === active?.id) ?? active };
}

const initialState: TreeState = { system: {}, department: {}, build: {} };

const { reducer, actions } = createSlice({
  name: 'architectureTree',
  initialState,
  reducers: {
    // An assignment yields its value, and Immer rejects a reducer that changes the draft and also
    // returns something else; void makes these arrows return undefined.
    setActiveSystem: ({ system }, { payload }: PayloadAction<TreeNode>) => void (system.active = payload),
    setActiveDepartment: ({ department }, { payload }: PayloadAction<TreeNode>) => void (department.active = payload),
    setActiveBuild: ({ build }, { payload }: PayloadAction<AnalysisObject>) => void (build.active = payload),
  },
  extraReducers: builder =>
    builder
      .addCase(systemLoad.load.fulfilled, (state, action) => void (state.system = keepTree(state.system, action)))
      .addCase(departmentLoad.load.fulfilled, (state, action) => void (state.department = keepTree(state.department, action))),
});

export const architectureTreeReducer = resetReducer(reducer);

export const {
  setActiveSystem: setActiveArchitectureSystem,
  setActiveDepartment: setActiveArchitectureDepartment,
  setActiveBuild: setActiveArchitectureBuild,
} = actions;

export const ArchitectureTreeSelector = { treeState: (state: RootState) => state.architecture.tree };

const selectorsOf = (part: 'system' | 'department') => ({
  selectNodes: (state: RootState) => ArchitectureTreeSelector.treeState(state)[part].nodes,
  selectActive: (state: RootState) => ArchitectureTreeSelector.treeState(state)[part].active,
});

/** All that hooks and screens need of one of the two trees that the server sends whole. */
export const systemTree = { ...systemLoad, ...selectorsOf('system'), setActive: setActiveArchitectureSystem };
export const departmentTree = { ...departmentLoad, ...selectorsOf('department'), setActive: setActiveArchitectureDepartment };
export type ServedTree = typeof systemTree | typeof departmentTree;
