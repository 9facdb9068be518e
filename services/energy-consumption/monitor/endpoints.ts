import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { givenListIn, Label, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain } from '~/core/api/takes';

import { ENERGY_DATA } from '../state/endpoints';

export const WaterOrGasType = { WATER: 'queryWaterType', GAS: 'queryGasType' };

const Kinds = givenListIn('result', z.object({ code: Shown, name: Label, dataUnit: Label }));

export const getWaterOrGasKinds = endpoint({ ...restRow<{ type: string }>(ENERGY_DATA), name: 'ENFactoryNew/kinds', take: plain(Kinds) });
