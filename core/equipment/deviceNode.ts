export const DeviceNodeType = {
  ROOT: '9',
  /** A station, a room, a device and the like. */
  NORMAL: '0',
  /** The children of one entity that are of one class. */
  CLASS_GROUP: '1',
  /** The children of one entity that one of its properties names. */
  PRO_GROUP: '2',
} as const;

type Id = string | number;

/** A node as the service tells it. What else it tells is kept, and goes back to it with the node. */
export interface DeviceRecord {
  type: string;
  id: Id;
  /** Of a group: the entity that it belongs to. */
  entityId: Id;
  className: string;
  name?: string | null;
  leaf?: boolean | null;
  parent?: DeviceRecord | null;
  children?: readonly DeviceRecord[] | null;
}

/** A node as the store holds it: `parent` and `children` are keys. */
export interface DeviceNode extends Omit<DeviceRecord, 'parent' | 'children'> {
  key: string;
  parent?: string;
  /** Absent until they are loaded. */
  children?: string[];
}

/** How the service is told whose children are wanted. */
export interface DeviceNodeInfo extends Omit<DeviceRecord, 'parent' | 'children'> {
  expended: false;
  parent?: DeviceNodeInfo;
  children?: readonly DeviceNodeInfo[];
}

/** The tree that is meant where none is named. */
export const DefaultTreeviewName = 'DeviceManageTree';

export function getDeviceNodeKey({ type, id, entityId }: DeviceRecord) {
  const isGroup = type === DeviceNodeType.CLASS_GROUP || type === DeviceNodeType.PRO_GROUP;
  return (isGroup ? [type, id, entityId] : [type, id]).join('_');
}

export const deviceInfo2Node = (record: DeviceRecord): DeviceNode => ({
  ...record,
  parent: undefined,
  children: undefined,
  key: getDeviceNodeKey(record),
});

export const deviceNode2Info = (node: DeviceNode): DeviceNodeInfo => ({ ...node, parent: undefined, children: undefined, expended: false });

export type DeviceNodes = Record<string, DeviceNode | undefined>;

/** The service finds the children of a group through its surroundings. No node is told inside itself. */
export function describeDeviceNode(nodes: DeviceNodes, node: DeviceNode, around: readonly string[] = []): DeviceNodeInfo {
  const path = [...around, node.key];
  const describe = (key: string) => {
    const other = path.includes(key) ? undefined : nodes[key];
    return other ? [describeDeviceNode(nodes, other, path)] : [];
  };
  const info = deviceNode2Info(node);
  if (node.type === DeviceNodeType.CLASS_GROUP && node.parent !== undefined) info.parent = describe(node.parent)[0];
  if (node.type === DeviceNodeType.PRO_GROUP && node.children) info.children = node.children.flatMap(describe);
  return info;
}

/** From the top down to the node of this key, which comes last. */
export function getDeviceNodePath(nodes: DeviceNodes, key: string): DeviceNode[] {
  const path = new Set<DeviceNode>();
  // A node that the service puts below itself ends the way up.
  for (let node = nodes[key]; node && !path.has(node); node = nodes[node.parent ?? '']) path.add(node);
  return [...path].reverse();
}
