import dayjs, { type Dayjs } from 'dayjs';
import utc from 'dayjs/plugin/utc';

dayjs.extend(utc);

export const SECOND = 1000;
export const MINUTE = 60 * SECOND;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

/** The demo lives by China's clock, whatever the zone of the machine. It knows no summer time. */
const OFFSET = 8 * HOUR;

/** What China's clock and calendar show at a time. To read, format and reckon with; only `timeOf` turns it into a time again. */
export const wallClock = (time = Date.now()): Dayjs => dayjs.utc(time + OFFSET);

/** When China's clock shows this: a `wallClock`, or a text such as "2026-03-01" or "2026-03-01 08:00:00". `NaN` for any other text. */
export const timeOf = (shown: Dayjs | string): number => dayjs.utc(shown).valueOf() - OFFSET;

export const formatTime = (time: number, format = 'YYYY-MM-DD HH:mm:ss') => wallClock(time).format(format);

/** Devices tell their times in whole seconds. */
export const thisSecond = () => Math.floor(Date.now() / SECOND) * SECOND;

export const startOfDay = (time = Date.now()) => Math.floor((time + OFFSET) / DAY) * DAY - OFFSET;

/** From 0 to below 24, with its fraction. */
export const hourOfDay = (time: number) => (time - startOfDay(time)) / HOUR;

/**
 * The first day of which the demo knows anything. It is fixed, so that a past figure is the same at every start. Only those of the
 * last nine weeks move a little with the day of the start, from which troubles and cleanings are placed.
 */
export const FIRST_DAY = timeOf('2023-01-01');

/** Counted from `FIRST_DAY`. */
export const dayNumber = (time: number) => Math.floor((time - FIRST_DAY) / DAY);
