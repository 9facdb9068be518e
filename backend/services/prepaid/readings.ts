/*
 * Answers the calls about prepaid power and water: a summary of yesterday, this month and last
 * month, and a day-by-day list of one month. Both rest on `daysOf`, which cuts a span into days
 * and rounds each amount, so that a summary agrees with the list it covers. Accounts are looked up
 * among the tenants that the caller pays for, and an id outside them is refused. `readingsOf`
 * builds meter readings from the same daily sums.
 */
import { round, sumBy } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';
import { DAY, FIRST_DAY, startOfDay } from '../../world/clock';
import { usageOf, usagesOf, type Usage } from '../../world/energy';
import { POWER, WATER, type EnergyKind } from '../../world/energyKinds';
import { earlier, sliceAt, slicesOf, type Span } from '../../world/periods';
import { balanceOf, chargeOf, yuan } from '../../world/prepaid/ledger';
import { accountOf, metersByFeeder, tenantsPaidBy, type Account } from '../../world/prepaid/tenants';
import { settleDayOf } from '../../world/supply';
import { tariffPeriods } from '../../world/tariff';
import { askedMonth } from '../supply/asked';

/** Meters are read at midnight, so today is not among them. */
function daysOf({ consumer, kind }: Account, { from, to }: Span) {
  // A span that runs on past today, such as the current month, is cut off at last midnight.
  const days = slicesOf({ from, to: Math.min(to, startOfDay()) }, 'day');
  // Rounded before they are added, so that a list adds up to its total.
  return usagesOf(consumer, kind, days).map((usage, at) => {
    // With amounts of 1.004 and 1.004, each becomes 1.00 and the total 2.00; adding first would
    // give 2.008, shown as 2.01.
    const byTariff = usage.byTariff.map(amount => round(amount, 2));
    // Usages are matched to their days by position. The outer rounding only clears the noise of
    // binary fractions.
    return { ...usage, day: days[at]!.label, byTariff, total: round(sumBy(byTariff, Number), 2) };
  });
}

/**
 * Without an account there are no days to add, so both figures come out as 0 instead of a refusal.
 */
function totalsOf(account: Account | undefined, span: Span) {
  const days: Usage[] = account ? daysOf(account, span) : [];
  return {
    used: round(
      sumBy(days, ({ total }) => total),
      2,
    ),
    charge: yuan(sumBy(days, chargeOf)),
  };
}

/** Last night's and that of the night before, which differ by yesterday's use to the last digit. */
export function readingsOf(account: Account) {
  // The earlier reading is derived from the later one, not summed anew: 1520.37 with 12.05 used
  // yesterday gives 1508.32.
  const eValue = round(usageOf(account.consumer, account.kind, { from: FIRST_DAY, to: startOfDay() }).total, 2);
  return { eValue, sValue: round(eValue - totalsOf(account, sliceAt('day', Date.now() - DAY)).used, 2) };
}

/** What the balance buys at the mean price of the last month. */
function availableOn(account: Account) {
  const { total, cost } = usageOf(account.consumer, account.kind, { from: startOfDay() - 30 * DAY, to: startOfDay() });
  // A fixed price goes first. Otherwise it is cost over use, and the tariff's third period stands
  // in when nothing was used, which would divide by zero. A balance of 50 at 0.5 buys 100; a debt
  // buys 0.
  const price = account.kind.price ?? (total ? cost / total : tariffPeriods[2]!.price);
  return round(Math.max(yuan(balanceOf(account)), 0) / price, 2);
}

/**
 * The word completes the reply's keys: "Water" gives `yesterdayWater`, `yesterdayCharge` and
 * `canUseWater`. Here `devId` is a tenant's id, unlike in `askedAccount`.
 */
const summary = (kind: EnergyKind, word: string) => (call: Call) => {
  const account = accountOf(tenantsPaidBy(call.user).find(({ id }) => id === call.text('devId')) ?? refuse('用户不存在'), kind);
  const month = sliceAt('month', Date.now());
  const spans = { yesterday: sliceAt('day', Date.now() - DAY), nowMonth: month, lastMonth: earlier(month, 'month') };
  const figures = Object.entries(spans).flatMap(([name, span]) => {
    const { used, charge } = totalsOf(account, span);
    return [[name + word, used] as const, [`${name}Charge`, charge] as const];
  });
  return { ...Object.fromEntries(figures), [`canUse${word}`]: account ? availableOn(account) : 0 };
};

/** A water meter goes by the id of its account. */
function askedAccount({ user, text }: Call, kind: EnergyKind) {
  const meters = metersByFeeder();
  const accounts = tenantsPaidBy(user).flatMap(tenant => accountOf(tenant, kind) ?? []);
  const meterIdOf = ({ id, tenant }: Account) => (kind === POWER ? String(meters.get(tenant.feeder.id)?.id) : id);
  return accounts.find(account => meterIdOf(account) === text('devId')) ?? refuse('表计不存在');
}

const READING_MONTH = '2';

/**
 * Months start on the 1st unless the call asks for reading months, which start on the settle day
 * of the customer's organisation.
 */
function askedDays(call: Call, kind: EnergyKind) {
  const account = askedAccount(call, kind);
  const settleDay = call.text('monthType') === READING_MONTH ? settleDayOf(account.tenant.customer.orgNo) : 1;
  return daysOf(account, askedMonth(call, 'yearMonth', settleDay));
}

/**
 * The four amounts are taken by position, so the order of `byTariff` decides which name each one
 * gets.
 */
const powerDays = (call: Call) =>
  askedDays(call, POWER).map(({ day, total, byTariff: [jsdEpower, fsdEpower, psdEpower, gsdEpower] }) => ({
    tjrq: day,
    jsdEpower,
    fsdEpower,
    psdEpower,
    gsdEpower,
    zjEpower: total,
  }));

const waterDays = (call: Call) => askedDays(call, WATER).map(({ day, total }) => ({ tjrq: day, ysl: total }));

export default () => {
  const at = 'rest-service/QVZ/meterreading/';
  rest.post(`${at}QueryConsumerEleData`, withStatus(summary(POWER, 'Epower')));
  rest.post(`${at}QueryConsumerWaterData`, withStatus(summary(WATER, 'Water')));
  rest.post(`${at}QueryDaysConsumerEleData`, withStatus(powerDays));
  rest.post(`${at}QueryDaysConsumerWaterData`, withStatus(waterDays));
};
