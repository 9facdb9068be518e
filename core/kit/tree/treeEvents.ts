import type { TreeNodeState } from '~/core/tree/TreeNodeState';

export interface Preventable {
  readonly defaultPrevented: boolean;
  /** Keeps the change from being made. */
  preventDefault: () => void;
}

export interface TreeExpandEvent<D = unknown> extends Preventable {
  nextExpandedKeys: readonly string[];
  prevExpandedKeys: readonly string[];
  node: TreeNodeState<D>;
  expanded: boolean;
}

export interface TreeSelectEvent<D = unknown> extends Preventable {
  nextSelectedKeys: readonly string[];
  prevSelectedKeys: readonly string[];
  node: TreeNodeState<D>;
  selected: boolean;
}

export interface TreeCheckEvent<D = unknown> extends Preventable {
  nextCheckedKeys: readonly string[];
  preCheckedKeys: readonly string[];
  node: TreeNodeState<D>;
  checked: boolean;
}

export function assignPreventDefaultEvent<E extends object>(event: E): E & Preventable {
  let defaultPrevented = false;
  return Object.defineProperties(event as E & Preventable, {
    defaultPrevented: { get: () => defaultPrevented },
    preventDefault: { value: () => void (defaultPrevented = true) },
  });
}
