import { z } from 'zod';

import { call } from '~/core/api/call';
import { endpoint } from '~/core/api/endpoint';
import { givenListIn, Label, Shown } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import type { Loader } from '~/core/query/useRequest';

import { homeDataRow, type EnergyKind } from '../pickers/endpoints';
import { BuildEnergyType, ENERGY_LIST } from '../pickers/energyKinds';

const ItemShare = z.object({ name: Label, value: Shown });
const getItemShares = endpoint({ ...homeDataRow, take: plain(givenListIn('result', ItemShare)) });

const Summary = z.object({
  P_DAY: Shown,
  F_DAY: Shown,
  P_MONTH: Shown,
  F_MONTH: Shown,
  P_YEAR: Shown,
  F_YEAR: Shown,
  lastEne: Shown,
  diff: Shown,
  standard: Shown,
});
const getSummary = endpoint({ ...homeDataRow, take: plain(z.object({ data: Summary })) });

export interface Overview {
  /** Of electricity alone. */
  pie?: z.infer<typeof ItemShare>[];
  other: z.infer<typeof Summary>;
}

export const loadOverview: Loader<{ dwbm: string; kind: EnergyKind }, Overview> = {
  name: 'architecture/overview',
  async load({ dwbm, kind }, options) {
    const shares = kind.type === BuildEnergyType.POWER ? await call(getItemShares, { type: 'itemEnergy', dwbm }, options) : undefined;
    const type = ENERGY_LIST.find(({ energyType }) => energyType === kind.type)?.type ?? 'gasGeneral';
    const { data } = await call(getSummary, { type, dwbm, subType: kind.code }, options);
    return { pie: shares, other: data };
  },
};
