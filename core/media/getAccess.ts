import { z } from 'zod';

import { call } from '~/core/api/call';
import { endpoint } from '~/core/api/endpoint';
import { restRows } from '~/core/api/restRows';
import { plain } from '~/core/api/takes';
import { getDeviceId } from '~/core/config/device';
import { onLoginEnd } from '~/core/session/endLogin';

import { isAccessExpired, isActionsMatch, OSSActions, type GetAccess } from './OSS';
import type { OSSAccess } from './signature';

interface TicketRequest {
  serialNumber: string;
  bucket: string;
  actions: readonly string[];
}

const takeTicket = plain(
  z.object({
    accessTicket: z.object({
      accessKeyId: z.string(),
      accessKeySecret: z.string(),
      securityToken: z.string(),
      expiration: z.string(),
    }),
  }),
);

const getStsTicket = endpoint({
  ...restRows.getOssStsTicket,
  via: 'service',
  take: (body, reply) => ({ ...takeTicket(body), lag: Date.parse(reply?.headers.get('date') ?? '') - Date.now() || 0 }),
});

export const getSTS = ({ bucket = '*', ...request }: Omit<TicketRequest, 'bucket'> & { bucket?: string }) =>
  call(getStsTicket, { ...request, bucket });

interface Entry {
  actions: readonly string[];
  access: Promise<OSSAccess>;
  clock: number;
}

/** It changes when the phone's clock is set, and on some phones while they sleep. */
const readClock = () => Date.now() - performance.now();
/** In milliseconds. */
const CLOCK_SET = 5 * 60_000;

/** Asks for new credentials only when the ones at hand don't allow the actions or have run out, or the clock that judges that was set. */
export function cacheGetAccess(fetchAccess: GetAccess) {
  let entries: Entry[] = [];
  const drop = (entry: Entry) => {
    entries = entries.filter(other => other !== entry);
  };

  const getAccess: GetAccess = async wanted => {
    for (;;) {
      const found = entries.find(({ actions }) => isActionsMatch(actions, wanted));
      if (!found) break;
      const access = await found.access;
      if (!isAccessExpired(access) && Math.abs(readClock() - found.clock) < CLOCK_SET) return access;
      drop(found);
    }
    const entry: Entry = { actions: wanted, access: fetchAccess(wanted), clock: readClock() };
    entries.push(entry);
    try {
      const access = await entry.access;
      entry.actions = access.actions ?? wanted;
      return access;
    } catch (error) {
      drop(entry);
      throw error;
    }
  };
  const clear = () => {
    entries = [];
  };
  return Object.assign(getAccess, { clear });
}

/** The temporary credentials of the signed-in user. */
export const getAccess = cacheGetAccess(async wanted => {
  const actions = [...new Set([...wanted, OSSActions.GetObject, OSSActions.PutObject])];
  const { accessTicket, lag } = await getSTS({ serialNumber: await getDeviceId(), actions });
  return { ...accessTicket, actions, expiration: new Date(accessTicket.expiration), lag };
});

onLoginEnd(getAccess.clear);
