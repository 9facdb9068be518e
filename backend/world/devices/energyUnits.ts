import { range, sum } from 'es-toolkit';

import type { Draw } from '../energy';
import { GAS, RECLAIMED_WATER, STEAM, WATER, type EnergyKind } from '../energyKinds';
import { addEquipment, type ClassName, type DeviceBlock, type Equipment } from '../equipment';
import { feedersOf, machinesOf } from '../machines';
import { places } from '../names';
import { orgs, OrgType, type Org } from '../organisations';
import type { LoadKind } from '../plant/profiles';
import { seeded, type Chance } from '../seeded';

declare module '../equipment' {
  interface Classes {
    /** A factory, and a workshop or other part of it. */
    EnterpriseUnit: true;
    EF_YNDY: true;
    /** A factory's machine for production, for living, for the offices. */
    EF_SCYDSB: true;
    EF_SHYDSB: true;
    EF_BGYDSB: true;
    /** A complex of buildings, down to a household on one floor. */
    SpaceFactory: true;
    SpaceBuilding: true;
    SpaceFloor: true;
    SpaceRoom: true;
    /** A machine that serves a whole complex. Its use is shared out among the households, so it stands in no tree. */
    SpaceDevice: true;
    /** Of electricity, and of water or gas. */
    MeasuringPoint: true;
    WGHMeasuringPoint: true;
  }
  interface Equipment {
    /** What it uses itself, beside all that stands in it. */
    readonly draws?: readonly Draw[];
    /** The floor area in m² and the number of people that it holds or serves. */
    readonly area?: number;
    readonly heads?: number;
  }
}

/** Its meters of water are read once a night, and the app knows it by this id. */
const LATE_WATER = { orgNo: '110007', id: 772_930 };
/** It has signed for no kind of energy. */
const BARE_FACTORY = '110005';

/** What arrives of the water and gas that a meter counts. */
const PIPE_YIELD = 0.97;

type Meter = [kind: EnergyKind, load: LoadKind, capacity: number];
type Section = [name: string, machines: ClassName, feeds: string[], area: number, heads: number, meters: Meter[]];

/** The first also takes the feeders that no other names. */
// prettier-ignore
const sections: Section[] = [
  ['一号车间', 'EF_SCYDSB', [], 5200, 120, [[WATER, 'workshop', 9], [GAS, 'workshop', 60], [STEAM, 'workshop', 1.6]]],
  ['二号车间', 'EF_SCYDSB', ['二号车间'], 4300, 95, [[WATER, 'workshop', 6], [STEAM, 'machines', 0.8]]],
  ['动力站', 'EF_SCYDSB', ['空压机房', '冷却水泵', '污水处理站', '消防泵房'], 900, 14, [[WATER, 'machines', 4], [RECLAIMED_WATER, 'continuous', 5]]],
  ['仓库', 'EF_SCYDSB', ['仓储物流'], 3600, 22, []],
  ['办公楼', 'EF_BGYDSB', ['办公楼照明', '中央空调', '实验室'], 6400, 160, [[WATER, 'lighting', 1.2], [RECLAIMED_WATER, 'lighting', 0.8]]],
  ['生活区', 'EF_SHYDSB', ['食堂', '充电桩', '宿舍楼'], 3800, 180, [[WATER, 'kitchen', 4], [GAS, 'kitchen', 22]]],
];

// prettier-ignore
const buildings: [name: string, floors: number, meters: Meter[]][] = [
  ['主楼', 4, [[WATER, 'lighting', 6], [GAS, 'airConditioning', 30]]],
  ['裙楼', 3, [[WATER, 'kitchen', 5], [GAS, 'kitchen', 26]]],
];

const addMeasuringPoint = ({ id, name, orgNo }: Equipment) =>
  addEquipment({ name: `${name}电量测点`, className: 'MeasuringPoint', orgNo, parentId: id });

