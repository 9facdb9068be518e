/*
 * Answers for electricity bills by day, by a run of days and by billing month, over REST and over
 * the legacy handler. A method finds the incoming bays and the span from the call, lets the supply
 * module work out the figures, and gives them the names its callers expect. Both tables use the
 * same helpers, so a day's figures agree between them.
 */
import { round } from 'es-toolkit';

import type { Call } from '../../answer';
import { BUSINESS, legacy } from '../../legacy';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';
import { DAY, startOfDay } from '../../world/clock';
import { slicesOf, type Span } from '../../world/periods';
import { billingMonthAt, billsOf, daysOf, incomingBaysOf, settleDayOf } from '../../world/supply';
import { powerFactorOf } from '../../world/tariff';
import { askedBays, askedDay, askedDays, askedOrg } from './asked';

/** In the order of the tariff's periods. */
const letters = ['j', 'f', 'p', 'g'];

/**
 * What a whole bill and a single day's row have in common, so `figuresOf` takes either.
 */
type Itemised = Pick<ReturnType<typeof billsOf>, 'energy' | 'reactiveEnergy' | 'energyCharge' | 'byTariff' | 'charges'>;

/**
 * Without energy there is no average price, which also avoids dividing by zero; 50 units for 30
 * give 0.6. The letters go by position: `jEpower` is `byTariff[0]` and `jCharge` is `charges[0]`.
 */
const figuresOf = ({ energy, reactiveEnergy, energyCharge, byTariff, charges }: Itemised) => ({
  allEpower: energy,
  varhEpower: reactiveEnergy,
  dddf: energyCharge,
  avgPrice: energy ? round(energyCharge / energy, 4) : null,
  ...Object.fromEntries(letters.map((letter, at) => [`${letter}Epower`, byTariff[at]])),
  ...Object.fromEntries(letters.map((letter, at) => [`${letter}Charge`, charges[at]])),
});

/** Today is the first row. */
function pageOfDays(call: Call, orgName: string) {
  // The end of the page, itself excluded. `start` 0 with `limit` 10 ends at the coming midnight
  // and holds today and the nine days before; `start` 10 goes on with the day before those. A
  // negative `start` counts as 0, so no page reaches past today.
  const to = startOfDay() + (1 - Math.max(call.number('start'), 0)) * DAY;
  return daysOf(askedBays(call, orgName), slicesOf({ from: to - call.number('limit') * DAY, to }, 'day')).reverse();
}

/** The running billing month, or the one that holds `fromDate`. */
function billingMonthOf(call: Call): [bays: ReturnType<typeof incomingBaysOf>, month: Span] {
  // Bays and month come as a pair, in the order in which `billsOf` and `powerFactorOf` take them
  // when it is spread.
  const { orgNo } = askedOrg(call, 'buroNo');
  return [incomingBaysOf(orgNo), billingMonthAt(settleDayOf(orgNo), call.args.fromDate ? askedDay(call, 'fromDate').from : undefined)];
}

const pdops = {
  QueryDayEpowerAndChargeData: (call: Call) => figuresOf(billsOf(askedBays(call, 'subburoNo'), askedDay(call, 'date'))),
  QueryDaysEpowerAndChargeData(call: Call) {
    // The basic charge and the adjustment are given for a run of days only, not in the daily rows.
    const bill = billsOf(askedBays(call, 'subburoNo'), askedDays(call));
    return { ...figuresOf(bill), jbdf: bill.basicCharge, lddf: bill.adjustment };
  },
  QueryDaysEpowerAndChargeList: (call: Call) => pageOfDays(call, 'subburoNo').map(day => ({ statisticDate: day.date, ...figuresOf(day) })),
};

const statistics = {
  getPowerRecord(call: Call) {
    const { energy, reactiveEnergy } = billsOf(...billingMonthOf(call));
    return { wh: energy, varh: reactiveEnergy };
  },
  getAveragePF: (call: Call) => ({ PF: powerFactorOf(...billingMonthOf(call)) }),
  getPowerOfDayList: (call: Call) => pageOfDays(call, 'buroNo').map(day => ({ date: day.date, wh: day.energy, varh: day.reactiveEnergy })),
  getElectricityBillOfDayList: (call: Call) => pageOfDays(call, 'buroNo').map(day => ({ date: day.date, ...figuresOf(day) })),
};

export default () => {
  // Only the REST methods are wrapped in `withStatus`; the legacy ones are registered as they are.
  for (const [method, handler] of Object.entries(pdops)) rest.post(`rest-service/QVZ/pdops/${method}`, withStatus(handler));
  for (const [method, handler] of Object.entries(statistics)) legacy.on(BUSINESS, 'Energy_Statistics_Handler', method, handler);
  rest.post(
    'rest-service/QVZ/common/querySettleDayInfo',
    withStatus(call => String(settleDayOf(askedOrg(call, 'subBuro').orgNo))),
  );
};
