import dayjs from 'dayjs';
import { z } from 'zod';

import { call } from '../call';
import { endpoint } from '../endpoint';
import { AsText, Id, TextOrNumber } from '../replyParts';
import { usableList } from '../takes';

/** One pair for every device and tag, device by device. */
export const pairsOf = (devices: Id | Id[], tags: string | string[]) =>
  [devices].flat().flatMap(device => [tags].flat().map(tag => [device, tag] as const));

const Value = z.object({ DEV_ID: Id, MEASURETAG: AsText, VALUE: TextOrNumber.nullish(), T: TextOrNumber.nullish() });

const currentMeasures = endpoint({
  name: 'current-measures',
  via: 'olderMicro',
  path: 'spm-common-microservice-business/measure/current/list',
  send: (pairs: ReturnType<typeof pairsOf>) => ({ json: pairs.map(([key, value]) => ({ key, value })) }),
  background: true,
  take: usableList(Value),
});

/** Current values from the micro-API gateway; what it does not know is left out. */
export async function getDeviceMeasureValue(devices: Id | Id[], tags: string | string[]) {
  const values = await call(currentMeasures, pairsOf(devices, tags));
  return values.map(({ DEV_ID: deviceId, MEASURETAG: measureKey, VALUE: value, T }) => ({
    deviceId,
    measureKey,
    value,
    t: dayjs(T ?? undefined).valueOf(),
  }));
}
