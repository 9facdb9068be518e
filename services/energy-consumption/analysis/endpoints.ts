import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Label, listIn, listOf, rowsOf, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain, result } from '~/core/api/takes';
import { BalanceResult } from '~/core/energy/balanceOption';
import { facEnergyRow } from '~/core/energy/operationRows';

interface When {
  daytype: string;
  time: string;
}

const RankEntry = z.object({ name: Label, value: Shown });
export type RankEntry = z.infer<typeof RankEntry>;

export const getRanking = facEnergyRow<When & { facid: string; energytype: Shown }>('querynhpm').giving(
  plain(listIn('nhpmdata', RankEntry)),
);

/** Production, offices and living. */
const ItemUse = z.object({ scyd: Shown, bgyd: Shown, shyd: Shown });
export type ItemUse = z.infer<typeof ItemUse>;

export const getItemUse = facEnergyRow<When & { facid: string }>('queryfxyd').giving(plain(ItemUse));

const [Names, Values] = [z.array(Label).nullish(), z.array(Shown).nullish()];

/** `hb` is against the period before, `tb` against the year before, `thb` both. */
const Comparisons = z.object({
  hbcat: Names,
  hbdata: Values,
  tbcat: Names,
  tbdata: Values,
  thbcats: Names,
  thbseries: rowsOf(z.object({ name: Label, data: listOf(Shown) })).nullish(),
});
export type Comparisons = z.infer<typeof Comparisons>;

export const getComparisons = facEnergyRow<When & { sbid: string; energytype: Shown }>('querythbfx').giving(
  plain(z.object({ thbdata: Comparisons.nullish() }).transform(reply => reply.thbdata ?? undefined)),
);

const Charge = z.object({
  time: Label,
  data1: Shown,
  data2: Shown,
  data3: Shown,
  data4: Shown,
  datatotal: Shown,
  dddf: Shown,
  pjdj: Shown,
});
export type Charge = z.infer<typeof Charge>;

export const getCharges = facEnergyRow<When & { sbid: string }>('querydevfees').giving(plain(listIn('devfees', Charge)));

/** `jx` is what comes in, `cx` what goes out. */
const Loss = z.object({
  name: Label,
  jxele: Shown,
  cxele: Shown,
  xsl: Shown,
  cats: listOf(Label),
  jxdatas: listOf(Shown),
  cxdatas: listOf(Shown),
});
export type Loss = z.infer<typeof Loss>;

interface LossQuery {
  facid: string;
  energytype: Shown;
  daytype: string;
  kssj: string;
  jssj?: string;
}

export const getLosses = facEnergyRow<LossQuery>('queryshdatas').giving(plain(listIn('shdatas', Loss)));

interface BalanceQuery {
  dwbm: string;
  eneType: string;
  item?: string;
  userName?: string;
  subType: Shown;
  dateType: string;
  begin: string;
  end?: string;
}

export const getBalance = endpoint({ ...restRow<BalanceQuery>('/QVZ/ENFactoryNew/sankey'), take: result('1', BalanceResult) });
