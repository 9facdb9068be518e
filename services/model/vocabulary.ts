import type { DeviceRecord } from '~/core/equipment/deviceNode';

export type Id = string | number;

/** Stands for the top level wherever a level is known by its parent. */
export const RootNodeKey = '__root';
export const DefaultTreeviewName = 'MobileDeviceManageTree';
/** Where a form keeps the states of its fields among its values. It is never sent. */
export const PrivateFieldsStateKeyOfForm = '__state';

/** The values of an entity by component name, with its `ID`, `CLASSNAME` and `name`. */
export type ValueMap = Record<string, unknown>;

export interface TreeNode extends DeviceRecord {
  classDesc?: string | null;
  /** What the user's rights at the node are asked by. */
  treeviewNodeId?: Id | null;
}

/** A node as the store holds it: it knows its relatives by their ids. */
export interface StoredNode extends Omit<TreeNode, 'parent' | 'children'> {
  parent?: string;
  /** Absent until they are loaded. */
  children?: string[];
}

/** What the user may do at a node. */
export interface TreeviewNodeContext {
  readEnabled?: true;
  modifyEnabled?: true;
  removeEnabled?: true;
  addibleSubClasses: { className: string; name: string }[];
}

/** Names an entity that exists, or the place and source of one that is to be. */
export interface EntityRequest {
  className?: string;
  entityId?: Id;
  parentId?: Id;
  parentClassName?: string;
  sourceEntityId?: Id;
}

/** Ids are unique across classes. */
export const getEntityKey = (_className: string | undefined, entityId: Id | undefined) => String(entityId);

export const getEntityInitialKey = ({ className, entityId, parentId, parentClassName, sourceEntityId }: EntityRequest) =>
  [className, entityId, parentId, parentClassName, sourceEntityId].map(part => part ?? 'none').join('_');

/** The key of the caption that goes with a code. */
export const getDisplayFiledName = (name: string) => `${name}_convertvalue`;

export const getEntityName = (values: ValueMap | undefined) => (values?.name == null ? undefined : String(values.name));

export const getFieldStateName = (name: string, key?: string) => [PrivateFieldsStateKeyOfForm, name, ...(key ? [key] : [])].join('.');

export function getClearEntity(values: ValueMap): ValueMap {
  if (!(PrivateFieldsStateKeyOfForm in values)) return values;
  const { [PrivateFieldsStateKeyOfForm]: _states, ...clear } = values;
  return clear;
}
