/*
 * Answers the legacy screens about a single station: profile, progress against the plan, charts,
 * prices, income, and its collectors with their meters. A handler finds the station from the call,
 * reckons its yield for the current periods or an asked span, and sends the figures mostly as
 * text. The list of base measures stands apart, since it looks at the stations of the whole
 * organisation tree and takes nothing from the call.
 */
import { minBy, round } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { rest } from '../../rest';
import type { ClassName, Equipment } from '../../world/equipment';
import { TOP_ORG } from '../../world/organisations';
import { isOnline } from '../../world/plant/links';
import { measuresOf } from '../../world/plant/measuresOf';
import { yieldOf, yieldsOf } from '../../world/solar';
import { connectionDateOf, partsOf, pictureOf, stateOf, stationsUnder, subsidiesOf } from '../../world/solarStations';
import { tariffPeriods } from '../../world/tariff';
import { askedEpower, askedStation, figureText, latestText } from './asked';
import { askedKind, askedSpan, currentPeriod, savingsOf } from './legacyFigures';
import { powerThrough } from './powerThrough';

function profile(call: Call) {
  const station = askedEpower(call);
  return {
    gfdzpicstr: pictureOf(station),
    zjrl: figureText(station.capacity, 0),
    yxzt: stateOf(station),
    ssgl: latestText(station, 'GEN_Pt'),
    tysj: connectionDateOf(station),
    ...savingsOf(yieldOf([station], currentPeriod('day')).generated),
  };
}

/** A ring shows how much of the plan so far has been met. */
function energy(call: Call) {
  const station = askedEpower(call);
  // Builds the three fields of one period. The name of the last is passed in whole, because the
  // year's ends in `ptc` and the other two in `pct`, so it cannot be put together from the kind.
  const column = (kind: 'day' | 'month' | 'year', fillField: string) => {
    const { generated, hours, completion = 0 } = yieldOf([station], currentPeriod(kind));
    // `completion` is a percentage and the ring takes a share of 1 at most: 85 gives '0.85', 120
    // is capped to '1.00', and a missing value counts as 0.
    return {
      [`${kind}ele`]: figureText(generated),
      [`${kind}mf`]: figureText(hours),
      [fillField]: figureText(Math.min(completion / 100, 1)),
    };
  };
  return { ...column('day', 'daypct'), ...column('month', 'monthpct'), ...column('year', 'yearptc') };
}

/**
 * The position is the value of `eletype`: 0 for generated, 1 for fed in, 2 for self-used.
 * Reordering the list would change what callers get.
 */
const ENERGY_KINDS = ['generated', 'fedIn', 'selfUsed'] as const;

/**
 * Only a missing value becomes a dash; a true 0 is shown as 0.0%.
 */
const percentText = (value?: number) => (value === undefined ? '-' : `${figureText(value, 1)}%`);

function charts(call: Call) {
  const [station, period] = [askedEpower(call), askedSpan(call)];
  // A number outside the list finds no kind and is refused.
  const energyKind = ENERGY_KINDS[call.number('eletype')] ?? refuse('参数 eletype 不是电量类型');
  const { generated, expected, efficiency } = yieldOf([station], period);
  // There is a power curve for a day only. For longer spans `catgl` and `datagl` are undefined and
  // drop out of the JSON. The kind is read once more because `askedSpan` gives back just the
  // period.
  const power = askedKind(call, 'daytype') === 'day' ? powerThrough([station], period.from) : undefined;
  // `eletype` governs `data1` alone, and the totals are of generated energy whatever it says. The
  // percentage needs an expected yield: 450 of 500 gives 90.0%, while an expected 0 or none gives
  // a dash and avoids a division by zero.
  return {
    cat1: period.slices.map(({ label }) => label),
    data1: yieldsOf([station], period.slices).map(one => round(one[energyKind], 2)),
    cat2: [period.label],
    data2: [round(generated, 2)],
    sjd: period.label.replace('至 ', '至\n'),
    totalyfdl: figureText(expected),
    totalfdl: figureText(generated),
    percent: percentText(expected ? (100 * generated) / expected : undefined),
    xljb: percentText(efficiency),
    catgl: power?.cat,
    datagl: power?.data,
  };
}

