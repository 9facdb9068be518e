import { clamp } from 'es-toolkit';

import { DAY, FIRST_DAY, hourOfDay } from './clock';
import { drift, noise } from './noise';

const { cos, max, PI } = Math;

/** A branch and its customers share their city's weather. */
export const cityOf = (orgNo: string) => Number(orgNo.slice(0, 2));

/** 1 on the day of the year given, -1 half a year later. Days are those of `dayNumber`. */
const season = (day: number, peak: number) => cos((2 * PI * (day - peak)) / 365.25);

/** In ℃, over a whole day and the whole province. */
export const meanTemperature = (day: number) => 16.5 + 12.5 * season(day, 205) + 3.5 * drift(1, day / 4);

/** From 0, a clear sky, to 1. Fronts pass over the whole province; the rest is the city's own. */
export const cloudsOf = (city: number, day: number) => clamp(0.38 + 0.45 * drift(2, day / 2) + 0.3 * noise(city, day), 0, 1);

/** How high the sun stands at 32° north, as the sine of its angle; 0 at night. */
export function sunHeight(day: number, hour: number): number {
  const summer = season(day, 171);
  return max(0, 0.211 * summer + (0.848 - 0.07 * summer ** 2) * cos((PI * (hour - 12)) / 12));
}

function skyOf(clouds: number) {
  if (clouds < 0.3) return '晴';
  if (clouds < 0.6) return '多云';
  return clouds < 0.85 ? '阴' : '小雨';
}

/** Outdoors at an organisation: the day's sky, the temperature in ℃ and the humidity in percent. */
export function weatherAt(orgNo: string, time: number) {
  const city = cityOf(orgNo);
  const days = (time - FIRST_DAY) / DAY;
  const afternoon = cos((PI * (hourOfDay(time) - 14.5)) / 12);
  return {
    sky: skyOf(cloudsOf(city, Math.floor(days))),
    temperature: meanTemperature(days) + 4 * afternoon + 1.2 * drift(city + 100, days * 2),
    humidity: 66 + 18 * drift(2, days / 2) - 12 * afternoon,
  };
}
