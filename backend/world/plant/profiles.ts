import { clamp, memoize, range } from 'es-toolkit';

import { drift, noise, seedOf } from '../noise';
import { cityOf, cloudsOf, meanTemperature, sunHeight } from '../weather';
import { Profile } from './Profile';

interface LoadDay {
  /** Percent of the capacity at each full hour of a working day. */
  hours: number[];
  /** How much of what lies above the night's load is left at weekends. */
  weekend: number;
  /** How much of it hangs on heat and cold. */
  climate: number;
  unrest: number;
}

// prettier-ignore
const loadDays = {
  workshop:        { hours: [18, 17, 17, 17, 17, 18, 22, 38, 68, 76, 78, 72, 48, 66, 76, 77, 73, 60, 44, 40, 36, 28, 21, 19], weekend: 0.25, climate: 0.1, unrest: 0.14 },
  machines:        { hours: [34, 33, 33, 32, 33, 34, 38, 52, 70, 74, 75, 72, 60, 70, 74, 74, 72, 66, 58, 56, 52, 46, 38, 35], weekend: 0.4, climate: 0, unrest: 0.16 },
  continuous:      { hours: [54, 53, 52, 52, 52, 53, 55, 58, 62, 65, 66, 66, 64, 65, 66, 66, 65, 63, 61, 60, 59, 58, 56, 55], weekend: 0.8, climate: 0.3, unrest: 0.05 },
  lighting:        { hours: [12, 11, 11, 11, 11, 12, 18, 36, 58, 62, 60, 58, 50, 56, 60, 62, 68, 74, 70, 56, 42, 28, 18, 13], weekend: 0.3, climate: 0, unrest: 0.04 },
  airConditioning: { hours: [10, 9, 9, 9, 9, 10, 14, 34, 60, 68, 72, 75, 76, 78, 78, 76, 72, 62, 44, 32, 24, 16, 12, 10], weekend: 0.4, climate: 0.85, unrest: 0.09 },
  kitchen:         { hours: [10, 10, 10, 10, 12, 30, 56, 52, 30, 44, 72, 76, 58, 26, 18, 32, 62, 66, 44, 22, 14, 11, 10, 10], weekend: 0.35, climate: 0.1, unrest: 0.15 },
  charging:        { hours: [58, 62, 54, 40, 26, 14, 8, 14, 42, 54, 44, 30, 36, 42, 30, 22, 18, 16, 14, 12, 12, 16, 30, 48], weekend: 0.6, climate: 0.15, unrest: 0.2 },
} satisfies Record<string, LoadDay>;

/** What a feeder feeds, which gives it its day. */
export type LoadKind = keyof typeof loadDays;

/** Feeders of one kind share this many courses over the years: enough to tell them apart, few enough to keep. */
const COURSES = 7;
const HOURS = range(24);

/** The demo's first day is a Sunday. */
const isWeekend = (day: number) => day % 7 === 0 || day % 7 === 6;

function loadProfile({ hours, weekend, climate, unrest }: LoadDay, seed: number) {
  const night = Math.min(...hours);
  const sharesOn = (day: number) => {
    const temperature = meanTemperature(day);
    const heatOrCold = clamp(Math.max((temperature - 19) / 11, (13 - temperature) / 14), 0, 1);
    const business = 1 + 0.07 * drift(seed + 1, day / 45) + 0.05 * noise(seed + 2, day);
    const level = business * (1 - climate * (1 - heatOrCold)) * (isWeekend(day) ? weekend : 1);
    return hours.map((percent, hour) => ((night + (percent - night) * level) / 100) * (1 + 0.04 * noise(seed, day * 24 + hour)));
  };
  return new Profile(sharesOn, () => unrest);
}

const loadProfiles = new Map<string, Profile>();

export function profileOf(kind: LoadKind, deviceId: number): Profile {
  const key = `${deviceId % COURSES} ${kind}`;
  const profile = loadProfiles.get(key) ?? loadProfile(loadDays[kind], seedOf(key));
  loadProfiles.set(key, profile);
  return profile;
}

/** What panels yield of their peak power under 1000 W/m². */
export const PANEL_YIELD = 0.84;

const sunProfileOfCity = memoize((city: number) => {
  const sharesOn = (day: number) => {
    const clouds = cloudsOf(city, day);
    return HOURS.map(hour => {
      const passing = clamp(clouds * (1 + 0.3 * noise(city + 200, day * 24 + hour)), 0, 1);
      return PANEL_YIELD * sunHeight(day, hour) * (1 - 0.85 * passing);
    });
  };
  return new Profile(sharesOn, day => 0.02 + 0.35 * cloudsOf(city, day));
});

export const sunProfileOf = (orgNo: string) => sunProfileOfCity(cityOf(orgNo));

/** What a station's plan counts on: a year of average clouds, and a twentieth lost on the way. */
export const plannedSun = new Profile(
  day => HOURS.map(hour => PANEL_YIELD * 0.95 * sunHeight(day, hour) * (1 - 0.85 * 0.38)),
  () => 0,
);

/** The irradiance on a customer's roof, in W/m². */
export const irradianceAt = (orgNo: string, time: number) => (1000 * sunProfileOf(orgNo).shareAt(cityOf(orgNo), time)) / PANEL_YIELD;

const fullDay = () => HOURS.map(() => 1);

/** For what is drawn whatever the load. */
export const constant = new Profile(fullDay, () => 0);
export const flatOut = new Profile(fullDay, () => 0.04);
