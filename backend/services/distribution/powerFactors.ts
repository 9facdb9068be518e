/*
 * Lists this month's power factor for each metering point of the user, and the share of points
 * that reach the standard. Both replies build on `powerFactorsOf`, so the rate matches the list.
 */
import type { Call } from '../../answer';
import { entity, list, micro } from '../../micro';
import { meteringPointsUnder } from '../../world/meteringPoints';
import { sliceAt } from '../../world/periods';
import { powerFactorOf, STANDARD_POWER_FACTOR } from '../../world/tariff';
import { normalRateOf, PD_MANAGEMENT } from './enterprises';

/** Of this month, at each of the user's metering points. */
function powerFactorsOf({ user }: Call) {
  const month = sliceAt('month', Date.now());
  return meteringPointsUnder(user.orgNo).map(({ orgNo, customerId, name, device }) => ({
    orgNo,
    customerId,
    meteringPoint: name,
    month: month.label,
    pft: powerFactorOf([device], month),
  }));
}

export default () => {
  micro.post(`${PD_MANAGEMENT}/pft/getPftInfoList`, call => list(powerFactorsOf(call)));
  // A factor exactly at the standard is normal. With three of four points there, the rate is 75.
  micro.post(`${PD_MANAGEMENT}/pft/getNormalRate`, call =>
    entity(normalRateOf(powerFactorsOf(call), ({ pft }) => pft >= STANDARD_POWER_FACTOR)),
  );
};
