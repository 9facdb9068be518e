import type { Equipment } from '../equipment';
import type { User } from '../organisations';
import type { Chance } from '../seeded';

export const Kind = { text: '1', choice: '2', device: '3', user: '4' } as const;

/** What a demo report is about. */
export interface Occasion {
  chance: Chance;
  station: Equipment;
  device: Equipment;
  tester: User;
  day: string;
  /** Which of the tested units, where a section repeats. */
  unit: number;
}

/** A record of a scheme, with what the demo reports hold in it. */
export interface Model {
  tagmc: string;
  taglx: string;
  unit?: string;
  codelist?: { name: string; value: string }[];
  sample: (occasion: Occasion) => string;
}

export type Group = [code: string, name: string, models: Model[]];
export type Section = [code: string, name: string, groups: Group[]];

export const words = (tagmc: string, sample: string | Model['sample'], unit?: string): Model => ({
  tagmc,
  taglx: Kind.text,
  unit,
  sample: typeof sample === 'string' ? () => sample : sample,
});

/** Near `usual`, and with as many decimals. */
export const reading = (tagmc: string, usual: string, unit?: string, spread = 0.08) =>
  words(tagmc, ({ chance }) => (Number(usual) * (1 + spread * (chance.next() - 0.5))).toFixed(usual.split('.')[1]?.length), unit);

export const byPhase = (name: string, make: (tagmc: string) => Model) => [...'ABC'].map(phase => make(`${phase}相${name}`));

/** The demo reports hold the first. */
export const choice = (tagmc: string, ...names: string[]): Model => ({
  tagmc,
  taglx: Kind.choice,
  codelist: names.map((name, at) => ({ name, value: String(at + 1) })),
  sample: () => '1',
});

export const device = (tagmc: string): Model => ({ tagmc, taglx: Kind.device, sample: occasion => String(occasion.device.id) });

export const person = (tagmc: string): Model => ({ tagmc, taglx: Kind.user, sample: ({ tester }) => tester.userNo });
