import { childrenOf, deviceUnder, equipmentOf, type Equipment } from '../equipment';
import type { User } from '../organisations';
import { modelClassOf } from './modelClasses';

export const BOOK_TREE = 'MobileDeviceManageTree';

/** A device's node has the device's id. No device has this one. */
const ROOT_ID = 1;

export const bookRoot = { id: ROOT_ID, treeviewNodeId: ROOT_ID, treeviewName: BOOK_TREE, name: '设备台账', className: '', leaf: false };

function nodeOf({ id, name, className }: Equipment) {
  const { caption, holds } = modelClassOf(className);
  // What is empty but could hold something must open, or nothing could be added to it.
  const leaf = !holds.length && !childrenOf(id).length;
  return { id, entityId: id, treeviewNodeId: id, treeviewName: BOOK_TREE, name, className, classDesc: caption, leaf };
}

export function bookNodesUnder(id: number, { orgNo }: User) {
  if (id === ROOT_ID) return equipmentOf(orgNo, 'FactoryStation').map(nodeOf);
  return deviceUnder(orgNo, id) ? childrenOf(id).map(nodeOf) : [];
}
