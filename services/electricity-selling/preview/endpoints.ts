import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { entity } from '~/core/api/takes';

import { shownFields } from '../figures/shownFields';
import type { SellingNode } from '../state/orgTree';

/** Declared, settled and deviating kWh, and the discount in 元. */
const HomeFigures = z.object(shownFields('sbdl', 'ydl', 'pcdl', 'yhzyhdf'));

export const getHomeFigures = endpoint({
  name: 'sellingHomeFigures',
  via: 'olderMicro',
  path: 'sem-microservice-business/sem/home/queryHomeEpowerData',
  send: (query: Pick<SellingNode, 'id' | 'type'> & { statisticYm: string }) => ({ query }),
  take: entity(HomeFigures.nullable().default(null)),
});
