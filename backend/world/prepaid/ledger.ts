import { chunk, sumBy } from 'es-toolkit';

import { DAY, HOUR, SECOND, startOfDay } from '../clock';
import { demoTable } from '../demoTable';
import { usagesOf, type Usage } from '../energy';
import { POWER } from '../energyKinds';
import { noise } from '../noise';
import type { Span } from '../periods';
import type { Standing } from './standings';
import type { Account } from './tenants';

/** All money here is in whole fen. A charge is below 0. */
export interface Movement {
  readonly time: number;
  readonly fen: number;
}

export const yuan = (fen: number) => fen / 100;

/** What a day's use costs. */
export const chargeOf = ({ cost }: Usage) => Math.round(cost * 100);

const daysBetween = (from: number, to: number): Span[] =>
  Array.from({ length: (to - from) / DAY }, (_, at) => ({ from: from + at * DAY, to: from + (at + 1) * DAY }));

/** Each day is charged as it ends. */
function chargesBetween({ consumer, kind }: Account, from: number, to: number): Movement[] {
  const days = daysBetween(from, to);
  return usagesOf(consumer, kind, days).map((usage, at) => ({ time: days[at]!.to, fen: -chargeOf(usage) }));
}

const DAYS_ON_RECORD = 60;
const DAYS_A_RECHARGE = 15;
const STEP = 10_00;

/** A balance below the first is low, one below the second very low. */
export const alarmBalancesOf = ({ kind }: Account) => (kind === POWER ? ([1000_00, 300_00] as const) : ([100_00, 30_00] as const));

function balanceAtStart(account: Account, daily: number) {
  const [low, veryLow] = alarmBalancesOf(account);
  const luck = Math.abs(noise(Number(account.id), 0));
  const owed = -Math.max(daily * (0.5 + 2 * luck), STEP);
  const balances: Record<Standing, number> = {
    paid: low + STEP + daily * (5 + 15 * luck),
    low: (low + veryLow) / 2,
    veryLow: veryLow / 2,
    arrears: owed,
    held: owed,
    cutOff: owed,
  };
  const { standing } = account.tenant;
  // Those who have only just run out of money for power still have some for water.
  return balances[account.kind !== POWER && standing === 'arrears' ? 'paid' : standing];
}

/** Round sums, each a little more than its fortnight cost, but for the last: that one leaves the balance to start with. */
function rechargesFor(account: Account, charges: Movement[]): Movement[] {
  const total = -sumBy(charges, ({ fen }) => fen);
  const paidInAll = Math.max(Math.floor((total + balanceAtStart(account, total / DAYS_ON_RECORD)) / STEP) * STEP, 0);
  let [charged, paid] = [0, 0];
  return chunk(charges, DAYS_A_RECHARGE).map((days, at, all) => {
    charged -= sumBy(days, ({ fen }) => fen);
    const due = at === all.length - 1 ? paidInAll : Math.min(Math.ceil(charged / (10 * STEP)) * 10 * STEP, paidInAll);
    const fen = due - paid;
    paid = due;
    return { time: days[0]!.time - 15 * HOUR + Math.floor(Math.abs(noise(Number(account.id), at + 1)) * 28_000) * SECOND, fen };
  });
}

const ledgers = demoTable(() => new Map<string, { chargedUntil: number; movements: Movement[] }>());

function ledgerOf(account: Account) {
  const today = startOfDay();
  let ledger = ledgers().get(account.id);
  if (!ledger) {
    const charges = chargesBetween(account, today - DAYS_ON_RECORD * DAY, today);
    ledger = { chargedUntil: today, movements: [...charges, ...rechargesFor(account, charges)] };
    ledgers().set(account.id, ledger);
  } else if (ledger.chargedUntil < today) {
    ledger.movements.push(...chargesBetween(account, ledger.chargedUntil, today));
    ledger.chargedUntil = today;
  }
  return ledger.movements;
}

/** What has arrived or been charged by now, in no order. */
export const movementsOf = (account: Account) => ledgerOf(account).filter(({ time, fen }) => fen !== 0 && time <= Date.now());

export const balanceOf = (account: Account) => sumBy(movementsOf(account), ({ fen }) => fen);

/** It counts from its time on, which may be still to come. */
export const credit = (account: Account, recharge: Movement) => void ledgerOf(account).push(recharge);
