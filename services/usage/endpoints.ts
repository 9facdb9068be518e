import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { plain } from '~/core/api/takes';

import type { BehaviorRecord } from './createRecorder';

export const saveBehaviors = endpoint({
  name: 'save-behaviors',
  via: 'micro',
  path: 'spm-data-analysis-microservice-business/data/behavior/app/batch-save',
  send: (records: readonly BehaviorRecord[]) => ({ json: records }),
  writes: true,
  background: true,
  // Sent again for want of a reply, they would count twice.
  outlivesLogin: true,
  take: plain(z.object({ code: z.literal(200) })),
});
