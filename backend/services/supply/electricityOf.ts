/*
 * Works out the energies, loads and capacity that a unit's home shows. Time is split at today's
 * midnight: what lies before is worked out per bay and kept by `bygoneOf`, while today is read
 * afresh on each call. `electricityOf` then joins the two parts, adding energies and taking the
 * higher of the peak loads.
 */
import { sumBy } from 'es-toolkit';

import { DAY, FIRST_DAY, startOfDay } from '../../world/clock';
import { demoTable } from '../../world/demoTable';
import type { Equipment } from '../../world/equipment';
import { sliceAt, type Span } from '../../world/periods';
import { energyBetween, powerByQuarter } from '../../world/plant/power';
import { latestOf } from '../../world/readings';
import { asFarAsRead, incomingBaysOf } from '../../world/supply';
import { capacityOf } from '../../world/tariff';
import { shown } from '../energy/asked';

/** The energy that came in through a bay, and its load at each quarter of an hour. */
const drawnIn = (bay: Equipment, { from, to }: Span) => ({ energy: energyBetween(bay, from, to), loads: powerByQuarter([bay], from, to) });
type Drawn = ReturnType<typeof drawnIn>;

/**
 * One millisecond before the month's start lies in the month before. The running month stops where
 * today begins, so on the first of a month its span is empty.
 */
function figuresBefore(today: number, bay: Equipment) {
  const month = sliceAt('month', today);
  return {
    today,
    total: energyBetween(bay, FIRST_DAY, today),
    lastMonth: drawnIn(bay, sliceAt('month', month.from - 1)),
    month: drawnIn(bay, { from: month.from, to: today }),
  };
}

/**
 * One entry for each bay's id. A new day overwrites it, so the table does not grow with the days.
 */
const kept = demoTable(() => new Map<number, ReturnType<typeof figuresBefore>>());

/** Years of hours take their time, so what lies before today is kept for the day. */
export function bygoneOf(bay: Equipment, today = startOfDay()) {
  // An entry counts only for the day it was made for; any other is worked out again.
  const known = kept().get(bay.id);
  const figures = known?.today === today ? known : figuresBefore(today, bay);
  kept().set(bay.id, figures);
  return figures;
}

const energyOf = (bays: Drawn[]) => sumBy(bays, ({ energy }) => energy);

/** Of all bays at the same time. */
function highestOf(curves: Float64Array[]) {
  // Loads are added up before the highest is sought: bays with 10 then 50 and 40 then 5 peak at
  // 55, not at 90. Without curves this stays -Infinity, which loses to any real load in
  // `Math.max`.
  let highest = -Infinity;
  // The first curve sets the length, so all curves must cover the same span.
  for (let at = 0; at < (curves[0]?.length ?? 0); at += 1) {
    let load = 0;
    for (const curve of curves) load += curve[at]!;
    highest = Math.max(highest, load);
  }
  return highest;
}

/** The energies and loads on a unit's home, by calendar months. */
export function electricityOf(orgNo: string) {
  const bays = incomingBaysOf(orgNo);
  const today = { from: startOfDay(), to: startOfDay() + DAY };
  const bygone = bays.map(bay => bygoneOf(bay, today.from));
  const [lastMonth, month] = [bygone.map(bay => bay.lastMonth), bygone.map(bay => bay.month)];
  // Today's energy goes only as far as this span, while the peak below is sought over the whole
  // day.
  const read = asFarAsRead(today);
  const energy = sumBy(bays, bay => energyBetween(bay, read.from, read.to));
  const highestToday = highestOf([powerByQuarter(bays, today.from, today.to)]);
  // A bay without a reading adds nothing to the present load.
  const load = sumBy(bays, bay => latestOf(bay, 'GEN_Pt')?.[1] ?? 0);
  const capacity = sumBy(bays, capacityOf);
  return {
    yxrl: capacity,
    totalele2: shown(sumBy(bygone, ({ total }) => total) + energy),
    curmonthele2: shown(energyOf(month) + energy),
    lastmonthele2: shown(energyOf(lastMonth)),
    curfh: shown(load),
    lastmonthmaxfh: shown(highestOf(lastMonth.map(({ loads }) => loads))),
    curmonthmaxfh: shown(Math.max(highestOf(month.map(({ loads }) => loads)), highestToday)),
    curfhl: shown((100 * load) / capacity),
  };
}
