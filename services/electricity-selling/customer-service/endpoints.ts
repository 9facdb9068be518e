import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { carrying } from '~/core/api/takes';

import { shownFields } from '../figures/shownFields';

export const getRecordHolder = endpoint({
  name: 'sellingRecordHolder',
  via: 'olderService',
  path: 'rest-service/newenergy/energyexfunction',
  send: (_: void) => ({ json: { invokemethod: 'getrecordholder' } }),
  take: carrying('recordholderinfo', z.object({ recordholderinfo: z.object(shownFields('people', 'phone')) })),
});
