import { groupBy, sumBy } from 'es-toolkit';

import { demoTable } from './demoTable';
import { behind, sourcesOf, type Consumer, type Draw } from './energy';
import { energyKinds, type EnergyKind } from './energyKinds';
import { childrenOf, equipment, wayTo, type ClassName, type Equipment } from './equipment';
import { feedersOf } from './machines';
import { places } from './names';
import { chainTo } from './organisations';

/** Anything that a screen may ask the use of. Its parts add up to it; but of a factory's section, the machines use electricity alone. */
export interface Thing extends Consumer {
  readonly id: string;
  readonly name: string;
  readonly className: ClassName | 'Asset_OneSort' | 'Asset_TwoSort' | 'Dept';
  readonly orgNo: string;
  readonly parts: readonly Thing[];
  /** In m², and people; both 0 for a machine of production. */
  readonly area: number;
  readonly heads: number;
  /** The rated power in kW of a machine, else 0. */
  readonly rating: number;
}

/** A customer: a factory, whose parts are sections with machines, or a complex, whose parts are buildings, floors and households. */
export interface EnergyUnit extends Thing {
  readonly kinds: readonly EnergyKind[];
  /** Each of these three lists adds up to the unit's electricity. A factory has only the first. */
  readonly machines: readonly Thing[];
  readonly items: readonly Thing[];
  readonly departments: readonly Thing[];
}

export type UnitClass = 'EnterpriseUnit' | 'SpaceFactory';

/** The systems of a complex by their level, each with the feeders that are its second-level items. */
const systems: [level: number, name: string, feeds: string[]][] = [
  [10, '暖通系统', ['中央空调', '裙楼空调']],
  [20, '照明插座', ['办公楼照明', '地下车库']],
  [30, '动力系统', ['电梯', '主楼动力', '生活水泵']],
  [40, '特殊用电', ['数据机房', '食堂', '充电桩']],
];

/** In the order of `places`; four each, since the charts' colours repeat from the fifth on. */
const departmentNames = [
  '物业管理部 招商运营部 会展中心 商业管理部',
  '园区管委会 孵化中心 中试基地 后勤保障部',
  '门诊部 住院部 医技科 行政后勤部',
  '机电学院 信息学院 图书馆 后勤处',
  '研发一部 研发二部 测试中心 综合管理部',
];

const placeClasses = new Set<ClassName>(['EF_YNDY', 'SpaceBuilding', 'SpaceFloor', 'SpaceRoom']);
const machineClasses = new Set<Thing['className']>(['EF_SCYDSB', 'EF_SHYDSB', 'EF_BGYDSB', 'SpaceDevice']);

const merged = (draws: Draw[]) =>
  Object.values(groupBy(draws, ({ source }) => source)).map(same => ({ source: same[0]!.source, share: sumBy(same, draw => draw.share) }));

const sumOfAll = (parts: readonly Thing[], own: readonly Draw[] = []) => ({
  draws: merged([...own, ...parts.flatMap(({ draws }) => draws)]),
  area: sumBy(parts, ({ area }) => area),
  heads: sumBy(parts, ({ heads }) => heads),
  rating: 0,
});

function thingOf({ id, name, className, orgNo, draws, area, heads, capacity = 0 }: Equipment): Thing {
  const parts = childrenOf(id)
    .filter(child => child.className !== 'SpaceDevice' && (placeClasses.has(child.className) || machineClasses.has(child.className)))
    .map(thingOf);
  const all = sumOfAll(parts, draws);
  return { ...all, id: String(id), name, className, orgNo, parts, area: area ?? all.area, heads: heads ?? all.heads, rating: capacity };
}

/** A thing and all below it. */
export const within = (thing: Thing): Thing[] => [thing, ...thing.parts.flatMap(within)];

function itemsOf({ orgNo, area, heads }: Thing): Thing[] {
  const feeders = groupBy(feedersOf(orgNo), ({ feeds }) => feeds);
  const common = { orgNo, area, heads, rating: 0 };
  return systems.map(([level, name, feeds]) => {
    const parts = feeds.map((fed, at): Thing => {
      const { draws } = behind(...(feeders[fed] ?? []).map(({ bay }) => bay));
      return { ...common, draws, id: `${orgNo}_${level + at + 1}`, name: fed, className: 'Asset_TwoSort', parts: [] };
    });
    return { ...sumOfAll(parts), ...common, id: `${orgNo}_${level}`, name, className: 'Asset_OneSort', parts };
  });
}

function departmentsOf(unit: Thing): Thing[] {
  const households = within(unit).filter(({ className }) => className === 'SpaceRoom');
  const names = departmentNames[places.findIndex(place => unit.name.endsWith(place))]?.split(' ') ?? [];
  return names.map((name, at) => ({
    ...sumOfAll(households.filter((_, index) => index % names.length === at)),
    id: `${unit.orgNo}-${at + 1}`,
    name,
    className: 'Dept',
    orgNo: unit.orgNo,
    parts: [],
  }));
}

function unitOf(top: Equipment): EnergyUnit {
  const unit = thingOf(top);
  const isComplex = top.className === 'SpaceFactory';
  const used = energyKinds.filter(kind => sourcesOf(unit, kind).length);
  return {
    ...unit,
    // Electricity alone makes no energy contract.
    kinds: used.length > 1 ? used : [],
    machines: (isComplex ? childrenOf(top.id).map(thingOf) : within(unit)).filter(({ className }) => machineClasses.has(className)),
    items: isComplex ? itemsOf(unit) : [],
    departments: isComplex ? departmentsOf(unit) : [],
  };
}

const isUnit = ({ className }: Equipment) => className === 'EnterpriseUnit' || className === 'SpaceFactory';

/** A node of the energy trees, and so nothing that stands in a switch room. */
export const isOfEnergyModel = ({ id }: Equipment) => wayTo(id).some(isUnit);

const table = demoTable(() => {
  const units = [...equipment().values()].filter(isUnit).map(unitOf);
  const things = units.flatMap(unit => [...within(unit), ...unit.machines, ...unit.items.flatMap(within), ...unit.departments]);
  return { byOrg: new Map(units.map(unit => [unit.orgNo, unit])), byId: new Map(things.map(thing => [thing.id, thing])) };
});

const belongsTo = (orgNo: string, thing: Thing) => chainTo(thing.orgNo).some(org => org.orgNo === orgNo);

/** The factories or the complexes of an organisation and of those under it. */
export const unitsUnder = (orgNo: string, unitClass: UnitClass) =>
  [...table().byOrg.values()].filter(unit => unit.className === unitClass && belongsTo(orgNo, unit));

/** The unit that a customer is. */
export const unitOfOrg = (orgNo: string) => table().byOrg.get(orgNo);

/** A unit, or any part, machine, item or department of one, if it belongs to an organisation or to one under it. */
export function thingUnder(orgNo: string, id: string): Thing | undefined {
  const thing = table().byId.get(id);
  return thing && belongsTo(orgNo, thing) ? thing : undefined;
}
