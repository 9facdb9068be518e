import { round, sum } from 'es-toolkit';

import { demoTable } from '../demoTable';
import { behind, usageOf } from '../energy';
import { POWER } from '../energyKinds';
import { noise, seedOf } from '../noise';
import type { Org } from '../organisations';
import { sliceAt, type Slice } from '../periods';
import { incomingBaysOf } from '../supply';
import { DEVIATION_PRICE, discountOf, FREE_DEVIATION } from './prices';

interface Declaration {
  /** In kWh. */
  quantity: number;
  time: number;
  declarant: string;
}

/** A company's month. Quantities are whole kWh, money is in 元. */
export interface Settlement {
  company: Org;
  month: Slice;
  declared: number;
  metered: number;
  /** 尖, 峰, 平 and 谷: they add up to what is metered. */
  byTariff: number[];
  savedByTariff: number[];
  /** After the assessment; in the running month, so far. */
  saved: number;
  /** Only once the month is over. */
  outcome?: {
    deviation: number;
    /** 0 or less. */
    assessment: number;
  };
}

const keyOf = ({ orgNo }: Org, { label }: Slice) => `${orgNo} ${label}`;

const declarations = demoTable(() => new Map<string, Declaration>());

export const declarationOf = (company: Org, month: Slice) => declarations().get(keyOf(company, month));
export const declare = (company: Org, month: Slice, declaration: Declaration) =>
  void declarations().set(keyOf(company, month), declaration);

export const isOver = ({ to }: Slice) => to <= Date.now();

function meter({ orgNo }: Org, { from, to }: Slice) {
  const { total, byTariff } = usageOf(behind(...incomingBaysOf(orgNo)), POWER, { from, to });
  // The valley takes what the rounding of the others leaves.
  const others = byTariff.slice(0, -1).map(Math.round);
  return { metered: Math.round(total), byTariff: [...others, Math.round(total) - sum(others)] };
}

/** The weather misleads all companies alike, and now and then one is far off. */
function guess(company: Org, month: Slice, metered: number) {
  const chance = noise(seedOf(company.orgNo), seedOf(month.label));
  const miss = 0.05 * noise(seedOf(month.label), 1) + 0.04 * chance + 0.34 * chance ** 11;
  return Math.round(metered / (1 + miss) / 100) * 100;
}

function settle(company: Org, month: Slice): Settlement {
  const { metered, byTariff } = meter(company, month);
  const expected = isOver(month) ? metered : settlementOf(company, sliceAt('month', month.from - 1)).metered;
  const declared = declarationOf(company, month)?.quantity ?? guess(company, month, expected);
  const savedByTariff = byTariff.map(energy => round(energy * discountOf(company.orgNo), 2));
  const figures = { company, month, declared, metered, byTariff, savedByTariff, saved: round(sum(savedByTariff), 2) };
  if (!isOver(month)) return figures;

  const deviation = round(metered - declared, 2);
  const assessment = round(Math.min(declared * FREE_DEVIATION - Math.abs(deviation), 0) * DEVIATION_PRICE, 2);
  return { ...figures, saved: round(figures.saved + assessment, 2), outcome: { deviation, assessment } };
}

/** A month that is over changes no more, and a dashboard asks for hundreds of them. */
const settled = demoTable(() => new Map<string, Settlement>());

/** For a month that has begun. */
export function settlementOf(company: Org, month: Slice): Settlement {
  const settlement = settled().get(keyOf(company, month)) ?? settle(company, month);
  if (settlement.outcome) settled().set(keyOf(company, month), settlement);
  return settlement;
}

/** Of several companies or months together. The deviation is that of the months that are over. */
export function totalOf(settlements: readonly Settlement[]) {
  const outcomes = settlements.flatMap(({ outcome }) => outcome ?? []);
  const total = (field: 'declared' | 'metered' | 'saved') => round(sum(settlements.map(one => one[field])), 2);
  const declared = total('declared');
  const deviation = outcomes.length ? round(sum(outcomes.map(one => one.deviation)), 2) : undefined;
  return {
    declared,
    metered: total('metered'),
    deviation,
    rate: deviation === undefined || !declared ? undefined : deviation / declared,
    saved: total('saved'),
  };
}
