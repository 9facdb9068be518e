/*
 * Answers the analysis calls for buildings: shares, rankings, comparisons, fees, targets and an
 * assessment against all complexes. Each handler reads its subject and period through the `asked`
 * helpers, which refuse what the user may not see, has the figures computed elsewhere, and renames
 * them to the fields of its reply. Several calls differ just in the argument that carries the id,
 * so `comparison` and `fees` take its name and return the handler.
 */
import { mean, median, orderBy } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { usageOf, usagesOf } from '../../world/energy';
import { POWER, WATER } from '../../world/energyKinds';
import { unitsUnder } from '../../world/energyUnits';
import { TOP_ORG } from '../../world/organisations';
import { earlier, sliceAt } from '../../world/periods';
import { askedKind, askedPeriod, askedThing, askedUnit, shown } from './asked';
import { balance } from './balanceOf';
import { comparisonOf, indicatorsOf, percentOver, rankingOf, sharesOf } from './buildingViews';
import { enBuild, spaceEnergy } from './families';
import { ADVANCED, numbered } from './figures';

/**
 * Splits a ranking into names and values that belong together by position. The suffix lets several
 * rankings share one object.
 */
const pairOf = (ranking: ReturnType<typeof rankingOf>, suffix = '') => ({
  [`cats${suffix}`]: ranking.map(({ name }) => name),
  [`datas${suffix}`]: ranking.map(({ value }) => value),
});

/**
 * Ranks the parts three ways: by plain use, by area and by heads, under the suffixes 1, 2 and 3.
 */
function householdRanking(call: Call) {
  const [{ parts }, period] = [askedThing(call, 'sbid'), askedPeriod(call)];
  const ranked = (per?: 'area' | 'heads') => rankingOf(parts, POWER, period, per);
  const fhynpm = { ...pairOf(ranked(), '1'), ...pairOf(ranked('area'), '2'), ...pairOf(ranked('heads'), '3') };
  return period.slices.length ? { fhynpm } : {};
}

/**
 * An item's id joins the unit's `orgNo` and the code asked for: "12" and "3" give "12_3". The
 * ranking is of the parts of that item.
 */
function itemRanking(call: Call) {
  const { items, orgNo } = askedUnit(call, 'sbid');
  const item = items.find(({ id }) => id === `${orgNo}_${call.text('zbtype')}`) ?? refuse('分项不存在');
  return { fxynpm: pairOf(rankingOf(item.parts, POWER, askedPeriod(call))) };
}

const comparison = (idName: string) => (call: Call) => ({
  thbfxdata: comparisonOf(askedThing(call, idName), askedKind(call, 'eletype'), askedPeriod(call)),
});

const fees = (idName: string) => (call: Call) => {
  const { slices } = askedPeriod(call);
  // Usages come in the order of the slices, so `at` finds the label. Where nothing was used, the
  // price `cost / total` is not finite and `shown` turns it into `null`.
  const spaceelefeedata = usagesOf(askedThing(call, idName), POWER, slices).map(({ total, byTariff, cost }, at) => ({
    time: slices[at]!.label,
    ...numbered('data', byTariff),
    datatotal: shown(total),
    pjdj: shown(cost / total, 4),
  }));
  return { spaceelefeedata };
};

function targets(call: Call) {
  const zbtype = call.number('zbtype');
  // 3 asks for water per head, 1 for power per area, and other numbers for power per head.
  const rows = indicatorsOf(askedThing(call, 'sbid'), zbtype === 3 ? WATER : POWER, askedPeriod(call), zbtype === 1 ? 'area' : 'heads');
  const spacezbdbdata = rows.map(({ time, value, quota, best }) => ({
    time,
    zbz: shown(value, 3),
    gjbz: shown(quota * ADVANCED, 3),
    qybz: shown(quota, 3),
    best: shown(best, 3),
    cz: shown(value - quota, 3),
    czpct: percentOver(value, quota),
  }));
  return { spacezbdbdata };
}

/** A building's figure among those of last year of all complexes, which stay unnamed. */
function assessment(call: Call) {
  const lastYear = earlier(sliceAt('year', Date.now()), 'year');
  const others = unitsUnder(TOP_ORG, 'SpaceFactory').map(unit => usageOf(unit, POWER, lastYear).total / unit.area);
  // The figure of the current building comes from the call and is not worked out here. It has no
  // part in the average, which is of the complexes alone: with 40, 60 and 110 the bars are 40, 60
  // and 110, `avg` is 70, and a building at 80 is sorted in before the highest.
  const bars = [
    { name: '平台最低', value: Math.min(...others) },
    { name: '平台中位', value: median(others) },
    { name: '平台最高', value: Math.max(...others) },
    { name: '当前建筑', value: call.number('jzz'), color: '#FE9A3C' },
  ];
  const avg = shown(mean(others));
  return { ynxzpgdata: orderBy(bars, ['value'], ['asc']).map(({ value, ...bar }) => ({ ...bar, eleperarea: shown(value), avg })) };
}

export default () => {
  spaceEnergy({
    querySpaceDeviceEleInfo: call => ({ fheleinfo: sharesOf(askedThing(call, 'sbid').parts, askedPeriod(call)) }),
    querySpaceItemEleInfo: call => ({ fxeleinfo: sharesOf(askedUnit(call, 'sbid').items, askedPeriod(call)) }),
    querySpaceDeviceEleRank: householdRanking,
    querySpaceItemEleRank: itemRanking,
    querySpaceDeviceThbfx: comparison('sbid'),
    querySpaceItemThbfx: comparison('key'),
    querySpaceDeviceEleFees: fees('sbid'),
    querySpaceDeptEleFees: fees('sbid'),
    querySpaceItemEleFees: fees('key'),
    querySpaceZbDb: targets,
    querySpaceElectricStatusAssess: assessment,
  });
  enBuild('sankey', balance);
};
