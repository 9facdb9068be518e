import { round, sum } from 'es-toolkit';

import { demoTable } from '../demoTable';
import { behind, usageOf } from '../energy';
import { POWER } from '../energyKinds';
import { equipmentUnder } from '../equipment';
import { noise, seedOf } from '../noise';
import type { Org } from '../organisations';
import { sliceAt, type Slice } from '../periods';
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
  /** Only once the month is over. */
  outcome?: {
    deviation: number;
    /** 0 or less. */
    assessment: number;
    savedByTariff: number[];
    /** After the assessment. */
    saved: number;
  };
}

const keyOf = ({ orgNo }: Org, { label }: Slice) => `${orgNo} ${label}`;

const declarations = demoTable(() => new Map<string, Declaration>());

export const declarationOf = (company: Org, month: Slice) => declarations().get(keyOf(company, month));
export const declare = (company: Org, month: Slice, declaration: Declaration) =>
  void declarations().set(keyOf(company, month), declaration);

export const isOver = ({ to }: Slice) => to <= Date.now();

function meter({ orgNo }: Org, { from, to }: Slice) {
  const { total, byTariff } = usageOf(behind(...equipmentUnder(orgNo).filter(({ root }) => root)), POWER, { from, to });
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
  const figures = { company, month, declared, metered, byTariff };
  if (!isOver(month)) return figures;

  const deviation = round(metered - declared, 2);
  const assessment = round(Math.min(declared * FREE_DEVIATION - Math.abs(deviation), 0) * DEVIATION_PRICE, 2);
  const savedByTariff = byTariff.map(energy => round(energy * discountOf(company.orgNo), 2));
  return { ...figures, outcome: { deviation, assessment, savedByTariff, saved: round(sum(savedByTariff) + assessment, 2) } };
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
  const ofOutcomes = (field: 'deviation' | 'saved') => (outcomes.length ? round(sum(outcomes.map(one => one[field])), 2) : undefined);
  const [declared, deviation] = [sum(settlements.map(one => one.declared)), ofOutcomes('deviation')];
  return {
    declared,
    metered: sum(settlements.map(one => one.metered)),
    deviation,
    rate: deviation === undefined || !declared ? undefined : deviation / declared,
    saved: ofOutcomes('saved'),
  };
}
