/*
 * Builds the station of each consumer organisation: its rooms, bays, transformers and meters and,
 * for some, a PV station. Three links tie the devices together: parentId for where one stands,
 * fedBy for the way of the power, and watches for what a breaker or meter belongs to. Parents come
 * before their children, because addEquipment throws on an unknown parent. Blocks with a higher
 * firstId find these devices in place and build on them.
 */
import { addEquipment, type DeviceBlock, type Equipment } from '../equipment';
import { places } from '../names';
import { hasLongNames, hasSolar, orgs, OrgType, type Org } from '../organisations';
import type { LoadKind } from '../plant/profiles';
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

type Consumer = [name: string, load: LoadKind];

// prettier-ignore
const inFactories: Consumer[] = [
  ['空压机房', 'machines'], ['中央空调', 'airConditioning'], ['一号车间', 'workshop'], ['二号车间', 'workshop'], ['办公楼照明', 'lighting'],
  ['污水处理站', 'continuous'], ['充电桩', 'charging'], ['食堂', 'kitchen'], ['冷却水泵', 'machines'], ['仓储物流', 'workshop'],
];

// prettier-ignore
const inBuildings: Consumer[] = [
  ['电梯', 'workshop'], ['中央空调', 'airConditioning'], ['主楼动力', 'workshop'], ['裙楼空调', 'airConditioning'], ['办公楼照明', 'lighting'],
  ['数据机房', 'continuous'], ['充电桩', 'charging'], ['食堂', 'kitchen'], ['生活水泵', 'machines'], ['地下车库', 'continuous'],
];

function equipCustomer(org: Org, chance: Chance): void {
  const { orgNo, orgName, abbreviation } = org;
  const consumers = places.some(place => orgName.endsWith(place)) ? inBuildings : inFactories;
  let count = 0;
  const add = (item: Omit<Equipment, 'id' | 'orgNo'>) => {
    // Ids follow the order of the calls, so a device put in the middle renumbers those after it.
    // With 10 inverters the count reaches 5 + 2 × 21 + 1 + 21 + 12 = 81, within the 99 that two
    // digits allow.
    count += 1;
    return addEquipment({ id: Number(orgNo) * 100 + count, orgNo, ...item });
  };
  const addBay = (item: Omit<Equipment, 'id' | 'orgNo' | 'className'>) => {
    const bay = add({ ...item, className: 'Bay' });
    // A feeder named "1P3 食堂" gives "1P3断路器"; "10kV进线柜" has no space, so its whole name is kept.
    add({ name: `${bay.name.split(' ')[0]}断路器`, className: 'Breaker', parentId: bay.id, watches: bay.id, capacity: bay.capacity });
    return bay;
  };

  const site = hasLongNames(org) ? '一期生产厂房东侧' : '';
  const size = chance.pick([630, 800, 1000, 1250]);
  const station = add({ name: `${abbreviation}配电房`, className: 'FactoryStation', capacity: size * 2 });
  const [high, low] = ['高压室', '低压室'].map(name => add({ name, className: 'SwitchRoom', parentId: station.id }).id);
  const incoming = addBay({ name: '10kV进线柜', parentId: high, capacity: size * 2, root: true });
  const bays = [incoming];
  for (const number of [1, 2]) {
    const transformer = add({
      name: `${site}${number}号变压器`,
      className: 'PowerTransformer',
      parentId: low,
      fedBy: incoming.id,
      capacity: size,
    });
    const first = chance.between(0, consumers.length - 1);
    // Both transformers feed the same ten consumers, each from its own drawn starting point: in a
    // factory, first = 3 puts 二号车间 at P1 and 空压机房 at P8.
    [...consumers.slice(first), ...consumers.slice(0, first)].forEach(([name, load], at) => {
      const capacity = Math.round(size * chance.pick([0.03, 0.05, 0.08]));
      bays.push(addBay({ name: `${number}P${at + 1} ${site}${name}`, parentId: low, fedBy: transformer.id, load, capacity }));
    });
  }
  const dcu = add({ name: `${abbreviation}集中器`, className: 'COMMTERM', parentId: low });
  for (const { id, name, capacity } of bays) {
    add({ name: `${name}电表`, className: 'COMMMETER', parentId: dcu.id, watches: id, capacity });
  }

  if (!hasSolar(org)) return;
  const inverters = chance.between(6, 10);
  // The larger roofs yield more than their customers use on a fine weekend.
  const each = /[39]$/.test(orgNo) ? 110 : 50;
  const capacity = inverters * each;
  const solar = add({ name: `${abbreviation}光伏电站`, className: 'EpowerSystem', parentId: station.id, fedBy: incoming.id, capacity });
  // It has no fedBy, so fedFrom(solar.id) gives the inverters alone, which solar.ts counts to
  // number further ones and to add combiner boxes.
  add({ name: '并网断路器', className: 'Breaker', parentId: solar.id, watches: solar.id, capacity });
  for (let at = 1; at <= inverters; at += 1) {
    add({ name: `${at}号逆变器`, className: 'Inverter', parentId: solar.id, fedBy: solar.id, capacity: each });
  }
}

/** Every customer's station, from the incoming bay to the meters and the roof. An id is the customer's number and two digits. */
export default {
  firstId: 11_000_000,
  equip() {
    // All customers draw from this one sequence, so an extra draw for an early one changes the
    // sizes and loads of those after it.
    const chance = seeded(20260102);
    for (const org of orgs.values()) if (org.orgType === OrgType.consumer) equipCustomer(org, chance);
  },
} satisfies DeviceBlock;
