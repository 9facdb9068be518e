import { z } from 'zod';
import { endpoint } from '~/core/api/endpoint';
import { CustomApiError } from '~/core/api/errors';
import { parseResData } from '~/core/api/takes';

const readBanner = parseResData(
  z.union([
    z.object({ result: z.array(z.string()), status: z.coerce.number().pipe(z.literal(0)) }),
    z.object({ message: z.string() }),
  ]),
);

/** The addresses of the pictures at the top of the home. */
export const homeBanner = endpoint({
  name: 'home-banner',
  via: 'service',
  path: 'rest-service/QVZ/attachemnt/queryOssAttachmentInfo',
  send: () => ({ json: { ywType: 'ATTACH_TYPE', ywUuid: 'ATTACH_TYPE_AD', start: -1, limit: -1 } }),
  take(reply) {
    const banner = readBanner(reply);
    if ('result' in banner) return banner.result;
    throw new CustomApiError(banner.message);
  },
});
