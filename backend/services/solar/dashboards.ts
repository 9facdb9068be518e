/*
 * Answers the dashboards' requests for solar stations: counts and capacity, yields and rates,
 * online states, rankings, curves and alarm levels. A handler for yields takes the stations that
 * the user may see and a period read from the call. It then asks `yieldOf` for one result over the
 * whole period, or `yieldsOf` for one per slice. Alarm levels go another way, by organisation
 * instead of by station.
 */
import { countBy, orderBy, round, sumBy } from 'es-toolkit';
import { z } from 'zod';

import { refuse, type Call } from '../../answer';
import { entity, list, micro } from '../../micro';
import { currentAlarmsUnder, levelNames } from '../../world/alarms';
import { timeOf } from '../../world/clock';
import type { Equipment } from '../../world/equipment';
import { chainTo } from '../../world/organisations';
import { periodAt, type Period } from '../../world/periods';
import { yieldOf, yieldsOf, type SolarYield } from '../../world/solar';
import { inverterStateOf, partsOf, stateOf, stationsUnder } from '../../world/solarStations';
import { askedStation, askedStations, figureText } from './asked';
import { powerThrough } from './powerThrough';

const PV = 'externormal-microservice-business/pv';
const ENERGY = 'dnp-energy-microservice-business';

/**
 * The text becomes a moment first, and the number check behind it turns away whatever did not give
 * a number, NaN included.
 */
const Time = z.string().transform(timeOf).pipe(z.number());

function askedPeriod(call: Call): Period {
  const { type, time } = call.read({ type: z.enum(['day', 'month', 'year']), time: Time });
  return periodAt(type, time);
}

/**
 * These codes run from the longest period to the shortest, so '1' asks for a year and '3' for a
 * day.
 */
const kindsByCode = { 1: 'year', 2: 'month', 3: 'day' } as const;

function askedEnergyPeriod(call: Call): Period {
  const { type, date_time: time } = call.read({ type: z.enum(['1', '2', '3']), date_time: Time });
  return periodAt(kindsByCode[type], time);
}

/**
 * A missing figure becomes null and not 0, so a series keeps one entry per label and a gap is not
 * read as a yield of nothing.
 */
const rounded = (value: number | undefined) => (value === undefined ? null : round(value, 2));
/**
 * A station without a capacity counts as 0, since a single undefined would turn the whole sum into
 * NaN.
 */
const capacityOf = (stations: Equipment[]) => sumBy(stations, ({ capacity = 0 }) => capacity);
const invertersOf = (stations: Equipment[]) => stations.flatMap(station => partsOf(station, 'Inverter'));
const labelsOf = ({ slices }: Period) => slices.map(({ label }) => label);

function overview(call: Call) {
  const stations = askedStations(call, 'id');
  return entity({ powerStationCount: stations.length, inverterCount: invertersOf(stations).length, capacity: capacityOf(stations) });
}

/**
 * The rated power does not depend on the period and is sent either way. If the period has no
 * slices, the generation is sent blank and the three rates are left out.
 */
function summary(stations: Equipment[], period: Period) {
  const { generated, hours, efficiency, completion } = yieldOf(stations, period);
  const figures = {
    powerGeneration: figureText(generated),
    utilizationHour: figureText(hours),
    powerConversionEfficiency: figureText(efficiency),
    powerCompletionRate: figureText(completion),
  };
  return entity({ ratedPower: String(capacityOf(stations)), ...(period.slices.length ? figures : { powerGeneration: '' }) });
}

function onlineStatus(call: Call) {
  const stations = askedStations(call, 'id');
  // `countBy` has no key for a state that nothing is in, hence the zeros below. A station in
  // neither offline state shows up in the total alone: of 10 stations with 2 in 部分离线 and 1 in 离线,
  // the other 7 are found only in `totalCount`.
  const [states, inverters] = [countBy(stations, stateOf), countBy(invertersOf(stations), inverterStateOf)];
  return entity({
    totalCount: stations.length,
    partOffLineCount: states.部分离线 ?? 0,
    allOffLineCount: states.离线 ?? 0,
    onLineInveterCount: inverters.在线 ?? 0,
    offLineInveterCount: inverters.离线 ?? 0,
  });
}

