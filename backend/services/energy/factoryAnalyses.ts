/*
 * Works out a factory's electricity costs, its use by part and by purpose, comparisons with
 * earlier periods, and the losses between meters. Each query reads the unit or thing, the kind and
 * the period from the call, then asks for usage over whole spans or over the period's slices.
 * Losses are found by describing both ends of a passage as consumers, so that the same usage
 * functions serve for what enters and what leaves. All but the balance are registered as
 * operations of the factory family.
 */
import { orderBy, sumBy, uniq } from 'es-toolkit';

import type { Call } from '../../answer';
import { DAY } from '../../world/clock';
import { behind, lastReading, sourcesOf, usageOf, usagesOf } from '../../world/energy';
import { POWER, type EnergyKind } from '../../world/energyKinds';
import { unitsUnder, type EnergyUnit } from '../../world/energyUnits';
import { equipmentOf, fedFrom } from '../../world/equipment';
import { chainTo } from '../../world/organisations';
import { earlier, periodAt, sliceAt, type Span } from '../../world/periods';
import { askedDayType, askedKind, askedPeriod, askedRange, askedThing, askedUnit, shown } from './asked';
import { balance } from './balanceOf';
import { enFactory, facEnergy } from './families';
import { numbered, totalsOf } from './figures';

/** The percentage of all factories that pay less for a kWh. At most the last week counts, so that a year answers as quickly as a day. */
function priceRank(unit: EnergyUnit, { from }: Span) {
  // The span ends with the current hour and starts at most 7 days before it. For a year seen on 10
  // June it starts on 3 June; for a day it starts at midnight.
  const now = sliceAt('hour', Date.now());
  const week = { from: Math.max(from, now.from - 7 * DAY), to: now.to };
  const priceOf = (factory: EnergyUnit) => {
    const { cost, total } = usageOf(factory, POWER, week);
    // A factory without use gives 0 / 0, and NaN compares as false: it never counts as cheaper,
    // but still counts in the number of factories.
    return cost / total;
  };
  const own = priceOf(unit);
  // A factory can lie under several organisations of the chain, so duplicates are dropped before
  // counting. With 2 cheaper ones among 8 the result is 25.
  const factories = uniq(chainTo(unit.orgNo).flatMap(({ orgNo }) => unitsUnder(orgNo, 'EnterpriseUnit')));
  return shown((100 * factories.filter(factory => priceOf(factory) < own).length) / factories.length, 0);
}

function fee(call: Call) {
  const unit = askedUnit(call, 'facid');
  const period = periodAt(askedDayType(call));
  const { total, byTariff, cost, costs } = usageOf(unit, POWER, period);
  // The average price keeps four decimals, since prices for a kWh differ by less than a cent.
  const totals = { elet: shown(total), feet: shown(cost), avgdj: shown(cost / total, 4), avgdjpmpct: priceRank(unit, period) };
  return { facfee: { ...numbered('ele', byTariff), ...numbered('fee', costs), ...totals } };
}

function ranking(call: Call) {
  const [kind, period] = [askedKind(call, 'energytype'), askedPeriod(call)];
  const entries = askedUnit(call, 'facid').parts.map(part => ({ name: part.name, value: shown(usageOf(part, kind, period).total) }));
  // The filter works on the figure as shown, so parts whose use rounds to 0 are left out as well.
  return { nhpmdata: orderBy(entries, ['value'], ['desc']).filter(entry => entry.value) };
}

function itemUse(call: Call) {
  const [{ machines }, period] = [askedUnit(call, 'facid'), askedPeriod(call)];
  // Usage is read only for machines of the wanted class; the others add 0 without a query.
  const usedBy = (className: string) =>
    shown(sumBy(machines, machine => (machine.className === className ? usageOf(machine, POWER, period).total : 0)));
  return { scyd: usedBy('EF_SCYDSB'), shyd: usedBy('EF_SHYDSB'), bgyd: usedBy('EF_BGYDSB') };
}

const periodNames = { day: ['前一日', '当日'], month: ['上月', '当月'], year: ['去年', '当年'] } as const;

