/*
 * Reports the power factor of a device, by day for a month and by month for a year, together with
 * the adjustment it brings to the month's bill. Both handlers find their device and period through
 * `askedSubject`.
 */
import { round } from 'es-toolkit';

import type { Call } from '../../answer';
import { entity, micro } from '../../micro';
import { asFarAsRead } from '../../world/supply';
import { adjustmentRate, billOf, powerFactorOf, STANDARD_POWER_FACTOR } from '../../world/tariff';
import { askedSubject, billNames, CHARGE_CENTER } from './asked';

const pfstd = String(STANDARD_POWER_FACTOR);

function curveOf(call: Call) {
  const { device, month } = askedSubject(call, billNames);
  const days = month.slices;
  return {
    name: '功率因数',
    xaxis: days.map(({ label }) => label),
    yaxis: days.map(day => powerFactorOf([device], day)),
    pfstd: { pfstd },
  };
}

function adjustmentOf(call: Call) {
  const { device, month, year } = askedSubject(call, billNames);
  const factors = year.slices.map(span => powerFactorOf([device], span));
  // A month counts here if its rate equals that of a perfect factor of 1. With 9 such months out
  // of 12, `fullstd` is 75.
  const earningAll = factors.filter(factor => adjustmentRate(factor) === adjustmentRate(1));
  // A month that is not among the year's slices gives index -1 and so `undefined`; `cutAmount`
  // then stays undefined too, and no bill is worked out.
  const pdf = factors[year.slices.findIndex(({ label }) => label === month.label)];
  return {
    analysis: { countmonth: factors.length, pfstd, fullstd: factors.length ? round((100 * earningAll.length) / factors.length, 1) : null },
    curmonth: { pdf, pfstd },
    pdfmonthly: { name: '功率因数', xaxis: year.slices.map(({ label }) => label), yaxis: factors },
    adjustfee: { tjmonth: month.label, cutAmount: pdf && round(billOf(device, asFarAsRead(month)).adjustment, 2) },
  };
}

export default () => {
  micro.post(`${CHARGE_CENTER}/yhyd/chargeadjust/curve/get`, call => entity(curveOf(call)));
  micro.post(`${CHARGE_CENTER}/yhyd/chargeadjust/fee/get`, call => entity(adjustmentOf(call)));
};
