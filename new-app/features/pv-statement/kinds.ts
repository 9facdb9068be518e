import { light } from '~/core/ui/colors';

/** The kinds of income. `name` is also the word by which a statement's title tells of its kind. */
export const incomeKinds = [
  { type: 'pv', name: '光伏', title: '光伏收益', field: 'pvProfit', shares: 'ring' },
  { type: 'storage', name: '储能', title: '储能收益', field: 'storageProfit', shares: 'ring' },
  { type: 'load', name: '负荷', title: '负荷收益', field: 'loadProfit', shares: 'columns' },
] as const;

export type IncomeKind = (typeof incomeKinds)[number];

/** The empty text stands for all kinds. */
export type SettleIncomeType = IncomeKind['type'] | '';

export const SettleIncomeTypes = [{ type: '', name: '全部' } as const, ...incomeKinds];

export const readIncomeType = (text: string | undefined): SettleIncomeType => incomeKinds.find(({ type }) => type === text)?.type ?? '';

export const isSettleIncomeTypeMatch = (one?: SettleIncomeType, other?: SettleIncomeType) => !one || !other || one === other;

/** A reply tells of all kinds itself, and of each in a field of its own. */
export function partOf<Reply extends Partial<Record<IncomeKind['field'], unknown>>>(reply: Reply, type: SettleIncomeType) {
  const kind = incomeKinds.find(entry => entry.type === type);
  return kind ? (reply[kind.field] as Reply[IncomeKind['field']]) : reply;
}

interface Party {
  name?: string;
  color: string;
  /** As a source of the load's income. */
  contribution?: string;
}

const parties = new Map<unknown, Party>([
  ['userSettleProfit', { name: '用户结算', color: light.orange.DEFAULT }],
  ['gridSettleProfit', { name: '电网结算', color: light.blue.DEFAULT }],
  ['storageSettleProfit', { name: '储能结算', color: light.green.DEFAULT, contribution: '储能贡献' }],
  ['pvSettleProfit', { name: '光伏结算', color: light.blue.DEFAULT, contribution: '光伏贡献' }],
]);

export const partyOf = (settleType: string | null | undefined): Party => parties.get(settleType) ?? { color: light.blue.DEFAULT };
