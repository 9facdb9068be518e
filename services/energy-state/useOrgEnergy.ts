import { useAppSelector } from '~/core/store/hooks';

import type { OrgEnergyState } from './state/records';

/** One field of an organisation's record; nothing until it has been loaded. */
export const useOrgEnergy = <Field extends keyof OrgEnergyState>(orgNo: string | undefined, field: Field) =>
  useAppSelector(({ energyState }) => (orgNo ? energyState[orgNo]?.[field] : undefined));
