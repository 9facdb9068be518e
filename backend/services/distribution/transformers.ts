/*
 * Lists the user's transformers with their latest readings and gives the share that is normal.
 * Both calls judge by `transformersOf`, so the rate agrees with the status in the list.
 */
import { mapValues } from 'es-toolkit';

import type { Call } from '../../answer';
import { entity, list, micro } from '../../micro';
import { currentAlarmsUnder } from '../../world/alarms';
import { equipmentOf, type Equipment } from '../../world/equipment';
import { latestOf } from '../../world/readings';
import { factoryIdOf, normalRateOf, orgNameOf, PD_MANAGEMENT } from './enterprises';

// prettier-ignore
const tagsByField = {
  ua: 'GEN_Ua', ub: 'GEN_Ub', uc: 'GEN_Uc', ia: 'GEN_Ia', ib: 'GEN_Ib', ic: 'GEN_Ic',
  pt: 'GEN_Pt', pta: 'GEN_Pa', ptb: 'GEN_Pb', ptc: 'GEN_Pc', t: 'GEN_T', ta: 'GEN_Ta', tb: 'GEN_Tb', tc: 'GEN_Tc', hr: 'GEN_HR',
};

/** One is abnormal while it has a current alarm that has not returned. */
function transformersOf({ user }: Call) {
  // An alarm that has returned adds nothing to the set, so a device counts as alarmed if at least
  // one of its current alarms has not.
  const alarmed = new Set(currentAlarmsUnder(user.orgNo).flatMap(({ device, isReturn }) => (isReturn ? [] : device.id)));
  return equipmentOf(user.orgNo, 'PowerTransformer').map(device => ({ device, isNormal: !alarmed.has(device.id) }));
}

function listRecord({ device, isNormal }: { device: Equipment; isNormal: boolean }) {
  // Gives text with fixed decimals, so 0.9 at two decimals is "0.90". Without a reading it is
  // `undefined`, and the field drops out of the JSON.
  const shown = (tag: string, decimals = 1) => latestOf(device, tag)?.[1].toFixed(decimals);
  // Being text, a load of zero is "0.0" and still truthy, so it shows as "0.0%"; just a missing
  // reading leaves `fzl` out.
  const loadRate = shown('GEN_LoadRate');
  return {
    sbid: String(device.id),
    sbmc: device.name,
    dwmc: orgNameOf(device),
    factoryId: factoryIdOf(device),
    alarmstatus: isNormal ? '正常' : '异常',
    edrl: device.capacity,
    fzl: loadRate && `${loadRate}%`,
    pft: shown('GEN_PFt', 2),
    ...mapValues(tagsByField, tag => shown(tag)),
  };
}

// The service calls a transformer "inverter".
export default () => {
  micro.post(`${PD_MANAGEMENT}/inverter//getInverterNormalRate`, call => entity(normalRateOf(transformersOf(call), one => one.isNormal)));
  micro.post(`${PD_MANAGEMENT}/inverter/getInverterList`, call => list(transformersOf(call).map(listRecord)));
};
