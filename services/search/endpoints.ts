import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsText, Label, listOf } from '~/core/api/replyParts';
import { result } from '~/core/api/takes';

/** Articles by their titles; `type` is the channel. */
export const searchArticles = endpoint({
  name: 'home-search',
  via: 'olderService',
  path: 'rest-service/QVZ/epowerSale/QueryHomeSearchList',
  send: (searchName: string) => ({ json: { searchName } }),
  take: result(0, listOf(z.object({ type: AsText, name: Label, id: AsText }))),
});
