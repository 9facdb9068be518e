/*
 * Serves the device trees level by level, together with a search and paged lists of devices. A
 * client gets a root, then sends a node back to have its children, and the node's type decides how
 * its id is read. Under some classes the children are gathered in groups that exist only as nodes,
 * not as devices. The device book has a root and children of its own, which are fetched before the
 * rules for the other trees apply.
 */
import { refuse } from '../answer';
import { rest } from '../rest';
import { BOOK_TREE, bookNodesUnder, bookRoot } from '../world/deviceBook/bookTree';
import { childrenOf, deviceUnder, equipment, equipmentUnder, wayTo, type ClassName, type Equipment } from '../world/equipment';
import type { User } from '../world/organisations';
import { measuresOf } from '../world/plant/measuresOf';
import { childrenIn, topsIn, treeViews } from '../world/treeViews';

const ROOT = '9';
const ENTITY = '0';
const CLASS_GROUP = '1';
const PROPERTY_GROUP = '2';

/** Under these, devices stand in groups: by what they are, or by what they are to the owner. */
const groups: { owner: ClassName; type: string; of: ClassName; name: string }[] = [
  { owner: 'SwitchRoom', type: CLASS_GROUP, of: 'PowerTransformer', name: '变压器' },
  { owner: 'SwitchRoom', type: CLASS_GROUP, of: 'Bay', name: '开关柜' },
  { owner: 'SwitchRoom', type: CLASS_GROUP, of: 'COMMTERM', name: '集中器' },
  { owner: 'COMMTERM', type: PROPERTY_GROUP, of: 'COMMMETER', name: '所接电表' },
  { owner: 'EpowerSystem', type: CLASS_GROUP, of: 'Inverter', name: '逆变器' },
  { owner: 'EpowerSystem', type: CLASS_GROUP, of: 'CombinerBox', name: '汇流箱' },
  { owner: 'EpowerSystem', type: CLASS_GROUP, of: 'Breaker', name: '断路器' },
  { owner: 'SwitchRoom', type: CLASS_GROUP, of: 'SCREEN', name: '屏柜' },
];

/** The part of a node that comes back when its children are asked for. */
interface Node {
  type: string;
  /**
   * For a device its own id, for a group its index in groups, so the order of that list is part of
   * what a client sends back.
   */
  id: number;
  /**
   * For a group, the device it stands under, so that its members can be found again.
   */
  entityId: number;
  treeviewName: string;
}

/**
 * Whether a node is a leaf depends on the tree in question, as childrenIn looks only there.
 */
const entityNode = (treeviewName: string, { id, name, className }: Equipment) => ({
  type: ENTITY,
  id,
  entityId: id,
  treeviewName,
  className,
  name,
  leaf: !childrenIn(treeOf(treeviewName), id).length,
});

/**
 * Goes from the root to devices and groups, and from a group to its members. A SwitchRoom with two
 * PowerTransformers and an Inverter gives one group with id 0 and the Inverter beside it; asked
 * with that group, the call filters the same children by the class of groups[0] and gives the two
 * transformers. An index that names no group gives an empty list.
 */
function nodesUnder({ type, id, entityId, treeviewName }: Node, user: User) {
  if (treeviewName === BOOK_TREE) return bookNodesUnder(id, user);
  const entity = (item: Equipment) => entityNode(treeviewName, item);
  if (type === ROOT) return topsIn(treeOf(treeviewName), user.orgNo).map(entity);
  const items = childrenIn(treeOf(treeviewName), entityId);
  if (type !== ENTITY) return items.filter(({ className }) => className === groups[id]?.of).map(entity);
  const owner = equipment().get(entityId)?.className;
  // A group appears only if the owner has a child of its class in this tree.
  const present = groups.filter(group => group.owner === owner && items.some(({ className }) => className === group.of));
  const groupNodes = present.map(group => ({
    type: group.type,
    id: groups.indexOf(group),
    entityId,
    treeviewName,
    className: '',
    name: group.name,
    leaf: false,
  }));
  return [...groupNodes, ...items.filter(({ className }) => !present.some(group => group.of === className)).map(entity)];
}

const treeOf = (treeviewName: string) => treeViews.get(treeviewName) ?? refuse(`没有设备树 ${treeviewName}`);

/** A concentrator tells only of its link. */
const isMeasured = (device?: Equipment) => !!device && Object.values(measuresOf(device)).some(({ className }) => className === 'Analog');

export default () => {
  const at = 'model-openservice/devtree/';

  rest.post(`${at}GetDevTreeRootNodes`, ({ text }) => {
    const treeviewName = text('treeviewName');
    if (treeviewName === BOOK_TREE) return { treeNodes: [bookRoot] };
    return { treeNodes: [{ type: ROOT, id: 1, entityId: 0, treeviewName, className: '', name: treeOf(treeviewName).name, leaf: false }] };
  });
  rest.post(`${at}GetDevTreeChildNodes`, ({ user, args }) => ({ treeNodes: nodesUnder(args.parentNode as Node, user) }));
  rest.post(`${at}GetDevTreeNodes`, call => {
    const device = deviceUnder(call.user.orgNo, call.number('devId'));
    return { treeNodes: device ? [entityNode(call.text('treeviewName'), device)] : [] };
  });
  rest.post(`${at}SearchUserDevList`, ({ user, text, number }) => {
    const found = equipmentUnder(user.orgNo).filter(({ name }) => name.includes(text('searchName')));
    // The call names no tree. Customer by customer, the first hits hold some of each.
    found.sort((one, other) => one.orgNo.localeCompare(other.orgNo));
    // The path joins the ids that lead to the hit's parent, each after a backslash: 3 and 8 become
    // \3\8.
    return {
      datas: found.slice(0, number('topSize', 100)).map(({ id, name, className, parentId = 0 }) => ({
        id,
        name,
        className,
        pathId: wayTo(parentId)
          .map(above => `\\${above.id}`)
          .join(''),
      })),
    };
  });
  rest.post(`${at}PaginationUserDevByClassName`, ({ user, text, number }) => {
    const parent = deviceUnder(user.orgNo, number('parentId')) ?? refuse('设备不存在或无权查看');
    const devices = childrenOf(parent.id).filter(({ className }) => className === text('className'));
    // Pages count from 0: page 2 of 20 starts at the device with index 40.
    const start = number('pageRequest') * number('pageSize');
    return { pageDatas: devices.slice(start, start + number('pageSize')).map(({ id, name, className }) => ({ id, name, className })) };
  });
  // The ids come back in the form they were sent, number or string; one that names no device is
  // dropped.
  rest.post(`${at}FilterMeasureDevs`, ({ args }) => ({
    filteredDevs: (args.filterDevs as (string | number)[]).filter(id => isMeasured(equipment().get(Number(id)))),
  }));
};
