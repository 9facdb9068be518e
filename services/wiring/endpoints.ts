/*
 * Describes the request for an organisation's wiring diagrams and the shape its reply must have.
 */
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { namedCall } from '~/core/api/legacyCall';
import { Id, listOf, OptionalText } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';

/**
 * A loose object keeps fields beyond these two instead of stripping them.
 */
const WiringGraph = z.looseObject({ id: Id, name: OptionalText });
export type WiringGraph = z.infer<typeof WiringGraph>;

export const getWiringList = endpoint({
  name: 'wiring_list',
  via: 'legacy',
  send: (orgNo: string) => namedCall('wiring_list', { orgNo }),
  take: plain(listOf(WiringGraph)),
  timeout: 15_000,
});
