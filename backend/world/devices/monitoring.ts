/*
 * Adds cabinets, fault indicators and field controllers to the factory stations that the equipment
 * table already holds, then seeds troubles for each station. A station's devices are grouped by
 * class twice: first to find what the new ones belong beside, and again after the additions, so
 * that seedTroubles receives those too. Ids come from the table's running counter, so the order of
 * the calls decides them.
 */
import { groupBy } from 'es-toolkit';

import { addEquipment, allBelow, equipment, type DeviceBlock, type Equipment } from '../equipment';
import type { LoadKind } from '../plant/profiles';
import { seedTroubles } from '../plant/seedTroubles';

declare module '../equipment' {
  interface Classes {
    /** A cabinet. */
    SCREEN: true;
    FaultIndicator: true;
    /** A machine that is read through its field controller. */
    Controller: true;
  }
}

/** The customer whose low-voltage room has grown beyond twenty bays. */
const GROWN_CUSTOMER = '110001';

// prettier-ignore
const extension: [name: string, load: LoadKind, capacity: number][] = [
  ['三号车间', 'workshop', 60], ['喷涂线', 'machines', 45], ['实验室', 'lighting', 20], ['宿舍楼', 'kitchen', 30], ['消防泵房', 'continuous', 8],
];

/** Each drives the first feeder of its kind. */
const controlled: [name: string, load: LoadKind][] = [
  ['空调主机', 'airConditioning'],
  ['动力机组', 'machines'],
  ['循环泵组', 'continuous'],
];

/**
 * Groups keep the depth-first order of allBelow, so transformers[1] is the one added second. A
 * class without devices has no key, hence the defaults where this is destructured.
 */
const devicesIn = (station: Equipment) => groupBy(allBelow(station), ({ className }) => className);

function extend({ orgNo, id: fedBy, parentId }: Equipment, dcu: Equipment): void {
  extension.forEach(([consumer, load, capacity], at) => {
    // The second transformer already feeds 2P1 to 2P10, so at = 0 gives 2P11 and the fifth
    // consumer gets 2P15.
    const place = `2P${at + 11}`;
    const { id, name } = addEquipment({ name: `${place} ${consumer}`, className: 'Bay', orgNo, parentId, fedBy, load, capacity });
    const watcher = { orgNo, watches: id, capacity };
    addEquipment({ ...watcher, name: `${place}断路器`, className: 'Breaker', parentId: id });
    addEquipment({ ...watcher, name: `${name}电表`, className: 'COMMMETER', parentId: dcu.id });
  });
}

function equipStation(station: Equipment): void {
  const { orgNo } = station;
  const { Bay: bays = [], PowerTransformer: transformers = [], COMMTERM: [dcu] = [] } = devicesIn(station);
  // The new device stands in the same room as what it watches, not inside it. Where nothing was
  // found to watch, none is added.
  const addBeside = (watched: Equipment | undefined, className: Equipment['className'], name: string) =>
    watched && addEquipment({ name, className, orgNo, parentId: watched.parentId, watches: watched.id });

  const incoming = bays.find(({ root }) => root);
  addBeside(incoming, 'SCREEN', '计量屏');
  addBeside(incoming, 'FaultIndicator', '10kV进线故障指示仪');
  transformers.forEach((transformer, at) => addBeside(transformer, 'SCREEN', `${at + 1}号低压总屏`));
  for (const [name, kind] of controlled) {
    const feeder = bays.find(({ load }) => load === kind);
    addBeside(feeder, 'Controller', name);
  }
  if (orgNo === GROWN_CUSTOMER && transformers[1] && dcu) extend(transformers[1], dcu);
}

/** What watches over the stations, and all that it has found wrong. */
export default {
  firstId: 21_000_000,
  equip() {
    for (const station of [...equipment().values()].filter(({ className }) => className === 'FactoryStation')) {
      equipStation(station);
      seedTroubles(station.orgNo, devicesIn(station));
    }
  },
} satisfies DeviceBlock;
