import { refuse, type Call } from '../answer';
import { rest } from '../rest';
import { childrenOf, equipment, equipmentOf, wayTo, type ClassName, type Equipment } from '../world/equipment';
import { orgsUnder, type User } from '../world/organisations';

const ROOT = '9';
const ENTITY = '0';
const CLASS_GROUP = '1';
const PROPERTY_GROUP = '2';

/** Each tree starts with all that the user has of one class. */
const trees: Record<string, { name: string; top: ClassName; without?: ClassName[] }> = {
  DeviceManageTree: { name: '设备管理', top: 'FactoryStation' },
  PhotovoltaicDeviceTree2: { name: '光伏设备', top: 'EpowerSystem' },
  hdDeviceManageTree: { name: '运行设备', top: 'SwitchRoom', without: ['COMMTERM', 'Breaker'] },
};

/** Under these, devices stand in groups: by what they are, or by what they are to the owner. */
const groups: { owner: ClassName; type: string; of: ClassName; name: string }[] = [
  { owner: 'SwitchRoom', type: CLASS_GROUP, of: 'PowerTransformer', name: '变压器' },
  { owner: 'SwitchRoom', type: CLASS_GROUP, of: 'Bay', name: '开关柜' },
  { owner: 'SwitchRoom', type: CLASS_GROUP, of: 'COMMTERM', name: '集中器' },
  { owner: 'COMMTERM', type: PROPERTY_GROUP, of: 'COMMMETER', name: '所接电表' },
  { owner: 'EpowerSystem', type: CLASS_GROUP, of: 'Inverter', name: '逆变器' },
  { owner: 'EpowerSystem', type: CLASS_GROUP, of: 'Breaker', name: '断路器' },
];

/** The part of a node that comes back when its children are asked for. */
interface Node {
  type: string;
  id: number;
  entityId: number;
  treeviewName: string;
}

const below = (treeviewName: string, id: number) =>
  childrenOf(id).filter(({ className }) => !trees[treeviewName]?.without?.includes(className));

const entityNode = (treeviewName: string, { id, name, className }: Equipment) => ({
  type: ENTITY,
  id,
  entityId: id,
  treeviewName,
  className,
  name,
  leaf: !below(treeviewName, id).length,
});

function nodesUnder({ type, id, entityId, treeviewName }: Node, user: User) {
  const entity = (item: Equipment) => entityNode(treeviewName, item);
  if (type === ROOT) return equipmentOf(user.orgNo, treeOf(treeviewName).top).map(entity);
  const items = below(treeviewName, entityId);
  if (type !== ENTITY) return items.filter(({ className }) => className === groups[id]?.of).map(entity);
  const owner = equipment().get(entityId)?.className;
  const present = groups.filter(group => group.owner === owner && items.some(({ className }) => className === group.of));
  if (!present.length) return items.map(entity);
  return present.map(group => ({
    type: group.type,
    id: groups.indexOf(group),
    entityId,
    treeviewName,
    className: '',
    name: group.name,
    leaf: false,
  }));
}

const treeOf = (treeviewName: string) => trees[treeviewName] ?? refuse(`没有设备树 ${treeviewName}`);

function deviceOf({ user, number }: Call, name: string) {
  const item = equipment().get(number(name));
  return item && orgsUnder(user.orgNo).some(({ orgNo }) => orgNo === item.orgNo) ? item : undefined;
}

const measured: ClassName[] = ['Bay', 'Breaker', 'PowerTransformer', 'COMMMETER', 'EpowerSystem', 'Inverter'];

export default () => {
  const at = 'model-openservice/devtree/';

  rest.post(`${at}GetDevTreeRootNodes`, ({ text }) => {
    const treeviewName = text('treeviewName');
    return { treeNodes: [{ type: ROOT, id: 1, entityId: 0, treeviewName, className: '', name: treeOf(treeviewName).name, leaf: false }] };
  });
  rest.post(`${at}GetDevTreeChildNodes`, ({ user, args }) => ({ treeNodes: nodesUnder(args.parentNode as Node, user) }));
  rest.post(`${at}GetDevTreeNodes`, call => {
    const device = deviceOf(call, 'devId');
    return { treeNodes: device ? [entityNode(call.text('treeviewName'), device)] : [] };
  });
  rest.post(`${at}SearchUserDevList`, ({ user, text, number }) => {
    const under = new Set(orgsUnder(user.orgNo).map(({ orgNo }) => orgNo));
    const found = [...equipment().values()].filter(({ name, orgNo }) => under.has(orgNo) && name.includes(text('searchName')));
    return {
      datas: found.slice(0, number('topSize', 100)).map(({ id, name, parentId = 0 }) => ({
        id,
        name,
        pathId: wayTo(parentId)
          .map(above => `\\${above.id}`)
          .join(''),
      })),
    };
  });
  rest.post(`${at}FilterMeasureDevs`, ({ args }) => ({
    filteredDevs: (args.filterDevs as (string | number)[]).filter(id => {
      const device = equipment().get(Number(id));
      return device && measured.includes(device.className);
    }),
  }));
};
