import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { entity } from '~/core/api/takes';

export const alarmCount = endpoint({
  name: ['alarm', 'list', 'count'],
  via: 'micro',
  method: 'get',
  path: 'pdm-microservice-business/pdm/current/alarm/count',
  send: (orgNo?: string) => ({ query: { orgNo } }),
  take: entity(z.number()),
});
