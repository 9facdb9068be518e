import { round } from 'es-toolkit';

import { childrenOf, type Equipment } from '../../world/equipment';
import { orgs, TOP_ORG } from '../../world/organisations';

export const PD_MANAGEMENT = 'energyplanmanagement-microservice-business/app/pdmanagement';

export const orgNameOf = ({ orgNo }: Equipment) => orgs.get(orgNo)?.orgName;

/** These services know an enterprise by the id of its factory station. */
export function factoryIdOf({ orgNo }: Equipment) {
  const station = childrenOf(undefined).find(top => top.className === 'FactoryStation' && top.orgNo === orgNo);
  return station && String(station.id);
}

export const enterpriseRecord = (device: Equipment) => ({
  id: factoryIdOf(device),
  name: orgNameOf(device),
  buro: TOP_ORG,
  subburo: device.orgNo,
});

/** In percent, to one decimal, and 100 only when all are normal. An empty list has none. */
export function normalRateOf<Row>(rows: readonly Row[], isNormal: (row: Row) => boolean): number | null {
  if (rows.length === 0) return null;
  const normal = rows.filter(isNormal).length;
  return normal === rows.length ? 100 : Math.min(round((100 * normal) / rows.length, 1), 99.9);
}
