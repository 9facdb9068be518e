import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { result } from '~/core/api/takes';

const Id = z.union([z.string(), z.number()]).transform(String);

/** Articles by their titles; `type` is the channel. */
export const searchArticles = endpoint({
  name: 'home-search',
  via: 'olderService',
  path: 'rest-service/QVZ/epowerSale/QueryHomeSearchList',
  send: (searchName: string) => ({ json: { searchName } }),
  take: result(0, z.array(z.object({ type: Id, name: z.string(), id: Id })).nullish()),
});