/** For a place that is called so; they hang on the unit, since the place may not stand yet. */
const addMeters = ({ id, orgNo }: Equipment, place: string, meters: Meter[], size: number) =>
  meters.map(([counts, load, capacity]) =>
    addEquipment({
      name: `${place}${counts.name}表`,
      className: 'WGHMeasuringPoint',
      orgNo,
      parentId: id,
      counts,
      load,
      capacity: capacity * size,
      isReadNightly: orgNo === LATE_WATER.orgNo && counts === WATER,
    }),
  );

function equipFactory({ orgNo, abbreviation }: Org, chance: Chance): void {
  const unit = addEquipment({ name: abbreviation, className: 'EnterpriseUnit', orgNo });
  const feeders = feedersOf(orgNo);
  const [first] = sections;
  for (const section of sections) {
    const [name, className, , usualArea, usualHeads, meters] = section;
    const size = 0.8 + 0.4 * chance.next();
    const room = { area: Math.round(usualArea * size), heads: Math.round(usualHeads * size) };
    const draws = addMeters(unit, name, orgNo === BARE_FACTORY ? [] : meters, size).map(({ id }) => ({ source: id, share: PIPE_YIELD }));
    const place = addEquipment({ name, className: 'EF_YNDY', orgNo, parentId: unit.id, draws, ...room });
    const own = feeders.filter(({ feeds }) => (sections.find(([, , names]) => names.includes(feeds)) ?? first) === section);
    const served = className === 'EF_SCYDSB' ? {} : room;
    for (const machine of machinesOf(own)) addEquipment({ ...machine, ...served, className, orgNo, parentId: place.id });
    addMeasuringPoint(place);
  }
}

function equipComplex({ orgNo, abbreviation }: Org, chance: Chance): void {
  const id = orgNo === LATE_WATER.orgNo ? LATE_WATER.id : undefined;
  const unit = addEquipment({ id, name: abbreviation, className: 'SpaceFactory', orgNo });
  const households = buildings.flatMap(([name, floors]) => {
    const building = addEquipment({ name, className: 'SpaceBuilding', orgNo, parentId: unit.id });
    return range(1, floors + 1).flatMap(level => {
      const floor = addEquipment({ name: `${level}层`, className: 'SpaceFloor', orgNo, parentId: building.id });
      addMeasuringPoint(floor);
      return ['东区', '中区', '西区'].map(wing => {
        const area = chance.between(110, 190) * 10;
        const room = { name: `${floor.name}${wing}`, parentId: floor.id, area, heads: Math.round(area / chance.between(20, 34)) };
        return { building: name, room, draws: new Array<Draw>() };
      });
    });
  });

  /** Among the households of the building that it is called after, or else among all. */
  const shareOut = (source: number, name: string, whole: number) => {
    const own = households.filter(({ building }) => name.startsWith(building));
    const served = own.length ? own : households;
    const weights = served.map(({ room }) => room.area * (0.4 + 1.2 * chance.next()));
    const allWeights = sum(weights);
    served.forEach(({ draws }, at) => draws.push({ source, share: (whole * weights[at]!) / allWeights }));
  };
  const feeders = feedersOf(orgNo);
  for (const { bay, feeds } of feeders) shareOut(bay.id, feeds, 1);
  for (const [name, , meters] of buildings) {
    for (const meter of addMeters(unit, name, meters, 0.8 + 0.4 * chance.next())) shareOut(meter.id, name, PIPE_YIELD);
  }
  for (const { room, draws } of households) addEquipment({ ...room, draws, className: 'SpaceRoom', orgNo });
  for (const machine of machinesOf(feeders)) addEquipment({ ...machine, className: 'SpaceDevice', orgNo, parentId: unit.id });
}

/** Where the energy of each customer goes: the sections and machines of a factory, the floors and households of any other. */
export default {
  firstId: 24_000_000,
  equip() {
    const chance = seeded(20260112);
    for (const org of orgs.values()) {
      if (org.orgType === OrgType.consumer) (places.some(place => org.orgName.endsWith(place)) ? equipComplex : equipFactory)(org, chance);
    }
  },
} satisfies DeviceBlock;
