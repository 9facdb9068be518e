import { addEquipment, type DeviceBlock, type Equipment } from '../equipment';
import { hasSolar, orgs, OrgType, type Org } from '../organisations';
import { seeded, type Chance } from '../seeded';

declare module '../equipment' {
  interface Classes {
    FactoryStation: true;
    SwitchRoom: true;
    Bay: true;
    Breaker: true;
    PowerTransformer: true;
    COMMTERM: true;
    COMMMETER: true;
    /** A PV station. */
    EpowerSystem: true;
    Inverter: true;
  }
}

const consumers = ['空压机房', '中央空调', '一号车间', '二号车间', '办公楼照明', '污水处理站', '充电桩', '食堂', '冷却水泵', '仓储物流'];

function equipCustomer(org: Org, chance: Chance): void {
  const { orgNo, abbreviation } = org;
  let count = 0;
  const add = (item: Omit<Equipment, 'id' | 'orgNo'>) => {
    count += 1;
    return addEquipment({ id: Number(orgNo) * 100 + count, orgNo, ...item });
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

/** Every customer's station, from the incoming bay to the meters and the roof. An id is the customer's number and two digits. */
export default {
  firstId: 11_000_000,
  equip() {
    const chance = seeded(20260102);
    for (const org of orgs.values()) if (org.orgType === OrgType.consumer) equipCustomer(org, chance);
  },
} satisfies DeviceBlock;