/** The best first, and last those without a figure. */
const ranking = (field: string, figure: keyof Pick<SolarYield, 'hours' | 'efficiency'>) => (call: Call) => {
  const period = askedPeriod(call);
  // A period without slices gives an empty ranking, not a list of stations without figures.
  const stations = period.slices.length ? stationsUnder(call.user.orgNo) : [];
  // Each station is reckoned by itself, because `yieldOf` gives one joint result for all the
  // stations it is handed.
  const rows = stations.map(station => ({ station, value: yieldOf([station], period)[figure] }));
  const ranked = orderBy(rows, [({ value }) => value ?? -1], ['desc']);
  return list(ranked.map(({ station: { id, name }, value }) => ({ id, name, [field]: figureText(value) ?? null })));
};

function generation(call: Call) {
  const period = askedPeriod(call);
  // Labels and values both follow `period.slices`, so the value at an index belongs to the label
  // at the same index.
  return entity({ cats: labelsOf(period), vals: yieldsOf(askedStations(call, 'id'), period.slices).map(one => rounded(one.generated)) });
}

function load(call: Call) {
  // The curve needs just a moment, so unlike the other routes for one station this one reads no
  // `type`.
  const { cat, data } = powerThrough([askedStation(call, 'id')], call.read({ time: Time }).time);
  return entity({ cats: cat, vals: data });
}

function plan(call: Call) {
  const period = askedPeriod(call);
  const yields = yieldsOf([askedStation(call, 'id')], period.slices);
  // The names on the left match the keys by position, so the two lists must change together. All
  // three series come from one reckoning and share the same slices.
  const [vals, plans, completionRates] = (['generated', 'planned', 'completion'] as const).map(key => yields.map(one => rounded(one[key])));
  return entity({ cats: labelsOf(period), vals, plans, completionRates });
}

function ratios(call: Call) {
  const period = askedEnergyPeriod(call);
  const yields = yieldsOf(askedStations(call, 'orgno'), period.slices);
  return entity({ xaxis: labelsOf(period), yaxis: yields.map(({ selfUseRatio }) => rounded(selfUseRatio)) });
}

/** Of the PV module alone, like the lists that the counts open. */
function alarmLevels({ user, args }: Call) {
  const orgNo = String(args.orgNo ?? user.orgNo);
  // The chain leads from the asked organisation up through those above it. Finding the user's own
  // there means that it is the asked one or stands above it, so a unit higher up or alongside is
  // refused. Nothing is returned here, so the code relies on `refuse` to leave the function.
  if (!chainTo(orgNo).some(org => org.orgNo === user.orgNo)) refuse('无权查看该单位');
  const alarms = currentAlarmsUnder(orgNo).filter(({ appCode }) => appCode === 'BM006');
  // The defaults keep all three levels in the reply when no alarm has one of them. An alarm of
  // some other level would not be reported.
  const { 严重 = 0, 普通 = 0, 轻微 = 0 } = countBy(alarms, ({ level }) => levelNames[level]);
  return entity({ 严重, 普通, 轻微 });
}

export default () => {
  micro.post(`${PV}/powerStationOverView`, overview);
  micro.post(`${PV}/powerStationPowerGenerationSumData`, call => summary(stationsUnder(call.user.orgNo), askedPeriod(call)));
  micro.post(`${PV}/powerStationPowerGenerationDataById`, call => summary([askedStation(call, 'id')], askedPeriod(call)));
  micro.post(`${PV}/powerStationOnlineStatus`, onlineStatus);
  micro.post(`${PV}/powerStationUtilizationHourList`, ranking('utilizationHour', 'hours'));
  micro.post(`${PV}/powerStationPowerConversionEfficiencyList`, ranking('powerConversionEfficiency', 'efficiency'));
  micro.post(`${PV}/powerStationPowerGenerationData`, generation);
  micro.post(`${PV}/powerStationLoadDayData`, load);
  micro.post(`${PV}/powerStationPowerPlanData`, plan);
  // Here `orgno` names a station.
  micro.post(`${ENERGY}/app/overview/consumption/ratio/get`, call =>
    entity(rounded(yieldOf(askedStations(call, 'orgno'), askedEnergyPeriod(call)).selfUseRatio)),
  );
  micro.post(`${ENERGY}/bigscreen/overview/total/consumption/ratio/get`, ratios);
  micro.get(`${ENERGY}/dnp/home/stat/alarm-level`, alarmLevels);
};
