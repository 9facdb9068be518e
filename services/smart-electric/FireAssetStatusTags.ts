/**
 * Describes the measurements that the detail page draws as blocks, with the name, unit and
 * background colours of each. It is data only; the non-empty tuple type lets the page take entry 0
 * as its first choice without a check.
 */
export interface StatusTag {
  /**
   * Completes field names of the detail reply: GEN_Ia reads valueGEN_Ia and stateGEN_Ia.
   */
  tag: string;
  name: string;
  unit: string;
  gradient: readonly [string, string];
}

const violet = ['#BD75FB', '#9FA5FB'] as const;
const blue = ['#4FA5F5', '#7FC9F3'] as const;
const orange = ['#F5954F', '#F3CB7E'] as const;

/** What an asset measures, in the order of the blocks. The curve starts with the first. */
export const FireAssetStatusTags: readonly [StatusTag, ...StatusTag[]] = [
  { tag: 'GEN_Ia', name: 'A相电流', unit: 'A', gradient: violet },
  { tag: 'GEN_Ib', name: 'B相电流', unit: 'A', gradient: violet },
  { tag: 'GEN_Ic', name: 'C相电流', unit: 'A', gradient: violet },
  { tag: 'R1_T', name: 'A相温度', unit: '℃', gradient: blue },
  { tag: 'R2_T', name: 'B相温度', unit: '℃', gradient: blue },
  { tag: 'R3_T', name: 'C相温度', unit: '℃', gradient: blue },
  { tag: 'GEN_T', name: 'N相温度', unit: '℃', gradient: orange },
  { tag: 'GEN_I0', name: '漏电电流', unit: 'mA', gradient: orange },
];
