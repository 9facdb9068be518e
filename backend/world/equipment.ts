import { hasSolar, orgs, OrgType, orgsUnder, type Org } from './organisations';
import { seeded } from './seeded';

/** `EpowerSystem` is a PV station. */
export type ClassName =
  | 'FactoryStation'
  | 'SwitchRoom'
  | 'Bay'
  | 'Breaker'
  | 'PowerTransformer'
  | 'COMMTERM'
  | 'COMMMETER'
  | 'EpowerSystem'
  | 'Inverter';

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

/** Everything that the customers have in their switch rooms and on their roofs, in the order of their organisations. */
export const equipment = new Map<number, Equipment>();

const below = new Map<number | undefined, Equipment[]>();

export const childrenOf = (parentId: number): readonly Equipment[] => below.get(parentId) ?? [];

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

function equip(org: Org): void {
  const { orgNo, abbreviation } = org;
  let count = 0;
  const add = (item: Omit<Equipment, 'id' | 'orgNo'>) => {
    count += 1;
    const made = { id: Number(orgNo) * 100 + count, orgNo, ...item };
    equipment.set(made.id, made);
    below.set(made.parentId, [...childrenOf(made.parentId ?? 0), made]);
    return made;
  };
  const addBay = (parentId: number, name: string, capacity: number, root?: boolean) => {
    const bay = add({ name, className: 'Bay', parentId, capacity, root });
    add({ name: `${name.split(' ')[0]}断路器`, className: 'Breaker', parentId: bay.id, capacity });
    return bay;
  };

  const transformer = chance.pick([630, 800, 1000, 1250]);
  const station = add({ name: `${abbreviation}配电房`, className: 'FactoryStation', capacity: transformer * 2 });
  const [high, low] = ['高压室', '低压室'].map(name => add({ name, className: 'SwitchRoom', parentId: station.id }).id) as [number, number];
  const bays = [addBay(high, '10kV进线柜', transformer * 2, true)];
  for (const number of [1, 2]) {
    add({ name: `${number}号变压器`, className: 'PowerTransformer', parentId: low, capacity: transformer });
    const first = chance.between(0, consumers.length - 1);
    consumers.forEach((_, at) => {
      const name = `${number}P${at + 1} ${consumers[(first + at) % consumers.length]}`;
      bays.push(addBay(low, name, Math.round(transformer * chance.pick([0.03, 0.05, 0.08]))));
    });
  }
  const dcu = add({ name: `${abbreviation}集中器`, className: 'COMMTERM', parentId: low });
  for (const { name, capacity } of bays) {
    const identifier = String(40_000_000 + Number(orgNo) * 100 + count);
    add({ name: `${name}电表`, className: 'COMMMETER', parentId: dcu.id, capacity, identifier });
  }

  if (!hasSolar(org)) return;
  const inverters = chance.between(6, 10);
  const solar = add({ name: `${abbreviation}光伏电站`, className: 'EpowerSystem', parentId: station.id, capacity: inverters * 50 });
  add({ name: '并网断路器', className: 'Breaker', parentId: solar.id, capacity: inverters * 50 });
  for (let at = 1; at <= inverters; at += 1) add({ name: `${at}号逆变器`, className: 'Inverter', parentId: solar.id, capacity: 50 });
}

for (const org of orgs.values()) if (org.orgType === OrgType.consumer) equip(org);