function prices(call: Call) {
  const { national, provincial, city, regional } = subsidiesOf(askedEpower(call));
  // Prices are taken by position, so the order of `tariffPeriods` decides which field gets which.
  // They keep four decimals, as the usual two would cut off part of a price per kWh.
  const [jfdj, gfdj, pdj, gdj] = tariffPeriods.map(({ price }) => figureText(price, 4));
  return {
    gjbt: figureText(national),
    sjbt: figureText(provincial),
    cjbt: figureText(city),
    qybt: figureText(regional),
    jfdj,
    gfdj,
    pdj,
    gdj,
  };
}

function income(call: Call) {
  // Both parts come from one reckoning and so cover the same span.
  const { subsidyIncome, selfUseIncome } = yieldOf([askedEpower(call)], askedSpan(call));
  return { btsy: figureText(subsidyIncome), zfzysy: figureText(selfUseIncome) };
}

/** Each collector is followed by its meters. */
function links(call: Call) {
  // Unlike the other handlers here, this one does not fall back to the first station.
  const station = askedStation(call, 'epowerid');
  // `pdev` holds the parent's id, which lets the tree be rebuilt from the flat list.
  const recordOf = (device: Equipment) => ({
    id: String(device.id),
    name: device.name,
    classname: device.className,
    buro: call.user.buroNo,
    subburo: device.orgNo,
    pdev: String(device.parentId),
    status: isOnline(device) ? 1 : 0,
  });
  const devices = partsOf(station, 'COMMTERM').flatMap(collector => [collector, ...partsOf(collector, 'COMMMETER')]);
  return { message: '', epowerid: call.args.epowerid, records: devices.map(recordOf) };
}

/**
 * The records follow this order, and the list itself is part of the reply.
 */
const PV_CLASSES: ClassName[] = ['EpowerSystem', 'Inverter', 'CombinerBox', 'WeatherStation', 'Breaker', 'COMMTERM', 'COMMMETER'];

/** What every device of a class measures: those with more strings have all that the smallest has. */
function baseMeasures() {
  const stations = stationsUnder(TOP_ORG);
  const records = PV_CLASSES.flatMap(classname => {
    // A station is not one of its own parts, so its class is served from the stations themselves.
    const devices = classname === 'EpowerSystem' ? stations : stations.flatMap(station => partsOf(station, classname));
    // A device without strings counts as 0. With boxes of 8 and 16 strings the one of 8 is taken,
    // so no tag is listed that the smaller box lacks. A class without devices gives undefined and
    // therefore no records.
    const smallest = minBy(devices, ({ strings = 0 }) => strings);
    // Only controls are left out here, while `tags` for a single device drops every class that
    // starts with Unibit.
    return Object.entries(smallest ? measuresOf(smallest) : {})
      .filter(([, { className }]) => className !== 'UnibitControl')
      .map(([measuretag, { name, unit = '' }]) => ({ classname, measuretag, measurename: name, unit }));
  });
  return { pvclasss: PV_CLASSES, records };
}

export default () => {
  rest.post('rest-service/newenergy/querygfdzglxx', profile);
  rest.post('rest-service/newenergy/querydzfdlmf', energy);
  rest.post('rest-service/newenergy/queryEpowerChartGrid', charts);
  rest.post('rest-service/newenergy/queryEpowerProfitDj', prices);
  rest.post('rest-service/newenergy/queryEpowerProfitSy', income);
  rest.post('rest-service/newenergy/queryepowerdcu', links);
  rest.post('rest-service/newenergy/queryepowermeasuretag', baseMeasures);
};
