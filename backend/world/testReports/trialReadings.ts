/*
 * Makes up readings for the demo's test reports, one entry for each trial type. The seeding picks
 * an entry and a device of its `className`, calls `readings`, and spreads the returned strings
 * into the report; `fault` gives the conclusion of a failed one. The draws come from one shared
 * `chance`, so adding, dropping or reordering a draw changes what is made after it.
 */
import { mean } from 'es-toolkit';

import type { ClassName, Equipment } from '../equipment';
import type { Chance } from '../seeded';

interface TrialType {
  name: string;
  className: ClassName;
  /** Why a report of this type fails. Its readings then show it. */
  fault: string;
  readings: (chance: Chance, device: Equipment, isSound: boolean) => Record<string, string>;
}

/**
 * Adds the phase letter to the field, so `xdd` gives `xddA`, `xddB` and `xddC`, read in that
 * order.
 */
const byPhase = (field: string, read: (phase: string) => string) =>
  Object.fromEntries([...'ABC'].map(phase => [field + phase, read(phase)]));
const within = ({ next }: Chance, low: number, high: number, decimals = 1) => (low + next() * (high - low)).toFixed(decimals);
/**
 * The fixed 0 keeps the month at two digits, so it must stay below 10; days start at 10 for the
 * same reason.
 */
const madeOn = ({ between }: Chance) => `${between(2016, 2022)}-0${between(1, 9)}-${between(10, 28)}`;

function insulation(chance: Chance, side: string, ratio: number) {
  // Rounded before it is multiplied, so the printed figures agree: 10.0 at a ratio of 1.08 gives
  // 10.8.
  const first = Number(within(chance, 8, 20));
  return { [`${side}R15`]: first.toFixed(1), [`${side}R60`]: (first * ratio).toFixed(1), [`${side}Xsb`]: ratio.toFixed(2) };
}

function winding(chance: Chance, side: string, ohms: number, decimals: number) {
  const phases = byPhase(side, () => within(chance, ohms * 0.995, ohms * 1.005, decimals));
  const all = Object.values(phases).map(Number);
  // The spread in percent of the mean: 0.8180, 0.8200 and 0.8220 give 100 * 0.004 / 0.82, or 0.49.
  return { ...phases, [`${side}Wc`]: ((100 * (Math.max(...all) - Math.min(...all))) / mean(all)).toFixed(2) };
}

function breakdown(chance: Chance, isSound: boolean) {
  // Failed oil stays under the 30 kV of its `fault` in each try, so its average does too.
  const read = () => (isSound ? within(chance, 42, 52) : within(chance, 22, 28));
  const tries = { jcdy1: read(), jcdy2: read(), jcdy3: read() };
  return { ...tries, jcdyAvg: mean(Object.values(tries).map(Number)).toFixed(1), sysb1: '绝缘油介电强度测试仪' };
}

const megger = '2500V数字兆欧表';

// prettier-ignore
export const trialTypes: Record<string, TrialType> = {
  PowerTransformer: {
    name: '预防性试验', className: 'PowerTransformer', fault: '高压侧吸收比低于1.3，绕组受潮，干燥后复试。',
    // Failing lowers the high side's ratio to 1.08, under the 1.3 that `fault` names; the low side
    // keeps 1.42.
    readings: (chance, { capacity = 1000 }, isSound) => ({
      xh: `S13-M-${capacity}/10`, rl: String(capacity), eddy: '10', edpl: '50', ccxh: `B${chance.between(100000, 999999)}`, ccrq: madeOn(chance),
      dlzk: `${within(chance, 4.3, 4.7, 2)}%`, ljzbh: 'Dyn11', sccj: '江淮变压器厂',
      ...insulation(chance, 'gdd', isSound ? Number(within(chance, 1.35, 1.6, 2)) : 1.08), ...insulation(chance, 'ddg', 1.42), sysb1: megger,
      ...winding(chance, 'g', 820 / capacity, 4), ...winding(chance, 'd', 0.62 / capacity, 6), sysb2: '直流电阻测试仪',
    }),
  },
  InsulatingOil: {
    name: '绝缘油介电强度试验', className: 'PowerTransformer', fault: '击穿电压低于30kV，滤油后复试。',
    readings: (chance, _, isSound) => breakdown(chance, isSound),
  },
  Breaker: {
    name: '预防性试验', className: 'Breaker', fault: 'B相回路电阻超标，处理触头后复试。',
    // A failed breaker shows 90 to 130 in phase B, while the other phases keep to 32 to 42.
    readings: (chance, _, isSound) => ({
      xh: 'ZN63-12', eddy: '12', eddl: '630', edkddl: '25', scrq: madeOn(chance), jysp: '42/75kV', bh: `D${chance.between(10000, 99999)}`, sccj: '太湖开关厂',
      ...byPhase('xdd', () => within(chance, 80, 120)), ...byPhase('dk', () => within(chance, 60, 100)), sysb1: megger,
      ...byPhase('hldz', phase => (phase === 'B' && !isSound ? within(chance, 90, 130) : within(chance, 32, 42))), sysb2: '回路电阻测试仪',
    }),
  },
  Arrester: {
    name: '避雷器预防性试验', className: 'Bay', fault: 'C相泄漏电流大于50μA，建议更换。',
    // A failed one shows 60 to 90 in phase C, above the limit of 50 in `fault`.
    readings: (chance, _, isSound) => ({
      xh: 'HY5WS-17/50', eddy: '17', cxyxdy: '13.6', scrq: madeOn(chance), bh: String(chance.between(100000, 999999)), sccj: '长江电瓷厂',
      ...byPhase('jydz', () => within(chance, 20, 50)), sysb1: megger, ...byPhase('ckdy', () => within(chance, 25.2, 26.8)),
      ...byPhase('xldl', phase => (phase === 'C' && !isSound ? within(chance, 60, 90) : within(chance, 3, 12))), sysb2: '直流高压发生器',
    }),
  },
  ProtectionDevice: {
    name: '继电保护校验', className: 'Bay', fault: '过流保护动作时间超差，重新整定后复校。',
    readings: chance => ({ zbmc: `${chance.between(1, 4)}01`, xh: 'WXB-821', sccj: '金陵继保设备厂', ...breakdown(chance, true) }),
  },
};
