import { round, sumBy } from 'es-toolkit';

import { dayNumber, startOfDay, wallClock } from './clock';
import { demoTable } from './demoTable';
import type { EnergyUnit, Thing } from './energyUnits';
import { noise, seedOf } from './noise';
import { slicesOf, type Slice, type Span } from './periods';

export interface Team {
  readonly id: string;
  readonly name: string;
}

export interface Product {
  readonly id: string;
  readonly name: string;
  /** What its output is counted in. */
  readonly measure: string;
  /** It is all that this section makes, so the section's energy is the product's. */
  readonly section: Thing;
  /** They take the days in turns. */
  readonly teams: readonly Team[];
  /** The output planned for a working day. */
  readonly plan: number;
  /** In 万元 for one of its measure. */
  readonly price: number;
}

/** What is entered for a day; `value` is in 万元. */
interface Figures {
  output?: number;
  value?: number;
}

export interface DailyOutput extends Figures {
  /** The product's id, "@" and the day. */
  readonly uuid: string;
  readonly day: Slice;
  readonly product: Product;
  readonly team: Team;
  readonly plan: number;
}

/** By trade: what the two workshops make, its measure, and the kWh that go into one of that. */
// prettier-ignore
const makes: Record<string, [first: string, second: string, measure: string, energy: number]> = {
  精密机械: ['减速机壳体', '传动轴', '件', 2.4], 纺织印染: ['染色布', '印花布', '百米', 14], 新材料: ['改性塑料', '复合板材', '吨', 38],
  电子科技: ['控制主板', '电源模块', '块', 0.6], 汽车零部件: ['制动盘', '转向节', '件', 1.8], 食品: ['速冻水饺', '烘焙糕点', '箱', 0.7],
  生物医药: ['冻干粉针', '口服液', '箱', 3.2], 包装印刷: ['瓦楞纸箱', '彩印纸盒', '千只', 16], 冷链物流: ['速冻果蔬', '冷鲜分割肉', '吨', 32],
  智能装备: ['伺服模组', '搬运机器人', '台', 28], 化纤: ['涤纶长丝', '涤纶短纤', '吨', 45], 半导体: ['功率器件', '传感芯片', '千颗', 9],
  铝业: ['建筑型材', '工业型材', '吨', 52], 玻璃制品: ['钢化玻璃', '中空玻璃', '片', 2.2], 轴承: ['深沟球轴承', '圆锥滚子轴承', '套', 0.5],
};

/** A workshop draws about this many hours of its rated power on a working day, and makes this many 万元 of a kWh. */
const FULL_LOAD_HOURS = 10;
const VALUE_OF_KWH = 0.006;
const WEEKEND_PLAN = 0.55;

/** None for a unit that is no factory. */
export function productsOf({ orgNo, name: unitName, parts }: EnergyUnit): Product[] {
  const [, made] = Object.entries(makes).find(([trade]) => unitName.includes(trade)) ?? [];
  if (!made) return [];
  const [first, second, measure, energy] = made;
  return parts.slice(0, 2).map((section, at) => ({
    id: `${orgNo}-cp${at + 1}`,
    name: at ? second : first,
    measure,
    section,
    teams: ['甲班', '乙班'].map((name, turn) => ({ id: `${orgNo}-bz${at + 1}${turn + 1}`, name: section.name + name })),
    plan: Math.round((sumBy(section.parts, ({ rating }) => rating) * FULL_LOAD_HOURS) / energy),
    price: energy * VALUE_OF_KWH,
  }));
}

/** By `uuid`. */
const entered = demoTable(() => new Map<string, Figures>());

/** One for each day that has begun. Today's figures wait for somebody to enter them. */
export function outputsOf(product: Product, span: Span): DailyOutput[] {
  return slicesOf(span, 'day').map(day => {
    const uuid = `${product.id}@${day.label}`;
    const number = dayNumber(day.from);
    const plan = Math.round(product.plan * ([0, 6].includes(wallClock(day.from).day()) ? WEEKEND_PLAN : 1));
    const output = Math.round(plan * (1 + 0.08 * noise(seedOf(product.id), number)));
    const usual = day.from < startOfDay() ? { output, value: round(output * product.price, 2) } : {};
    return { uuid, day, product, team: product.teams[number % product.teams.length]!, plan, ...(entered().get(uuid) ?? usual) };
  });
}

export const enterOutput = ({ uuid }: DailyOutput, figures: Figures) => void entered().set(uuid, figures);
