import { sumBy } from 'es-toolkit';

import { DAY, FIRST_DAY, HOUR, startOfDay, timeOf, wallClock } from '../clock';
import { addEquipment, changeEquipment, childrenOf, equipmentOf, fedFrom, type DeviceBlock, type Equipment } from '../equipment';
import { TOP_ORG } from '../organisations';
import { addEpisode } from '../plant/episodes';

declare module '../equipment' {
  interface Classes {
    CombinerBox: true;
    WeatherStation: true;
  }
  interface Equipment {
    /** How many strings of panels a combiner box gathers. */
    readonly strings?: number;
    /** A PV station whose picture, position and combiner boxes nobody has entered. */
    readonly sketchy?: boolean;
  }
}

const SKETCHY_CUSTOMER = '110005';
/** Its car park's roofs bring it to more than a page of inverters, and to more than it can use at noon. */
const CARPORT_CUSTOMER = '110009';
/** Its station was connected this year. */
const NEWEST_CUSTOMER = '120003';

/** What has not reported for some days, by customer and name. */
const silent: [orgNo: string, name: string, days: number][] = [
  ['110001', '发电副表', 3],
  ['110007', '数据采集器', 1],
  ['110009', '3号汇流箱', 2],
  ['120001', '发电副表', 5],
];

function addCarport({ id, orgNo }: Equipment): void {
  for (let number = fedFrom(id).length + 1; number <= 24; number += 1) {
    addEquipment({ name: `${number}号逆变器`, className: 'Inverter', orgNo, parentId: id, fedBy: id, capacity: 60 });
  }
  changeEquipment(id, { capacity: sumBy([...fedFrom(id)], ({ capacity = 0 }) => capacity) });
  // It was delivered with the carport, and has never been set up.
  addEpisode(addEquipment({ name: '车棚采集器', className: 'COMMTERM', orgNo, parentId: id }), { kind: 'lostLink', from: FIRST_DAY });
}

function earlyThisYear(): number {
  const newYear = timeOf(wallClock().startOf('year'));
  const spring = newYear + 76 * DAY;
  return spring < Date.now() ? spring : newYear;
}

function equipStation(station: Equipment): void {
  const { id, orgNo } = station;
  const since = orgNo === NEWEST_CUSTOMER ? earlyThisYear() : undefined;
  changeEquipment(id, { since, sketchy: orgNo === SKETCHY_CUSTOMER });
  const add = (item: Omit<Equipment, 'id' | 'orgNo'>) => addEquipment({ orgNo, parentId: id, since, ...item });

  (station.sketchy ? [] : fedFrom(id)).forEach(({ id: watches, capacity = 0 }, at) => {
    add({ name: `${at + 1}号汇流箱`, className: 'CombinerBox', watches, strings: capacity > 100 ? 16 : 10 });
  });
  add({ name: '微气象站', className: 'WeatherStation' });
  const collector = add({ name: '数据采集器', className: 'COMMTERM' });
  if (orgNo === CARPORT_CUSTOMER) addCarport(station);
  for (const name of ['发电主表', '发电副表']) {
    add({ name, className: 'COMMMETER', parentId: collector.id, watches: id, capacity: station.capacity });
  }

  for (const [, name, days] of silent.filter(([customer]) => customer === orgNo)) {
    const device = [...childrenOf(id), ...childrenOf(collector.id)].find(item => item.name === name);
    if (device) addEpisode(device, { kind: 'lostLink', from: startOfDay() - days * DAY + 10.7 * HOUR });
  }
}

/** What a PV station has besides its inverters and its grid breaker. */
export default {
  firstId: 23_000_000,
  equip: () => equipmentOf(TOP_ORG, 'EpowerSystem').forEach(equipStation),
} satisfies DeviceBlock;
