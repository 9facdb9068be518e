import { childrenOf, equipmentOf, wayTo, type ClassName, type Equipment } from './equipment';
import { gridTrees } from './grid';

/** One way to arrange the equipment as a tree. */
export interface TreeView {
  name: string;
  /** It starts with all that the user has of this class. */
  top: ClassName;
  /** It shows nothing but devices of this class, and the way to them. */
  only?: ClassName;
  /** It leaves out these classes, with all that stands in them. */
  without?: readonly ClassName[];
}

export const treeViews = new Map<string, TreeView>([
  ['DeviceManageTree', { name: '设备管理', top: 'FactoryStation' }],
  ['PhotovoltaicDeviceTree2', { name: '光伏设备', top: 'EpowerSystem' }],
  ['hdDeviceManageTree', { name: '运行设备', top: 'FactoryStation', only: 'Controller' }],
  ['ManageModelTree', { name: '管理模型', top: 'EnterpriseUnit' }],
  ['SpaceTree', { name: '建筑空间', top: 'SpaceFactory', without: ['SpaceDevice'] }],
  ...Object.entries(gridTrees),
]);

const shows = (view: TreeView, item: Equipment): boolean =>
  !view.without?.includes(item.className) &&
  (!view.only || item.className === view.only || childrenOf(item.id).some(child => shows(view, child)));

export const topsIn = (view: TreeView, orgNo: string) => equipmentOf(orgNo, view.top).filter(item => shows(view, item));

export const childrenIn = (view: TreeView, id: number) => childrenOf(id).filter(item => shows(view, item));

/** From the view's top down to a device, both included; empty if the view does not show it. */
export function wayIn(view: TreeView, device: Equipment): Equipment[] {
  const way = wayTo(device.id);
  const top = way.findIndex(({ className }) => className === view.top);
  return top >= 0 && way.slice(top).every(item => shows(view, item)) ? way.slice(top) : [];
}
