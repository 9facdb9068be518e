import { refuse, type Call } from '../../answer';
import { FIRST_DAY } from '../../world/clock';
import { periodAt, periodBetween, type Period } from '../../world/periods';
import { askedRange } from '../energy/asked';
import { figureText } from './asked';

// What the replies for the legacy screens share.

const KINDS = ['day', 'month', 'year', 'total'] as const;

/** By its word, or by its number. */
export function askedKind({ text }: Call, name: string) {
  const given = text(name);
  return KINDS.find((kind, at) => kind === given || String(at) === given) ?? refuse(`参数 ${name} 不是日期类型`);
}

/** Today, this month, this year, or all years so far. */
export const currentPeriod = (kind: (typeof KINDS)[number]): Period =>
  kind === 'total' ? periodBetween('year', FIRST_DAY, Date.now()) : periodAt(kind);

/** For a day `kssj` alone counts, for the total neither end. */
export function askedSpan(call: Call): Period {
  const kind = askedKind(call, 'daytype');
  return kind === 'total' ? currentPeriod(kind) : askedRange(call, kind, 'kssj', 'jssj');
}

const quote = (list: readonly unknown[]) => JSON.stringify(list).replaceAll('"', "'");

/** Both lists as texts with single quotes. A quote in a label would break them, and is made a curly one. */
export const quoted = ({ cat, data }: { cat: readonly string[]; data: readonly (number | null)[] }) => ({
  cat: quote(cat.map(label => label.replaceAll(/['"]/g, '’'))),
  data: quote(data),
});

/** The tonnes of CO₂ that the grid would have given off for a kWh, and that a 亩 of wood takes up in a year. */
const [CO2_PER_KWH, CO2_PER_MU] = [0.000_570_3, 0.67];

export function savingsOf(generated: number) {
  const tonnes = generated * CO2_PER_KWH;
  return { jco2: figureText(tonnes), jtree: figureText(tonnes / CO2_PER_MU) };
}
