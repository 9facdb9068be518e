import { orderBy, sumBy } from 'es-toolkit';

import type { Call } from '../../answer';
import { loadsOf, sourcesOf, usageOf } from '../../world/energy';
import { GAS, POWER, WATER, type EnergyKind } from '../../world/energyKinds';
import type { Thing } from '../../world/energyUnits';
import type { Span } from '../../world/periods';
import { askedDayType, askedKind, askedRange, askedUnit, shown } from './asked';

interface Consumption {
  name: string;
  power: number | null;
  children?: Consumption[];
}

const partsUsing = (thing: Thing, kind: EnergyKind) => thing.parts.filter(part => sourcesOf(part, kind).length);

/** So many branches still have room on a phone. */
const MOST_MACHINES = 4;
const MOST_ENDS = 12;

function largestOf(machines: Consumption[]): Consumption[] {
  if (machines.length <= MOST_MACHINES) return machines;
  const largest = orderBy(machines, ['power'], ['desc']);
  const others = largest.splice(MOST_MACHINES - 1);
  return [...largest, { name: '其他设备', power: shown(sumBy(others, ({ power }) => power ?? 0)) }];
}

/** What a thing used, and its parts down to so many levels. */
function consumptionTree(thing: Thing, kind: EnergyKind, span: Span, levels = 2): Consumption {
  const parts = levels ? partsUsing(thing, kind).map(part => consumptionTree(part, kind, span, levels - 1)) : [];
  const children = thing.parts.some(part => part.rating) ? largestOf(parts) : parts;
  return { name: thing.name, power: shown(usageOf(thing, kind, span).total), children: children.length ? children : undefined };
}

/** The mean loads from a thing to its parts. Links name their nodes, so parts of one name are told apart by what they stand in. */
function loadFlow(top: Thing, span: Span) {
  const levels = sumBy(top.parts, ({ parts }) => parts.length) > MOST_ENDS ? 1 : 2;
  const nodes: { name: string; value: number | null }[] = [];
  const links: { source: string; target: string; value: number | null }[] = [];
  const add = (thing: Thing, name: string, below: number, source?: string) => {
    const value = shown(loadsOf(thing, [span])[0]!.mean);
    nodes.push({ name, value });
    if (source) links.push({ source, target: name, value });
    for (const part of below ? partsUsing(thing, POWER) : []) {
      add(part, part.className === 'SpaceFloor' ? name + part.name : part.name, below - 1, name);
    }
  };
  add(top, top.name, levels);
  return { nodes, links };
}

/** Both areas ask for it alike. */
export function balance(call: Call) {
  const [unit, period] = [askedUnit(call, 'dwbm'), askedRange(call, askedDayType(call, 'dateType'), 'begin', 'end')];
  const kind = askedKind(call, 'subType', { water: WATER, gas: GAS }[call.text('eneType')]);
  if (!period.slices.length || !sourcesOf(unit, kind).length) return {};
  return { result: kind === POWER && call.text('item') === 'load' ? loadFlow(unit, period) : consumptionTree(unit, kind, period) };
}
