import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { namedCall } from '~/core/api/legacyCall';
import { plain } from '~/core/api/takes';

const WiringGraph = z.looseObject({ id: z.union([z.string(), z.number()]), name: z.string().nullish() });
export type WiringGraph = z.infer<typeof WiringGraph>;

export const getWiringList = endpoint({
  name: 'wiring_list',
  via: 'legacy',
  send: (orgNo: string) => namedCall('wiring_list', { orgNo }),
  take: plain(z.array(WiringGraph)),
  timeout: 15_000,
});