/** A period that still runs is set against as much of the earlier ones. */
function comparisons(call: Call) {
  const [thing, kind, grain, period] = [askedThing(call, 'sbid'), askedKind(call, 'energytype'), askedDayType(call), askedPeriod(call)];
  // Cut at the last reading, but never before the start, so a period yet to come gives an empty
  // span and not a reversed one. In June with the last reading on the 12th at 10:00, 1 June to
  // that hour is set against 1 May to 12 May at 10:00.
  const passed = { from: period.from, to: Math.max(period.from, Math.min(period.to, lastReading())) };
  const [before, present] = periodNames[grain];
  // The two `values` cover only the part that has passed, while the series shifts the full slices,
  // so the earlier curve runs on to the end of its period.
  const against = (back: typeof grain, name: string) => ({
    names: [name, present],
    values: [earlier(passed, back), passed].map(span => shown(usageOf(thing, kind, span).total)),
    series: {
      name,
      data: totalsOf(
        thing,
        kind,
        period.slices.map(slice => earlier(slice, back)),
      ),
    },
  });
  // The name says "同期" only when the period was cut short, because otherwise the whole earlier
  // period is compared.
  const [last, lastYear] = [against(grain, passed.to < period.to ? `${before}同期` : before), against('year', '去年同期')];
  const own = { name: present, data: totalsOf(thing, kind, period.slices) };
  // For a year, one step back is already last year, so `last.series` would draw the same curve
  // twice and is left out.
  return {
    thbdata: {
      hbcat: last.names,
      hbdata: last.values,
      tbcat: lastYear.names,
      tbdata: lastYear.values,
      thbcats: period.slices.map(({ label }) => label),
      thbseries: [own, ...(grain === 'year' ? [] : [last.series]), lastYear.series],
    },
  };
}

function charges(call: Call) {
  const { slices } = askedPeriod(call);
  // Use, tariff parts and cost come from one query over all slices; the index leads back to the
  // slice's label. The average price is that slice's cost over its own use.
  const devfees = usagesOf(askedThing(call, 'sbid'), POWER, slices).map(({ total, byTariff, cost }, at) => ({
    time: slices[at]!.label,
    ...numbered('data', byTariff),
    datatotal: shown(total),
    dddf: shown(cost),
    pjdj: shown(cost / total, 4),
  }));
  return { devfees };
}

/** Where a kind is lost on its way: electricity in the transformers, water and gas in the pipes behind the meters. */
function passagesOf(unit: EnergyUnit, kind: EnergyKind) {
  if (kind !== POWER) {
    // What enters is all that is behind the meter's device; what leaves is the unit's share of
    // that same device.
    return sourcesOf(unit, kind).map(({ device, share }) => ({
      name: device.name,
      into: behind(device),
      out: { draws: [{ source: device.id, share }] },
    }));
  }
  // One that has only been entered in the standing book feeds nothing.
  const feeding = equipmentOf(unit.orgNo, 'PowerTransformer').filter(({ id }) => fedFrom(id).length > 0);
  // A transformer's outgoing side is everything it feeds taken together as one consumer.
  return feeding.map(one => ({ name: one.name, into: behind(one), out: behind(...fedFrom(one.id)) }));
}

function losses(call: Call) {
  const [unit, kind, period] = [
    askedUnit(call, 'facid'),
    askedKind(call, 'energytype'),
    askedRange(call, askedDayType(call), 'kssj', 'jssj'),
  ];
  const passages = passagesOf(unit, kind);
  // Joining the draws of all passages makes one consumer of them, so the total row is worked out
  // like any other.
  const all = (end: 'into' | 'out') => ({ draws: passages.flatMap(passage => passage[end].draws) });
  // With a single passage the total would only repeat it, so the row is added from two on.
  const rows = passages.length > 1 ? [{ name: '全厂', into: all('into'), out: all('out') }, ...passages] : passages;
  const shdatas = rows.map(({ name, into, out }) => {
    // With 1000 entering and 980 leaving, the loss reads "20/2%". If nothing entered there is no
    // rate to show, and `?? 0` puts 0 in its place.
    const [entered, left] = [usageOf(into, kind, period).total, usageOf(out, kind, period).total];
    return {
      name,
      jxele: shown(entered),
      cxele: shown(left),
      xsl: `${shown(entered - left)}/${shown((100 * (entered - left)) / entered) ?? 0}%`,
      cats: period.slices.map(({ label }) => label),
      jxdatas: totalsOf(into, kind, period.slices),
      cxdatas: totalsOf(out, kind, period.slices),
    };
  });
  return { shdatas: period.slices.length ? shdatas : [] };
}

export default () => {
  facEnergy({
    querygcfee: fee,
    querynhpm: ranking,
    queryfxyd: itemUse,
    querythbfx: comparisons,
    querydevfees: charges,
    queryshdatas: losses,
  });
  enFactory('sankey', balance);
};
