import { useCallback, type ReactElement } from 'react';

import type { Id } from '~/core/api/replyParts';
import type { TreeNodeRenderProps } from '~/core/kit/tree/TreeList';
import { usePicker } from '~/core/pick/pickerAnswer';
import type { TreeNodeDescriptor } from '~/core/tree/descriptor';
import type { TreeNodeState } from '~/core/tree/TreeNodeState';
import type { TreeState } from '~/core/tree/TreeState';

import { DefaultTreeviewName, type DeviceNode } from './deviceNode';

type Row = TreeNodeDescriptor<DeviceNode>;
type RowState = TreeNodeState<DeviceNode>;

/** Keeps a row (true), replaces it, or leaves it out. */
export type TransformDeviceRow = (row: Row, parent?: RowState) => Row | boolean | null | undefined;

/** The node of this key, or that of an entity, stands alone at the top. */
export type DeviceTreeRoot = string | { entityId: Id; className: string };

/** What a form or a record keeps of a device that was picked. */
export interface EarlierDevice {
  entityId: Id;
  name?: string | null;
  className?: string;
}

export interface PickDeviceOptions {
  treeviewName?: string;
  title?: string;
  multiple?: boolean;
  /** A class name, several, or a test; any row unless given. */
  pickable?: string | readonly string[] | ((node: RowState) => boolean);
  /** Of several, one given as a record comes back as it is, also where the tree has not reached its node. */
  defaultPickedDeviceIds?: readonly (Id | EarlierDevice)[];
  root?: DeviceTreeRoot;
  /** Whatever turns out to have nothing below it loses its arrow. */
  leafIfNoChildren?: boolean;
  transform?: TransformDeviceRow;
  renderNode?: (row: TreeNodeRenderProps<DeviceNode> & { pickable: boolean; match?: string }) => ReactElement | null;
  /** Whether a search starts out hiding the rest of the tree; true unless given. */
  defaultFilterSearchResult?: boolean;
  /** Runs when the picker opens. What it gives, or hands to the function it gets, is laid over the options. */
  initializer?: (setParams: (partial: Partial<PickDeviceOptions>) => void) => unknown;
  /** The tree shows while the initializer still runs. */
  initialized?: boolean;
}

/** A node of the tree; of an earlier pick that the tree has not reached, what was given. */
export type PickedDevice = EarlierDevice & Partial<DeviceNode>;

export interface PickedDevices {
  type: 'Picked';
  /** In the order of picking. */
  nodes: PickedDevice[];
  /** The picker's tree, to be read before the picker has closed. */
  readonly state?: TreeState<DeviceNode>;
}

/** Lets the user pick one device or several on a screen of its own. */
export function usePickDevice() {
  const pick = usePicker<PickedDevices, PickDeviceOptions>('PickDevice');
  return useCallback((options: Parameters<typeof pick>[0] = {}) => pick({ treeviewName: DefaultTreeviewName, ...options }), [pick]);
}
