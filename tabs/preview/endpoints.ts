import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { listOf } from '~/core/api/replyParts';
import { restRows } from '~/core/api/restRows';
import { resultAtZero } from '~/core/api/takes';

/** The addresses of the pictures at the top of the home. */
export const homeBanner = endpoint({
  ...restRows.fetchAdborad,
  name: 'home-banner',
  via: 'service',
  take: resultAtZero(listOf(z.string())),
});
