import { orgs, OrgType, orgsUnder, type Org } from './organisations';
import { seeded } from './seeded';

export type ClassName = 'FactoryStation' | 'Bay' | 'PowerTransformer' | 'COMMTERM' | 'COMMMETER';

export interface Equipment {
  id: number;
  name: string;
  className: ClassName;
  orgNo: string;
  /** What it stands in or hangs on. */
  parentId?: number;
  /** In kW for what carries load, in kVA for a transformer or a whole station. */
  capacity?: number;
  /** The bay through which all power of a station comes in. */
  root?: boolean;
  /** What is printed on a meter. */
  identifier?: string;
}

/** Everything that the customers have in their switch rooms, in the order of their organisations. */
export const equipment = new Map<number, Equipment>();

export const childrenOf = (parentId: number) => [...equipment.values()].filter(item => item.parentId === parentId);

/** What an organisation and those under it have of one class. */
export function equipmentOf(orgNo: string, className: ClassName) {
  const under = new Set(orgsUnder(orgNo).map(org => org.orgNo));
  return [...equipment.values()].filter(item => item.className === className && under.has(item.orgNo));
}

/** The way from a station down to a device, both included. */
export function wayTo(id: number): Equipment[] {
  const item = equipment.get(id);
  return item ? [...wayTo(item.parentId ?? 0), item] : [];
}

const chance = seeded(20260102);
const consumers = ['空压机房', '中央空调', '一号车间', '二号车间', '办公楼照明', '污水处理站', '充电桩', '食堂', '冷却水泵', '仓储物流'];

function equip({ orgNo, abbreviation }: Org): void {
  let count = 0;
  const add = (item: Omit<Equipment, 'id' | 'orgNo'>) => {
    count += 1;
    const made = { id: Number(orgNo) * 100 + count, orgNo, ...item };
    equipment.set(made.id, made);
    return made;
  };

  const transformer = chance.pick([630, 800, 1000, 1250]);
  const station = add({ name: `${abbreviation}配电房`, className: 'FactoryStation', capacity: transformer * 2 });
  const inside = { parentId: station.id };
  const bays = [add({ ...inside, name: '10kV进线柜', className: 'Bay', capacity: transformer * 2, root: true })];
  for (const number of [1, 2]) {
    add({ ...inside, name: `${number}号变压器`, className: 'PowerTransformer', capacity: transformer });
    const first = chance.between(0, consumers.length - 1);
    for (const at of [0, 1, 2]) {
      const name = `${number}P${at + 1} ${consumers[(first + at) % consumers.length]}`;
      bays.push(add({ ...inside, name, className: 'Bay', capacity: Math.round(transformer * chance.pick([0.1, 0.15, 0.25])) }));
    }
  }
  const dcu = add({ ...inside, name: `${abbreviation}集中器`, className: 'COMMTERM' });
  for (const { name, capacity } of bays) {
    const identifier = String(40_000_000 + Number(orgNo) * 100 + count);
    add({ parentId: dcu.id, name: `${name}电表`, className: 'COMMMETER', capacity, identifier });
  }
}

for (const org of orgs.values()) if (org.orgType === OrgType.consumer) equip(org);
