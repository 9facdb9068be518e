import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { resultAtZero } from '~/core/api/takes';

/** The addresses of the pictures at the top of the home. */
export const homeBanner = endpoint({
  name: 'home-banner',
  via: 'service',
  path: 'rest-service/QVZ/attachemnt/queryOssAttachmentInfo',
  send: () => ({ json: { ywType: 'ATTACH_TYPE', ywUuid: 'ATTACH_TYPE_AD', start: -1, limit: -1 } }),
  take: resultAtZero(z.array(z.string())),
});
