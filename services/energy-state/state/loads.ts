/*
 * Four thunks fetch parts of an organisation's energy state and store them through the `stored`
 * actions. Each makes its keeper before its first await, so that a reply arriving after a change
 * of user is dropped. `loadSettleDays` brings the days from which the caller picks the `settleDay`
 * for `loadPeriod`; the two load thunks first look up the root bay and end quietly without one.
 * Failures are not caught here but reach whoever dispatched.
 */
import type { UnknownAction } from '@reduxjs/toolkit';
import dayjs, { type Dayjs } from 'dayjs';
import { round } from 'es-toolkit';

import { call } from '~/core/api/call';
import { DeviceActions } from '~/core/equipment/legacy/DeviceActions';
import { readFigure } from '~/core/figure/readFigure';
import { currentLogin } from '~/core/login/loginToken';
import { getMeasureData } from '~/core/measure/endpoints';
import type { AppDispatch } from '~/core/store/AppStore';

import { stored } from './actions';
import { getDayFigures, getDaysFigures, getLoadStatistics, getSettleDayCodes } from './endpoints';
import { periodDates, type EnergyStateRange } from './periodDates';
import type { PeriodFigures, SettleDays } from './records';

const ACTIVE_POWER = 'GEN_Pt';

/**
 * The letters begin the reply's field names: `j` reads `jEpower` and `jCharge`. Their order here
 * is the order of the segments in the result.
 */
const segmentsByLetter = { j: '尖峰', f: '高峰', p: '平谷', g: '低谷' };

/** Dispatches as long as who is signed in now stays so: what one user asked for never comes into the next one's store. */
function keeperOf(dispatch: AppDispatch) {
  // Read once, when the keeper is made. A keeper made after an await would take the next user for
  // the one who asked.
  const login = currentLogin();
  return (action: UnknownAction) => void (login === currentLogin() && dispatch(action));
}

function figuresOf(reply: Record<string, unknown>, isOneDay: boolean): PeriodFigures {
  // null and '' count as 0, while a field that `readFigure` can't make a figure of becomes `NaN`.
  const read = (field: string) => (reply[field] === null || reply[field] === '' ? 0 : (readFigure(reply[field]) ?? NaN));
  // One `NaN` makes a whole sum `NaN`, which is why a single day's bill is `b0` alone. Over
  // several days, one unreadable part leaves the bill `NaN` too.
  const [b0, b1, b2] = isOneDay ? [read('dddf'), NaN, NaN] : [read('dddf'), read('jbdf'), read('lddf')];
  const segments = Object.entries(segmentsByLetter).map(([letter, name]) => ({
    name,
    electricity: read(`${letter}Epower`),
    bill: read(`${letter}Charge`),
  }));
  // Rounding takes off the sum's binary error; `sumOf` would bring the decimal library into the app's first load.
  return { electricity: read('allEpower'), bill: isOneDay ? b0 : round(b0 + b1 + b2, 6), b0, b1, b2, segments };
}

const asTime = (date: Dayjs) => date.format('YYYY-MM-DD HH:mm:ss');

export const loadPeriod = (orgNo: string, range: EnergyStateRange, settleDay: number) => async (dispatch: AppDispatch) => {
  const keep = keeperOf(dispatch);
  const dates = periodDates(range, settleDay, dayjs());
  // `last` is undefined for a single day; that alone decides which endpoint is called and how the
  // reply is read.
  const [first, last] = dates;
  const reply = await (last
    ? call(getDaysFigures, { subburoNo: orgNo, startDate: asTime(first), endDate: asTime(last) })
    : call(getDayFigures, { subburoNo: orgNo, date: asTime(first) }));
  keep(stored.range({ orgNo, range, dateRange: dates.map(date => date.format('YYYY-MM-DD')) }, figuresOf(reply, !last)));
};

export const loadSettleDays = () => async (dispatch: AppDispatch) => {
  const keep = keeperOf(dispatch);
  // The organisation is in `value` and the day in `name`: { name: '15', value: '110001' } becomes
  // ['110001', 15].
  const entries = (await call(getSettleDayCodes, ['SETTLE_DAY'])).map(({ name, value }) => [value, Number(name)] as const);
  // Drops what is no whole number, and also the 1, which the caller assumes for an organisation
  // without an entry.
  const days: SettleDays = Object.fromEntries(entries.filter(([, day]) => Number.isInteger(day) && day > 1));
  keep(stored.monthInitial(days));
  return days;
};

export const loadLatestLoad = (orgNo: string) => async (dispatch: AppDispatch) => {
  const keep = keeperOf(dispatch);
  const bay = await dispatch(DeviceActions.getRootBay({ orgNo }));
  if (!bay) return;
  // At 10:45:20 this is 10:15:00.
  const start = dayjs().subtract(30, 'minute').startOf('minute').valueOf();
  const points = await call(getMeasureData, { devId: bay.id, tag: ACTIVE_POWER, start, end: Date.now() });
  // Leaves the load from before in the store; `reduce` without a first value would also throw on
  // an empty list.
  if (!points.length) return;
  // Needs no sorted points. Of two with the same time, the later in the list wins.
  const [time, value] = points.reduce((newest, point) => (point[0] >= newest[0] ? point : newest));
  keep(stored.latestLoad(orgNo, { value, time }));
};

/** The curve of yesterday and today, and the days of the last twelve months and this one. Each is stored as it arrives. */
export const loadElectricLoad = (orgNo: string) => async (dispatch: AppDispatch) => {
  const keep = keeperOf(dispatch);
  const bay = await dispatch(DeviceActions.getRootBay({ orgNo }));
  if (!bay) return;
  const now = dayjs();
  const since = (start: Dayjs) => ({ devId: bay.id, start: start.valueOf(), end: now.valueOf() });
  // On 15 March 2024 the statistics start at 1 March 2023. If one request fails the whole rejects,
  // yet the other still stores its reply.
  await Promise.all([
    call(getMeasureData, { ...since(now.subtract(1, 'day').startOf('day')), tag: ACTIVE_POWER }).then(points =>
      keep(stored.electricLoad(orgNo, points)),
    ),
    call(getLoadStatistics, since(now.startOf('month').subtract(12, 'month'))).then(days =>
      keep(stored.electricLoadStatistics(orgNo, days)),
    ),
  ]);
};
