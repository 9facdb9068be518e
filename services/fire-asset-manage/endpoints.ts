import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { restRow } from '~/core/api/restRows';
import { plain, status } from '~/core/api/takes';

export const queryMeterInfo = endpoint({
  ...restRow<{ meteraddr: string }>('/QVZ/ScanAndFile/queryMeterInfo'),
  take: plain(z.object({ metermodel: z.string().nullish(), metermodelId: z.string().nullish() })),
});

export const createFireAsset = endpoint({
  ...restRow<object>('/QVZ/pdops/CreateEleFireAsset'),
  writes: true,
  take: status(0, z.unknown()),
});
