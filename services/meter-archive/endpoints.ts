import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { plain } from '~/core/api/takes';

const Filed = z.object({ id: z.union([z.string(), z.number()]), className: z.string(), name: z.string() });

/** The filed devices that carry the identifier of a label. */
export const queryMeterByIdentifier = endpoint({
  name: 'meter-by-identifier',
  via: 'olderService',
  path: 'rest-service/QVZ/ScanAndFile/queryMeterByIdentifier',
  send: (identifier: string) => ({ json: { identifier } }),
  take: plain(z.object({ ids: z.array(Filed).nullish() }).transform(({ ids }) => ids ?? [])),
});
